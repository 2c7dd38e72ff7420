// A battle on the real screen, fought by the veteran.
#pragma once

#include "battle/hud/BattlefieldInfoLayer.h"
#include "battle/hud/TalkLayer.h"
#include "battle/view/BattleActor.h"
#include "battle/view/BattleScreen.h"
#include "battle/view/LabelSprite.h"
#include "battle/view/MapView.h"
#include "core/UndrawnFrame.h"
#include "data/GameIds.h"
#include "model/BattleStart.h"
#include "tests/ServerTest.h"

class BattleTest : public virtual ServerTest {
protected:
    void SetUp() override {
        ServerTest::SetUp();
        logInVeteran();
    }
    void TearDown() override {
        // What a battle teaches counts once it has been reported.
        if (BattleScreen::current()) changesOneSide();
        kernel->removeAllScreen();
        kernel->OnTimer(); // deletes them while their game state is still there
        BattleActor::clearMoveList();
        ServerTest::TearDown();
    }

    // --- starting ---------------------------------------------------------
    // As the team's screen does it, but the server hears nothing. The team are hero ids.
    void startWar(int warId, const std::vector<int>& team = {1, 2, 3}, int battleType = kCampaignBattle) {
        changesOneSide();
        std::map<int, int> slots;
        for (const int heroId : team) slots.emplace(static_cast<int>(slots.size()), heroId);
        history->curWarId = warId;
        history->battleType = battleType;
        history->dispatchFunction(slots);
    }
    void skipStory() {
        if (!kernel->getScreenByID(kStoryScreen)) return;
        kernel->removeAllScreen();
        application->removeAllFunctionLayer();
        openBattlefield();
    }
    // Without the story, through the opening scene, up to the player's first command.
    [[nodiscard]] bool enterWar(int warId, const std::vector<int>& team = {1, 2, 3}, int battleType = kCampaignBattle) {
        startWar(warId, team, battleType);
        skipStory();
        return runUntil(awaitsPlayer);
    }

    // The war's map past its opening scene and without anybody on it, in the player's turn: field()
    // the generals of both sides before a frame passes. War 201 only tests for victory and defeat.
    void openEmptyField(int warId = 201, int battleType = kCampaignBattle) {
        startWar(warId, {}, battleType);
        skipStory();
        history->SetCurRound(1, 0);
        history->SetMaxRound(20, 0);
        history->setCurAir(1);
        history->turnSide = kOwnCamp;
        controler().EnterBattle();
        screen().infoLayer->setSettingIsVisible();
        screen().infoLayer->updataRoundShow();
        controler().state = BattleControler::kFreeCommand;
    }
    static HistoryActor& field(int heroId, int camp, int x, int y) {
        HistoryActor& general = *history->actorMap.at(heroId - 1);
        general.recoverState();
        general.camp = static_cast<signed char>(camp);
        general.cellX = static_cast<unsigned short>(x);
        general.cellY = static_cast<unsigned short>(y);
        general.facing = camp == kEnemyCamp ? kFacingLeft : kFacingRight;
        if (camp == kOwnCamp) history->ownBattleActors[history->ownBattleCount++] = &general;
        if (camp == kFriendCamp) history->friendBattleActors[history->friendBattleCount++] = &general;
        if (camp == kEnemyCamp) history->enemyBattleActors[history->enemyBattleCount++] = &general;
        controler().units.addElement(new BattleActor(&general));
        return general;
    }

    static BattleScreen& screen() { return *BattleScreen::current(); }
    static BattleControler& controler() { return screen().controler; }
    static BattleActor& unitOf(const HistoryActor& general) {
        return *BattleControler::getBattleActor(general.actorId);
    }
    static bool awaitsPlayer() {
        return BattleScreen::current() && controler().state == BattleControler::kFreeCommand &&
               history->turnSide == kOwnCamp && !BattleControler::auto_run && !screen().isPaused();
    }

    // A battle seeds its dice by the clock. Here each begins with the same ones, or with those of a test.
    void seedDice(unsigned seed = 1) {
        battleOfDice = BattleScreen::current();
        srand(seed);
        ITools::getInstance()->resetHmRand(seed);
    }

    // --- time -------------------------------------------------------------
    // Frames in which everything happens but nothing is drawn; frames() and seconds() draw.
    void run(int count = 1) {
        constexpr int kFramesPerDelivery = 32; // of the server's replies, which only the director hands out
        for (int i = 0; i < count; ++i) {
            if (BattleScreen::current() && BattleScreen::current() != battleOfDice.get()) seedDice();
            if (++undrawnFrames % kFramesPerDelivery != 0) {
                passUndrawnFrame(*kernel);
                continue;
            }
            stepDirectorUnseen();
            paintNowhere(*kernel);
        }
    }
    // Undrawn frames until it holds, with a reader who turns every page and dismisses every tip.
    // False when it never does. For what waits on the server, until() has the patience.
    [[nodiscard]] bool runUntil(const std::function<bool()>& holds, int mostFrames = 20000) {
        for (int i = 0; i < mostFrames && !holds(); ++i) {
            readOn();
            run();
        }
        return holds();
    }

    // --- fingers ----------------------------------------------------------
    // Where the cell's middle is once the view has been centred on it.
    static Vec2 bringIntoView(int x, int y) {
        history->CenterPos(x, y);
        return nodePoint(cellCorner(x, y), kHalfCell, kHalfCell);
    }
    // Straight on the map, whatever panel lies over the cell; tap(bringIntoView(x, y)) minds the panels.
    void tapCell(int x, int y) {
        const DPoint point = pressCell(x, y);
        kernel->OnPointerReleased(point.x, point.y);
        run();
    }
    void tapCell(const HistoryActor& general) { tapCell(general.cellX, general.cellY); }
    // The long press that cancels.
    void holdCell(int x, int y) {
        const DPoint point = pressCell(x, y);
        kernel->OnRPointerPressed(point.x, point.y);
        kernel->OnPointerReleased(point.x, point.y);
        run();
    }

private:
    DPoint pressCell(int x, int y) {
        history->CheckPos(x, y);
        const DPoint point{cellCorner(x, y).x + kHalfCell, cellCorner(x, y).y + kHalfCell};
        kernel->OnPointerPressed(point.x, point.y);
        return point;
    }
    static void readOn() {
        BattleScreen* battle = BattleScreen::current();
        if (!battle) return;
        if (battle->talkLayer->onTouchBegan(nullptr, nullptr)) battle->talkLayer->onTouchEnded(nullptr, nullptr);
        if (battle->tipBox->isClickHide()) battle->tipBox->setVisible(false);
    }
    void stepDirectorUnseen() {
        director->getRunningScene()->setVisible(false);
        frames();
        director->getRunningScene()->setVisible(true);
    }

    Weak<EventDelegate> battleOfDice;
    int undrawnFrames = 0;
};
