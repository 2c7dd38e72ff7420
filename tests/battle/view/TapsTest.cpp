/*
 * Plays a battle through its screen with taps, held fingers and drags, then checks the
 * controller's state, the texts shown, the scroll position and the painted pixels. A usual order
 * passes from kFreeCommand through kChoosingWay to kChoosingTarget, and advanceLord brings the
 * lord to that last state for the tests that begin there. Input needs frames before its effect can
 * be seen, so run, frames or runUntil stand between many steps and their checks. Several tests
 * write straight into history or the controller to set up a case.
 */
#include "battle/hud/GoodAndSkillPicker.h"
#include "battle/view/LandInfoSprite.h"
#include "data/EffectTypes.h"
#include "model/MapScroll.h"
#include "tests/battle/view/FieldTest.h"

namespace {

using enum BattleControler::State;

class Taps : public FieldTest {
protected:
    static int state() { return controler().state; }

    // The lord steps up to the enemy and is asked for a target.
    void advanceLord() {
        // The first tap picks him, the second sends him to (7,4). A failed ASSERT leaves only this
        // helper, so the calling test still goes on.
        tapCell(*lord);
        tapCell(7, 4);
        ASSERT_TRUE(runUntil([] { return state() == kChoosingTarget; }, 100));
    }
    // Whether something lies over the map at the cell's lower right, where no unit reaches.
    bool isCovered(int x, int y) {
        // Draws first, so that the picture read is the current one. The screen pixel is found
        // through the scrolled corner, the background pixel through map coordinates: with cells of
        // 60 pixels, (7,5) is compared at row 354, column 474. The cell has to be in view.
        frames();
        const DPoint corner = cellCorner(x, y);
        constexpr int kInset = 54;
        return paintedAt({corner.x + kInset, corner.y + kInset}) !=
               history->storyBackground->rows[static_cast<size_t>(y * kCellPixels + kInset)][x * kCellPixels + kInset];
    }
};

// While he chooses his way something is painted over (7,5) but not over (15,1), and the foe's hit
// rate is already shown.
TEST_F(Taps, AGeneralIsPickedSentAndCalledBack) {
    EXPECT_FALSE(isCovered(7, 5));
    tap(bringIntoView(lord->cellX, lord->cellY));
    EXPECT_EQ(state(), kChoosingWay);
    EXPECT_TRUE(isCovered(7, 5));
    EXPECT_FALSE(isCovered(15, 1));
    EXPECT_TRUE(shows(Fmt("%d%%", unitOf(*foe).hitRate)));

    tapCell(7, 4);
    ASSERT_TRUE(runUntil([] { return state() == kChoosingTarget; }, 100));
    EXPECT_EQ(lord->cellX, 7);
    // A held finger undoes one step: he goes back from column 7 to column 5 but stays picked.
    // Tapping him again then drops the choice.
    press(bringIntoView(12, 7));
    frames(20); // a held finger
    release(bringIntoView(12, 7));
    EXPECT_EQ(state(), kChoosingWay);
    EXPECT_EQ(lord->cellX, 5);

    tapCell(*lord);
    EXPECT_EQ(state(), kFreeCommand);
    EXPECT_FALSE(history->curActor);
    EXPECT_FALSE(isCovered(7, 5));
}

// With the lord picked, a tap on farFoe changes curActor to that enemy. The same tap on foe keeps
// the lord as curActor and makes foe the first target of the planned move.
TEST_F(Taps, AnEnemyInReachIsWalkedToAndStruckAnyOtherIsPicked) {
    tapCell(*lord);
    tapCell(*farFoe);
    EXPECT_EQ(history->curActor, farFoe);
    tapCell(*lord);
    tapCell(*foe);
    EXPECT_EQ(state(), kWalkingToStrike);
    EXPECT_EQ(history->curActor, lord);
    EXPECT_EQ(controler().ai.mostGain->firstTarget(), foe);
}

TEST_F(Taps, WhoCannotGoSaysWhy) {
    soldier->set_action_finished(1);
    lord->seidMap[kConfused] = {};
    rider->seidMap[kAsleep] = {};
    const std::pair<HistoryActor*, const char*> cases[] = {{ally, "zheshiyoujunbudui"},
                                                           {foe, "zheshidijunbudui"},
                                                           {soldier, "xingdongyijingjiesu"},
                                                           {lord, "hunluan"},
                                                           {rider, "hunmi"}};
    field(5, kOwnCamp, 0, 0); // keeps the turn open
    for (const auto& [general, key] : cases) {
        // Two taps on the same general bring the reason. One tap on him and one on a cell beyond
        // his reach must leave the tip box hidden, and neither pair may leave kFreeCommand.
        tapCell(*general);
        tapCell(*general);
        EXPECT_TRUE(shows(LL(key))) << key;
        EXPECT_EQ(state(), kFreeCommand);
        tapCell(*general);
        tapCell(19, 0); // out of his reach
        EXPECT_FALSE(screen().tipBox->isVisible()) << key;
        EXPECT_EQ(state(), kFreeCommand);
    }
}

TEST_F(Taps, AWrongTargetIsExplainedAndOnlyOneOutOfReachTakesTheChoiceBack) {
    // Stands right beside (7,4), where the lord ends his walk, so he is refused for his side and
    // not for his distance.
    HistoryActor& comrade = field(5, kOwnCamp, 7, 5);
    SkillAttr *fire = vxData->m_pSkillAttr[0], *heal = vxData->m_pSkillAttr[30], *urge = vxData->m_pSkillAttr[63];
    // A null skill means a plain strike. With goesOn the controller must stay in kChoosingTarget
    // with the same skill; here just the two farFoe cases end the choice.
    const struct {
        SkillAttr* skill;
        HistoryActor* tapped;
        const char* key;
        bool goesOn;
    } cases[] = {{nullptr, &comrade, "bunenggongjijifangbudui", true},
                 {nullptr, farFoe, "buzaigongjifanweinei", false},
                 {fire, &comrade, "cijinengbunengyongyujifangbudui", true},
                 {heal, foe, "cijinengbunengyongyudifangbudui", true},
                 {urge, lord, "cijinengbunengyongyuziji", true},
                 {fire, farFoe, "buzaishiyongfanweinei", false}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.key);
        advanceLord();
        if (c.skill) controler().SelectSkill(c.skill, 0);
        tapCell(*c.tapped);
        EXPECT_TRUE(shows(LL(c.key)));
        EXPECT_EQ(state() == kChoosingTarget && controler().selectedSkill == c.skill, c.goesOn);
        // openLayer is cleared before the layer is removed, so the screen keeps no pointer to it.
        if (Layer* picker = std::exchange(screen().openLayer, nullptr)) picker->removeFromParent();
        // Each case must start from kFreeCommand with no skill. One held finger leads from
        // kChoosingTarget back to kChoosingWay, hence the loop.
        controler().selectedSkill = nullptr;
        while (state() != kFreeCommand) holdCell(12, 7);
    }
}

