// How long a player waits for a screen.
#include <chrono>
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

double threadMilliseconds() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return time.tv_sec * 1e3 + time.tv_nsec / 1e6;
}

// Of one frame, in milliseconds: what passed, and what the main thread did in it. The rest is spent on waiting
// for pictures that other threads decode, and for the driver, which may draw in software.
struct Cost {
    double passed = 0, work = 0;
};

Cost costOf(const std::function<void()>& frame) {
    const double work = threadMilliseconds();
    const auto begun = std::chrono::steady_clock::now();
    frame();
    const std::chrono::duration<double, std::milli> passed = std::chrono::steady_clock::now() - begun;
    return {passed.count(), threadMilliseconds() - work};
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
        for (int frame = 0; frame < frames || isAsking(); ++frame) {
            const Cost cost = costOf(step);
            longest = {std::max(longest.passed, cost.passed), std::max(longest.work, cost.work)};
        }
        Chess::getInstance()->removeAllScreen();
        ChessApplication::getInstance()->removeAllFunctionLayer();
        for (int i = 0; i < kFewestFrames; ++i) step();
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

// Each the shortest of several rounds, so that what the machine does besides counts little.
struct Openings {
    Cost first{1e9, 1e9}, again{1e9, 1e9};
};

void keepShorter(Cost& best, const Cost& cost) {
    best = {std::min(best.passed, cost.passed), std::min(best.work, cost.work)};
}

std::map<std::string, Openings> measureScreens(VeteransGame& game) {
    std::map<std::string, Openings> openings;
    for (int round = 0; round < kRounds; ++round)
        for (const char* screen : kScreens) {
            VeteransGame::forgetPictures();
            keepShorter(openings[screen].first, game.open(screen));
            keepShorter(openings[screen].again, game.open(screen));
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
            log("%-28s first %6.1f ms, %5.1f of it work; again %6.1f ms, %5.1f", screen.c_str(), o.first.passed,
                o.first.work, o.again.passed, o.again.work);
            found = {std::max(found.first, o.first.work), std::max(found.again, o.again.work)};
        }
        Cost shortest{1e9, 1e9};
        for (int i = 0; i < kUploads; ++i) keepShorter(shortest, costOf(VeteransGame::showNewPicture));
        log("%-28s %.2f ms, %.2f of it work", "upload of a screen", shortest.passed, shortest.work);
        return Longest{found.first / shortest.work, found.again / shortest.work};
    }();
    return longest;
}

// The main thread's work in the longest frame in which one of them opens, against the upload of a screen full of
// pixels: at the first time in a session, and at every later one.
const Bench first("opening_first_worst", "times", [] { return longestFrames().first; });
const Bench again("opening_worst", "times", [] { return longestFrames().again; });

} // namespace
