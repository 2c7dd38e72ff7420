// How long a player waits for a screen.
#include <GLES2/gl2.h>

#include <ctime>

#include "Bench.h"
#include "BenchServer.h"
#include "LaunchedGame.h"
#include "core/Chess.h"
#include "data/GameIds.h"
#include "engine/GlyphAtlas.h"
#include "gallery/Gallery.h"
#include "model/History.h"
#include "server/Veteran.h"

namespace {

constexpr int kFewestFrames = 20, kRounds = 3, kUploads = 100;
constexpr int kWar = 201, kTitleFrames = 260; // a war without a story, up to its first round
constexpr const char* kBattle = "battle";

// The heaviest screens, by their gallery state; and a battle's start.
constexpr const char* kScreens[] = {
    "GameMainPage",      "ActorListLayer", "CampaignLayer",    "FaceLayer",           "AllRankBgLayer",
    "ActorDetailsLayer", "TrialLayer",     "WarSelectLayer",   "EnterLayer",          "BattleSuccessOrDefeatLayer",
    "TreasureFunLayer",  "SysLogoLayer",   "BattleTowerLayer", "ExpeditionMainLayer", kBattle};

double millisecondsOf(clockid_t clock) {
    timespec time;
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

// Of one frame, in milliseconds: what passed, and what the main thread did in it. The rest is spent on waiting
// for pictures that other threads decode. Drawing comes after that, and is the work of all threads of a driver
// that draws in software.
struct Cost {
    double passed = 0, work = 0, drawing = 0;

    Cost longer(const Cost& o) const {
        return {std::max(passed, o.passed), std::max(work, o.work), std::max(drawing, o.drawing)};
    }
    Cost shorter(const Cost& o) const {
        return {std::min(passed, o.passed), std::min(work, o.work), std::min(drawing, o.drawing)};
    }
};

// Without a display nobody takes the frames off the driver. It would put off their drawing, and the frame that
// makes it catch up would seem to take a second.
Cost costOf(const std::function<void()>& frame) {
    const double begun = millisecondsOf(CLOCK_MONOTONIC), work = millisecondsOf(CLOCK_THREAD_CPUTIME_ID);
    frame();
    const double passed = millisecondsOf(CLOCK_MONOTONIC) - begun;
    const double worked = millisecondsOf(CLOCK_THREAD_CPUTIME_ID) - work;
    const double drawing = millisecondsOf(CLOCK_PROCESS_CPUTIME_ID);
    glFinish();
    return {passed, worked, millisecondsOf(CLOCK_PROCESS_CPUTIME_ID) - drawing};
}

// The launched game of a player who has come far.
class VeteransGame {
public:
    VeteransGame() {
        bool isIn = false;
        logInAsVeteran([&isIn] { isIn = true; });
        while (!isIn || isAsking()) step();
    }

    // The longest frame until the screen stands; then it is closed.
    Cost open(const std::string& screen) {
        Cost longest;
        if (screen == kBattle)
            openBattle();
        else
            Director::getInstance()->runOnMainThread(Gallery::pages().at(screen)->states()[0].make);
        const int frames = screen == kBattle ? kTitleFrames : kFewestFrames;
        for (int frame = 0; frame < frames || isAsking(); ++frame) longest = longest.longer(costOf(step));
        Chess::getInstance()->removeAllScreen();
        ChessApplication::getInstance()->removeAllFunctionLayer();
        for (int i = 0; i < kFewestFrames; ++i) costOf(step);
        return longest;
    }

    // A frame that brings a picture as large as the screen, whose pixels are at hand.
    static void showNewPicture() {
        constexpr int kWidth = 960, kHeight = 540;
        static const std::vector<uint32_t> pixels(static_cast<size_t>(kWidth) * kHeight, ~0u);
        Node* picture = Sprite::createWithTexture(Texture2D::createWithData(pixels.data(), kWidth, kHeight));
        Director::getInstance()->getRunningScene()->addChild(picture);
        step();
        picture->removeFromParent();
    }

    // As after the start of the program.
    static void forgetPictures() {
        Director::getInstance()->getTextureCache()->removeUnusedTextures();
        GlyphAtlas::getInstance().purge();
    }

private:
    static void openBattle() {
        Director::getInstance()->runOnMainThread([] {
            history->curWarId = kWar;
            history->battleType = kCampaignBattle;
            history->dispatchFunction({{0, 1}, {1, 2}, {2, 3}, {3, 4}});
        });
    }
    static bool isAsking() { return HttpClient::getInstance()->getOpenRequests() > 0; }
    static void step() { Director::getInstance()->step(1 / 60.0f); }

    BenchServer server;
    LaunchedGame game;
};

constexpr Cost kNever{1e9, 1e9, 1e9};

// Each the shortest of several rounds, so that what the machine does besides counts little.
struct Openings {
    Cost first = kNever, again = kNever;
};

std::map<std::string, Openings> measureScreens(VeteransGame& game) {
    std::map<std::string, Openings> openings;
    for (int round = 0; round < kRounds; ++round)
        for (const char* screen : kScreens) {
            VeteransGame::forgetPictures();
            Openings& known = openings[screen];
            known.first = known.first.shorter(game.open(screen));
            known.again = known.again.shorter(game.open(screen));
        }
    return openings;
}

struct Longest {
    double first = 0, again = 0; // in uploads of a screen full of pixels
};

// All screens go to the log, for whoever looks for the longest.
const Longest& longestFrames() {
    static const Longest longest = [] {
        VeteransGame game;
        Longest found;
        for (const auto& [screen, o] : measureScreens(game)) {
            log("%-28s first %6.1f ms, %5.1f of it work, %5.1f of drawing; again %6.1f, %5.1f, %5.1f", screen.c_str(),
                o.first.passed, o.first.work, o.first.drawing, o.again.passed, o.again.work, o.again.drawing);
            found = {std::max(found.first, o.first.work), std::max(found.again, o.again.work)};
        }
        Cost shortest = kNever;
        for (int i = 0; i < kUploads; ++i) shortest = shortest.shorter(costOf(VeteransGame::showNewPicture));
        const double upload = shortest.work + shortest.drawing;
        log("%-28s %.2f ms until it is drawn", "upload of a screen", upload);
        return Longest{found.first / upload, found.again / upload};
    }();
    return longest;
}

// The main thread's work in the longest frame in which one of them opens, against the upload and drawing of a screen
// full of pixels: at the first time in a session, and at every later one.
const Bench first("opening_first_worst", "times", [] { return longestFrames().first; });
const Bench again("opening_worst", "times", [] { return longestFrames().again; });

} // namespace