TEST_F(Taps, AFallenGeneralIsRevivedWhereHeCanStand) {
    constexpr int kWall = 15;
    // A copy, so the shared record of skill 30 stays as it is for other tests. The controller is
    // given its address, so the copy must outlive the choice.
    SkillAttr revival = *vxData->m_pSkillAttr[30];
    revival.object = 3;
    revival.seid = kSkillPlacesGeneral;
    // The general to place is named by his actorId plus one.
    revival.power = soldier->actorId + 1;
    soldier->hidden = 1;
    // The grid is indexed by row, then column: this is cell (7,3), tapped below. The refusal there
    // must leave mostGain null, while the free cell (7,5) ends the choosing.
    history->terrainGrid[3][7] = kWall;
    advanceLord();
    controler().SelectSkill(&revival, 0);
    tapCell(7, 3);
    EXPECT_TRUE(shows(LL("cidiwufashiyong")));
    EXPECT_FALSE(controler().ai.mostGain);
    tapCell(7, 5);
    EXPECT_NE(state(), kChoosingTarget);
}

TEST_F(Taps, OnlyTheControllersTapsPassWhileItPlaysAlsoInTheFog) {
    // The point is worked out once and passed on directly later, so the scroll must be known and
    // stay put.
    history->mapScrollX = history->mapScrollY = 0;
    const DPoint point = cellCorner(lord->cellX, lord->cellY);
    // With this fog value the player's tap on the lord's cell shows the name of landform 33
    // instead of picking him.
    history->fogGrid[lord->cellY][lord->cellX] = 5;
    tapCell(*lord);
    EXPECT_EQ(state(), kFreeCommand);
    EXPECT_TRUE(shows(vxData->m_mLandformAttr[33]->name));

    // From here pointerClicked turns the point down with 0, while autopointClicked takes the very
    // same point, fog or not, and goes on to kShowingWay.
    BattleControler::auto_run = 1;
    EXPECT_EQ(screen().pointerClicked(point.x, point.y), 0);
    EXPECT_EQ(screen().autopointClicked(point.x, point.y), 1);
    EXPECT_EQ(state(), kShowingWay);
}

