// The desktop host: a window for the game.
#include <SDL.h>

#include "Bench.h"
#include "core/Chess.h"
#include "core/ChessApplication.h"
#include "core/GameSettings.h"
#include "core/Host.h"
#include "data/ChessData.h"
#include "demo/Demo.h"
#include "desktop/ChatRooms.h"
#include "gallery/Gallery.h"
#include "server/GameServer.h"
#include "server/Veteran.h"

namespace {

// The command line as read. A frameSize without a width means that no size was asked for.
struct Options {
    int frames = 0; // 0: until the window is closed
    std::string picture;
    bool bench = false;
    std::string benchOnly;
    bool widgets = false;
    bool gallery = false;
    std::string galleryState;
    bool development = false;
    bool veteran = false;
    Size frameSize;
};

constexpr int kPatchMilliseconds = 1500;
// In milliseconds, as SDL_GetTicks counts: two minutes.
constexpr Uint32 kLongestLogin = 120000;

constexpr const char* kUsage =
    "vxgame [--size WIDTHxHEIGHT] [--development] [--frames N [--picture FILE]] [--veteran | --widgets | --gallery [CLASS[/STATE]] | --bench [NAME]]\n"
    "  --development     the local server writes the codes that it would send to a phone\n"
    "  --frames N        runs N frames without a display and ends\n"
    "  --picture FILE    then writes the last frame as PNG\n"
    "  --veteran         goes straight to the city of a player who has come far, on a store of its own\n"
    "  --widgets         shows every kind of node and widget\n"
    "  --gallery [CLASS] shows the game's screens and widgets in their states\n"
    "  --bench [NAME]    prints the figures of speed, or those whose names begin so\n";

// The nodes and widgets as an application.
class DemoApplication : public Application {
public:
    bool applicationDidFinishLaunching() override {
        Director* director = Director::getInstance();
        if (!director->openWindow(GameSettings::getInstance().getText("windowTitle"))) return false;
        // The frame size is asked of the director, so the window has to be open by now.
        director->setDesignSize(designSizeFor(director->getFrameSize()));
        director->runWithScene(Demo::create());
        return true;
    }
    void applicationDidEnterBackground() override { AudioEngine::getInstance()->pauseBackgroundMusic(); }
    void applicationWillEnterForeground() override { AudioEngine::getInstance()->resumeBackgroundMusic(); }

private:
    // 960 x 540 with one side grown to the window's shape.
    static Size designSizeFor(const Size& frame) {
        // A frame of 1920 x 960 has shape 2, wider than 960 / 540, and gives 1080 x 540. One of
        // 800 x 600 is narrower and gives 960 x 720. So neither side falls below the base size.
        const float shape = frame.width / frame.height;
        if (shape > 960.0f / 540) return {540 * shape, 540};
        return {960, 960 / shape};
    }
};

bool readOptions(int argc, char** argv, Options* options) {
    // Plain switches are handled first, then options whose value may be left out, then those that
    // need one. False for an unknown name, a missing value or a combination that can't work.
    for (int i = 1; i < argc; ++i) {
        const std::string name = argv[i];
        if (name == "--widgets") {
            options->widgets = true;
            continue;
        }
        if (name == "--development" || name == "--veteran") {
            (name == "--veteran" ? options->veteran : options->development) = true;
            continue;
        }
        // An argument that begins with a dash is the next option, not a value: "--gallery --frames
        // 3" leaves the gallery's state empty, and "--picture --bench" is refused.
        const bool hasValue = i + 1 < argc && argv[i + 1][0] != '-';
        if (name == "--bench") {
            options->bench = true;
            if (hasValue) options->benchOnly = argv[++i];
            continue;
        }
        if (name == "--gallery") {
            options->gallery = true;
            if (hasValue) options->galleryState = argv[++i];
            continue;
        }
        if (!hasValue) return false;
        const std::string value = argv[++i];
        int width = 0, height = 0;
        if (name == "--frames")
            options->frames = std::atoi(value.c_str());
        else if (name == "--picture")
            options->picture = value;
        else if (name == "--size" && std::sscanf(value.c_str(), "%dx%d", &width, &height) == 2 && width > 0 &&
                 height > 0) {
            // "1280x720" comes here. "1280" yields one number and "0x720" has no width, so both
            // are refused.
            options->frameSize = {static_cast<float>(width), static_cast<float>(height)};
        } else
            return false;
    }
    // A picture needs a number of frames, since runFrames is what saves it, and an endless run
    // doesn't go there.
    return options->frames >= 0 && (options->picture.empty() || options->frames > 0);
}

std::string gameFolder() {
    // SDL's path ends with a separator, so a program in /opt/bin/ looks in /opt/bin/../game/.
    // Without a path the current folder serves. The string is a copy, so SDL's buffer can be
    // freed.
    char* base = SDL_GetBasePath();
    const std::string folder = std::string(base ? base : "./") + "../game/";
    SDL_free(base);
    return folder;
}

// In the first frame of the launched game.
void showGallery(const std::string& state) {
    vxData->ChessInitData();
    ChessApplication::getInstance()->removeAllFunctionLayer();
    // The state is captured by copy, since the login may end after this function has returned.
    logInAsVeteran([state] {
        Gallery* gallery = Gallery::create(state);
        // A state that yields no gallery ends the program with the same code as wrong options.
        if (!gallery) std::exit(2);
        openScreen(gallery);
    });
}

void showVeteransCity() {
    vxData->ChessInitData();
    ChessApplication::getInstance()->removeAllFunctionLayer();
    enterVeteransCity();
}

void runFrame() {
    // Each step advances the game by a fixed sixtieth of a second, however long the frame really
    // took: 60 frames are one second of play on every machine.
    Director::getInstance()->pollWindow();
    Director::getInstance()->step(1 / 60.0f);
}

bool isOpen(const Node* root, const std::string& screen) {
    // Searches the whole tree below root, which must not be null. Nodes that aren't a YxLayer
    // can't match themselves, but their children are still searched.
    const auto* layer = dynamic_cast<const YxLayer*>(root);
    return (layer && layer->className() == screen) ||
           std::ranges::any_of(root->getChildren(), [&](const Node* child) { return isOpen(child, screen); });
}

// The veteran's login takes long when he is made anew. False when it does not end.
bool waitFor(const char* screen) {
    // The wait runs the frames itself, since the login goes on in them. The unsigned difference
    // stays right even when the tick counter wraps round.
    const Uint32 start = SDL_GetTicks();
    while (!isOpen(Director::getInstance()->getRunningScene(), screen)) {
        if (Director::getInstance()->isEnded() || SDL_GetTicks() - start > kLongestLogin) return false;
        runFrame();
    }
    return true;
}

// Frames count from when what the options ask for is open, and only while no call is: its wait would be in the picture.
int runFrames(Application& application, const Options& options) {
    if (!application.launch()) return 1;
    // The gallery goes before the veteran's city, in the same order in which main opens them.
    const char* awaited = options.gallery ? "Gallery" : options.veteran ? "GameMainPage" : nullptr;
    const bool isReady = !awaited || waitFor(awaited);
    if (!isReady) std::fprintf(stderr, "%s did not open\n", awaited);
    Director* director = Director::getInstance();
    // The count rises in the body, not in the loop's head: if requests are open after two of the
    // frames, "--frames 3" runs five.
    for (int i = 0; isReady && i < options.frames && !director->isEnded();) {
        runFrame();
        if (HttpClient::getInstance()->getOpenRequests() == 0) ++i;
    }
    // The picture is written even when the awaited screen did not open, and then shows what stood
    // there instead. The exit code is 1 all the same.
    const bool saved = options.picture.empty() || director->saveFrame(options.picture);
    if (!saved) std::fprintf(stderr, "%s could not be written\n", options.picture.c_str());
    director->reset();
    director->closeWindow();
    return isReady && saved ? 0 : 1;
}

int runBench(const Options& options) {
    Director* director = Director::getInstance();
    if (!director->openWindow("bench")) return 1;
    Bench::runAll(options.benchOnly);
    director->reset();
    director->closeWindow();
    return 0;
}

} // namespace

