// How fast a battle is shown.
#include "AiBench.h"
#include "Bench.h"
#include "FrameBench.h"
#include "battle/hud/BattlefieldInfoLayer.h"
#include "battle/view/BattleScreen.h"
#include "battle/view/MapView.h"
#include "core/Chess.h"
#include "core/DBufferGraphics.h"
#include "data/GameIds.h"
#include "model/BattleStart.h"

namespace {

constexpr int kWar = 201;
constexpr int kUnits = 40, kUnitsOfARow = 8;
constexpr int kScrollFrames = 40, kScrollStep = 5;

// The launched game in a battle whose units are all in view, under its panels. Each frame drags
// the map on.
class ScrollingBattle {
public:
    // The war's id and type are set before the battlefield opens, and the units stand before the
    // actor list is made from them. The closing press at (0, 0) begins the drag that frame()
    // continues.
    ScrollingBattle() {
        Director::getInstance()->reset();
        application.launch();
        vxData->ChessInitData();
        application.removeAllFunctionLayer();
        history->curWarId = kWar;
        history->battleType = kCampaignBattle;
        openBattlefield();
        deploy();
        screen = BattleScreen::current();
        screen->controler.GenerateActorList();
        screen->controler.EnterBattle();
        screen->controler.state = BattleControler::kFreeCommand;
        screen->infoLayer->setSettingIsVisible();
        screen->infoLayer->updataRoundShow();
        screen->infoLayer->updateMiniMapVisible(BattlefieldInfoLayer::kShowMiniMap);
        screen->pointerPressed(0, 0);
    }
    // The pointer to the graphics is emptied before they are deleted, so that the kernel, which
    // outlives this battle, keeps no dangling one.
    ~ScrollingBattle() {
        Chess* kernel = Chess::getInstance();
        kernel->removeAllScreen();
        kernel->OnTimer();
        Director::getInstance()->reset();
        delete std::exchange(kernel->graphics, nullptr);
    }

    // His move range covers a good half of the view, and his card comes.
    void pickGeneral() {
        // The first own general stands on cell (7, 3) and is not marked as finished.
        const DPoint corner = cellCorner(history->ownBattleActors[0]->cellX, history->ownBattleActors[0]->cellY);
        screen->pointerClicked(corner.x, corner.y);
    }

    void frame() {
        // The drag runs from 0 to -100 and back: step 1 gives -5, step 20 gives -100, step 39
        // gives -5 again. After 40 frames it is where it began, so a call has the same offset in
        // every round, which the shortest times per call rely on.
        step = (step + 1) % kScrollFrames;
        const int dragged = -kScrollStep * std::min(step, kScrollFrames - step);
        screen->pointerPressDragged(dragged, dragged);
        Director::getInstance()->step(1 / 60.0f);
    }

private:
    static void deploy() {
        // Starts both lists anew, whoever was put there when the battlefield opened.
        history->ownBattleCount = history->enemyBattleCount = 0;
        auto next = history->actorMap.begin();
        for (int place = 0; place < kUnits; ++place) {
            HistoryActor* general = next++->second;
            const int column = place % kUnitsOfARow;
            const bool isOwn = column < kUnitsOfARow / 2;
            general->InitAbility();
            general->recoverState();
            general->camp = isOwn ? kOwnCamp : kEnemyCamp;
            // Own units fill columns 7 down to 4, enemies 10 up to 13, so two empty columns part
            // them. Rows go from 3 to 7.
            general->cellX = static_cast<unsigned short>(isOwn ? 7 - column : 6 + column);
            general->cellY = static_cast<unsigned short>(3 + place / kUnitsOfARow);
            general->facing = isOwn ? kFacingRight : kFacingLeft;
            general->set_action_finished(isOwn && place % 5 == 1);
            (isOwn ? history->ownBattleActors[history->ownBattleCount++]
                   : history->enemyBattleActors[history->enemyBattleCount++]) = general;
        }
    }

    ChessApplication application;
    BattleScreen* screen = nullptr;
    int step = 0;
};

double battleFrameMilliseconds() {
    ScrollingBattle battle;
    return Bench::milliseconds([&] { battle.frame(); }, kScrollFrames, 8);
}

const Bench frame("battle_frame", "ms", battleFrameMilliseconds);

double againstBareUpload(bool withRange) {
    ScrollingBattle battle;
    // Done before the timing, so the click itself is not measured, only the frames that show its
    // result.
    if (withRange) battle.pickGeneral();
    return Bench::ratio([&] { battle.frame(); }, bareUpload(), kScrollFrames, 12);
}

const Bench frameRatio("battle_frame_ratio", "times", [] { return againstBareUpload(false); });
const Bench rangeRatio("battle_range_ratio", "times", [] { return againstBareUpload(true); });

const Bench choiceRatio("ai_choice_ratio", "times", [] {
    // Measured before the battle is launched, as the choice swaps in a game state of its own. The
    // quotient tells how many battle frames one choice lasts: 8 ms against 4 ms gives 2.
    const double choice = slowestChoiceMilliseconds();
    return choice / battleFrameMilliseconds();
});

} // namespace