TEST_F(Taps, AnEmptyCellShowsItsTerrainForThreeSecondsAfterTheLastTap) {
    constexpr int kVillage = 21;
    history->terrainGrid[6][10] = kVillage;
    const LandformAttr* village = vxData->m_mLandformAttr[kVillage];
    // The second tap starts the time anew. At 60 frames a second three seconds are 180 frames:
    // after 120 + 170 the text still stands, since just 170 have passed since the last tap, and 15
    // more make 185.
    tapCell(9, 6);
    run(120);
    tapCell(10, 6);
    run(170);
    EXPECT_TRUE(shows(village->name) && shows("(10,6)") && shows(Fmt("%d%%", village->percent_hp)));
    run(15);
    EXPECT_FALSE(screen().landInfo->isVisible());
}

// Cancelling gives the turn back with the lord still free to act. Confirming finishes the player's
// own generals and passes the turn to kFriendCamp, whose ally must still be able to act.
TEST_F(Taps, AHeldFingerOnAnEmptyCellAsksToEndTheTurn) {
    holdCell(12, 7);
    frames(20);
    tap(find("cancel"));
    ASSERT_TRUE(runUntil(awaitsPlayer, 60));
    EXPECT_FALSE(lord->action_finished());

    holdCell(12, 7);
    frames(20);
    tap(find("confirm"));
    ASSERT_TRUE(runUntil([] { return history->turnSide == kFriendCamp; }, 60));
    EXPECT_TRUE(lord->action_finished() && rider->action_finished());
    EXPECT_FALSE(ally->action_finished());
}

TEST_F(Taps, TheMapIsDraggedWithinItsEdgesAndStaysUnderItsCells) {
    history->mapScrollX = history->mapScrollY = 0;
    // Drag points count y upwards: moving the finger 100 left and 60 up scrolls the map by (100,
    // 60).
    drag({700, 200}, {600, 260});
    EXPECT_EQ(std::pair(history->mapScrollX, history->mapScrollY), std::pair(100, 60));
    // Asks for 700 and 400 more and is stopped at the far edges of the 960 x 540 view. At the
    // bottom the map may go kCoveredBottom further, so its last rows can rise above what covers
    // them.
    drag({900, 100}, {200, 500});
    EXPECT_EQ(history->mapScrollX, history->mapWidth * 60 - 960 - 1);
    EXPECT_EQ(history->mapScrollY, history->mapHeight * 60 - 540 - 1 + kCoveredBottom);
    for (int i = 0; i < 3; ++i) drag({200, 500}, {900, 100});
    // Whoever stands under the buttons has to come out from below them.
    EXPECT_EQ(std::pair(history->mapScrollX, history->mapScrollY), std::pair(-kCoveredLeft, -kCoveredTop));
    EXPECT_EQ(state(), kFreeCommand);

    // Now the map is 720 pixels wide, narrower than the view, and the limit turns negative: 720 -
    // 960 - 1 = -241. The map starts at x 241, so the pixel at x 100 lies beside it and must be
    // opaque black.
    history->mapWidth = 12;
    drag({700, 200}, {600, 200});
    EXPECT_EQ(history->mapScrollX, 12 * 60 - 960 - 1);
    EXPECT_FALSE(isCovered(0, 6));
    EXPECT_EQ(paintedAt({100, 100}), 0xff000000);
}

TEST_F(Taps, TheViewMovesOnlyForWhatTheScreenOrTheBarsHide) {
    history->CenterPos(9, 5);
    const auto scroll = [] { return std::pair(history->mapScrollX, history->mapScrollY); };
    const auto before = scroll();
    screen().pointerClicked(70, 70); // an empty cell near the edge
    EXPECT_EQ(scroll(), before);

    // His card covers the lowest cells: whom he could strike there has to be seen above it.
    lord->cellY = static_cast<unsigned short>(history->mapHeight - 2);
    history->mapScrollY = history->mapHeight * 60 - 540;
    tapCell(*lord);
    EXPECT_LE(cellCorner(lord->cellX, lord->cellY + 2).y, 540 - kCoveredBottom);

    // While the opening is told, no card lies there, and the map fills the screen.
    controler().state = BattleControler::kOpening;
    history->mapScrollY = 0;
    history->CheckPosActor(lord);
    EXPECT_EQ(history->mapScrollY, history->mapHeight * 60 - 540);
}

TEST_F(Taps, ClosingTheWindowIsAskedOnceAndASecondTimeMeant) {
    const auto asks = [] {
        bool asked = false;
        // Listeners run before the dispatch returns, so a pointer to the local flag is enough for
        // the answer. With no listener it stays false.
        Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("window_closing", &asked);
        return asked;
    };
    for (const auto& [battleType, loss] : {std::pair{kCampaignBattle, "battleislost"},
                                           {kArenaBattle, "duelislost"},
                                           {kGuildBossBattle, "strikeislost"},
                                           {kRoomBattle, "roomislost"}}) {
        history->battleType = battleType;
        // The first request opens the question, with a text for the battle type. A second one
        // while it is open is not held up. Cancelling arms it again, which the next round of the
        // loop relies on.
        EXPECT_TRUE(asks());
        EXPECT_TRUE(shows(LL(loss))) << loss;
        frames(2);
        picture(loss);
        EXPECT_FALSE(asks());
        tap(find("cancel"));
    }
    history->battleType = kCampaignBattle;
    // Neither a playback nor a removed screen may hold the window open.
    screen().setPlayback(true);
    EXPECT_FALSE(asks());
    screen().setPlayback(false);
    EXPECT_TRUE(asks());
    tap(find("cancel"));
    kernel->removeAllScreen();
    frames();
    EXPECT_FALSE(asks());
}