int main(int argc, char** argv) {
    Options options;
    if (!readOptions(argc, argv, &options)) {
        std::fputs(kUsage, stderr);
        return 2;
    }
    // Set before a window is opened, as SDL reads them when it starts. The last argument 0 keeps a
    // driver that the environment already names.
    if (options.frames > 0 || options.bench) {
        setenv("SDL_VIDEODRIVER", "offscreen", 0);
        setenv("SDL_AUDIODRIVER", "dummy", 0);
    }
    FileUtils::getInstance()->setResourceRoot(gameFolder());
    if (options.frameSize.width > 0) Director::setHostFrameSize(options.frameSize);
    // These two return before the local server is made. With both given, bench wins.
    if (options.bench || options.widgets) {
        FileUtils::getInstance()->setSearchPaths({"game/", "globalres/", ""});
        if (options.bench) return runBench(options);
        DemoApplication application;
        return options.frames > 0 ? runFrames(application, options) : application.run();
    }
    // The veteran leaves the player's own accounts and settings alone.
    const bool asVeteran = options.veteran || options.gallery;
    FileUtils* files = FileUtils::getInstance();
    // The server's folder and the chat file are derived from this path below, so it has to change
    // first.
    if (asVeteran) files->setWritablePath(files->getWritablePath() + "veteran/");
    ServerOptions serverOptions = ServerOptions::ofGame(files->getWritablePath() + "server/");
    serverOptions.admitsVeteran = asVeteran;
    serverOptions.development = options.development;
    serverOptions.patchMilliseconds = kPatchMilliseconds;
    // The server and the chat rooms are locals of main, and so last until the game's run has
    // returned.
    const GameServer server(serverOptions);
    server.setGameHosts();
    const ChatRooms chatRooms(files->getWritablePath() + "chat.json");
    // Queued, because the game is launched further down. The reference to options holds, as main
    // doesn't return before the run ends.
    Director::getInstance()->runOnMainThread([&] {
        if (options.gallery)
            showGallery(options.galleryState);
        else if (options.veteran)
            showVeteransCity();
    });
    // An endless run is left to MyMain. For counted frames runFrames launches the current
    // application itself, so MyMainAndroid has to have set one up.
    if (options.frames == 0) return MyMain();
    MyMainAndroid();
    return runFrames(*Application::getCurrent(), options);
}