TEST_F(Taps, AMissedStrategyIsChosenAgainAndExplained) {
    advanceLord();
    controler().SelectAction(BattleControler::kStrategy);
    auto* picker = dynamic_cast<GoodAndSkillPicker*>(screen().openLayer);
    ASSERT_TRUE(picker);
    const GoodAndSkillList* list = find<GoodAndSkillList>("myTableView");
    // Guards the index 1 used next. The second entry is taken so that a picker falling back to its
    // first one would be noticed.
    ASSERT_GT(list->itemCount(), 1);
    const int second = list->getmyElemDataListByIndex(1)->id;
    picker->chooseAgain(second);
    tap(find("usedMenuItem"));
    ASSERT_EQ(state(), kChoosingTarget);
    // Out of reach, so the choice is taken back with a reason, and nameLab must show the same
    // skill again.
    tapCell(*farFoe);
    EXPECT_TRUE(shows(LL("buzaishiyongfanweinei")));
    EXPECT_TRUE(shows(vxData->skillById(second)->name, find("nameLab")));
}

TEST_F(Taps, InARoomATapWaitsForTheServerAndAWatcherSendsNone) {
    history->battleType = kRoomBattle;
    // With roomType 2 a tap leaves clickBlock at 0. With roomType 1 it sets the block, changes no
    // state yet, and further clicks return 0.
    screen().roomType = 2;
    tapCell(*lord);
    EXPECT_EQ(screen().clickBlock, 0);
    screen().roomType = 1;
    tapCell(*lord);
    EXPECT_EQ(screen().clickBlock, 1);
    EXPECT_EQ(state(), kFreeCommand);
    EXPECT_EQ(screen().pointerClicked(0, 0), 0);
}

TEST_F(Taps, AHighlightBlinksAndHoldsTheControllerAlsoWithoutAMap) {
    history->mapScrollX = history->mapScrollY = 0;
    screen().highlight(10, 5, 11, 6);
    std::string seen;
    // isCovered draws a frame on each call, so the loop itself moves the time on. The cell is
    // covered while frame / 10 is even: frame 9 gives 0, frame 10 gives 1, frame 59 gives 5. That
    // makes one run of 9 and five of 10.
    for (int frame = 1; frame <= 59; ++frame) {
        EXPECT_TRUE(screen().isPaused());
        seen += isCovered(11, 6) ? '#' : '.';
    }
    EXPECT_EQ(seen, "#########..........##########..........##########..........");
    EXPECT_FALSE(screen().isPaused());

    BattleScreen::resetWindow();
    // The cells are entered by hand after the window is reset, and they must still be dropped
    // after the same 59 frames, or the controller would stay paused.
    screen().flashCells[3].insert(3);
    screen().flashTimer = 0;
    run(59);
    EXPECT_FALSE(screen().isPaused());
    EXPECT_TRUE(screen().flashCells.empty());
}

TEST_F(Taps, ARetreatLosesExceptAgainstAGuildsBossAndWaitsInARoom) {
    for (const auto& [type, end] : {std::pair(kGuildBossBattle, kVictory), {kCampaignBattle, kDefeat}}) {
        history->battleType = type;
        screen().updateRTDate(1);
        EXPECT_EQ(state(), end);
    }
    history->battleType = kRoomBattle;
    // In a room the retreat does not end the battle at once: the state holds for 110 frames and
    // must have changed by frame 125.
    controler().state = kIdle;
    screen().updateRTDate(1);
    run(110);
    EXPECT_EQ(state(), kIdle);
    run(15);
    EXPECT_NE(state(), kIdle);
}

TEST_F(Taps, TheClockOfACrossServerWarStopsForPanelsAndCountsHours) {
    history->battleType = kCrossServerBattle;
    // 3597 seconds are 59:57. Some two seconds later the clock stops at 59:59, the 200 frames
    // after endTime do not count, and one more second reaches 3600, where the hours appear.
    screen().onlineSeconds = 3597;
    screen().startTime();
    run(125);
    screen().endTime();
    run(200);
    EXPECT_TRUE(shows("59:59"));
    screen().startTime();
    run(65);
    EXPECT_TRUE(shows("01:00:00"));
}

} // namespace
