/*
 * Checks how units change over time: how long states last, how walks end, which pose and figures
 * are shown, and how map elements are painted. setState starts a state and returns the frames to
 * wait for it; run then moves the battle on, and many tests look one frame before the end and
 * again at the end. History, the screen and the static walk data of BattleActor are shared, so a
 * walk or state should have ended before the next one starts.
 */
#include "battle/view/MapElem.h"
#include "battle/view/UnitPose.h"
#include "model/ActorBuff.h"
#include "tests/battle/view/FieldTest.h"

namespace {

using Units = FieldTest;

TEST_F(Units, StatesSayHowLongToWaitAndEndByThemselves) {
    // wait is what setState returns, last the frame on which the state falls back to 0. They can
    // differ: state 12 asks for 10 frames but is over after 4, so it is still 12 after 3.
    const struct {
        int state, wait, last;
    } cases[] = {{1, 0, 100},  {5, 15, 15}, {6, 4, 100},  {7, 20, 20},   {8, 24, 24},  {9, 40, 40},
                 {10, 2, 2},   {12, 10, 4}, {17, 0, 100}, {18, 30, 100}, {20, 15, 15}, {25, 0, 20},
                 {26, 60, 60}, {27, 7, 6},  {28, 29, 29}, {29, 30, 100}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.state);
        EXPECT_EQ(unitOf(*lord).setState(c.state, 7), c.wait);
        run(c.last - 1);
        EXPECT_EQ(lord->battleState, c.state);
        run();
        EXPECT_EQ(lord->battleState, 0);
        EXPECT_EQ(lord->facing, kFacingRight) << "turning and spinning go once around";
    }
    // Casting asks for 15 frames yet does not end by itself; another state has to replace it.
    EXPECT_EQ(unitOf(*lord).setState(BattleActor::kCasting), 15);
    run(300);
    EXPECT_EQ(lord->battleState, BattleActor::kCasting);
}

TEST_F(Units, DyingIsFinalAndGivesACapturedEnemyBack) {
    HistoryActor& captive = field(30, kOwnCamp, 6, 6);
    // An own unit with control rounds left counts as a captured enemy, so his death returns him to
    // kEnemyCamp, at the end of that list.
    captive.controlRounds = 2;
    captive.setBloodShield(77);
    run();
    ASSERT_TRUE(shows("77"));

    EXPECT_EQ(unitOf(captive).setState(BattleActor::kDying), 15);
    // Refused with 0 while he is dying, and the 15 frames run on undisturbed: still visible after
    // 14, hidden after 15.
    EXPECT_EQ(unitOf(captive).setState(BattleActor::kPreparing), 0);
    run(14);
    EXPECT_FALSE(captive.hidden);
    run();
    EXPECT_EQ(captive.hidden, 1);
    EXPECT_EQ(captive.stateBlock, 1);
    EXPECT_EQ(captive.camp, kEnemyCamp);
    EXPECT_EQ(history->enemyBattleActors[history->enemyBattleCount - 1], &captive);
    EXPECT_FALSE(shows("77"));
    unitOf(captive).setState(BattleActor::kStanding);
    EXPECT_EQ(captive.hidden, 1);
}

TEST_F(Units, AWalkTakesItsFramesAndCoversWholeCells) {
    // Each walk covers three cells, from column 3 to 6. The frames fit 2, 8 and 4 a cell plus one
    // at the end: 3 * 8 + 1 = 25. hero also selects the row, so the walkers keep to different
    // ones.
    const struct {
        signed char setting;
        int hero, frames;
    } cases[] = {{0, 3, 7}, {1, 3, 25}, {1, 2, 13}}; // the second hero rides
    for (const auto& c : cases) {
        SCOPED_TRACE(c.frames);
        history->settingFlags[kWalkSetting] = c.setting;
        HistoryActor& walker = c.hero == 2 ? *rider : *soldier;
        walker.cellX = 3;
        walker.cellY = static_cast<unsigned short>(4 + c.hero);
        unitOf(walker).GenerateDefaultMove(6, walker.cellY);
        BattleActor::move_end_direction = kFacingUp;
        ASSERT_EQ(unitOf(walker).setState(BattleActor::kWalking), c.frames);
        run(c.frames - 1);
        EXPECT_EQ(walker.cellX, 5);
        // One frame before the end he still belongs to cell 5 but is drawn a whole cell further.
        // The last frame changes the cell without moving the picture.
        EXPECT_EQ(BattleActor::walkOffset().x, kCellPixels) << "or he would jump the rest";
        run();
        EXPECT_EQ(walker.cellX, 6);
        EXPECT_EQ(walker.battleState, 0);
        EXPECT_EQ(walker.facing, kFacingUp);
        EXPECT_FALSE(BattleActor::moveList);
    }
}

TEST_F(Units, AWalkEndsBeforeAnAmbush) {
    history->walkStop = 1;
    unitOf(*lord).GenerateDefaultMove(lord->cellX + 4, lord->cellY);
    // Placed after the path is laid, so the path runs through him. Of the four cells planned, the
    // walk must stop at the second, just before him, and use up the lord's action.
    field(30, kEnemyCamp, lord->cellX + 3, lord->cellY);
    const int stop = lord->cellX + 2;
    run(unitOf(*lord).setState(BattleActor::kWalking));
    EXPECT_EQ(lord->cellX, stop);
    EXPECT_EQ(lord->battleState, 0);
    EXPECT_TRUE(lord->action_finished());
}

TEST_F(Units, PosesFollowHealthAndTurnWhiteInKnownSteps) {
    const int full = lord->getTotalAbility(kTotalHp);
    // The sheet changes at a sixth of full health: exactly full / 6 already gives "mov", one point
    // more still "spc".
    for (const auto& [hp, sheet] : {std::pair(full / 6 + 1, "spc"), {full / 6, "mov"}, {0, "mov"}}) {
        lord->SetCurHp(hp, 0);
        EXPECT_STREQ(standingPose(*lord, 0).sheet, sheet) << hp;
    }
    // The flags are compared whole, so a stray bit fails too. Some counts lie on both sides of a
    // change: state 17 has 0x2000 at 3 and nothing at 4.
    const struct {
        int state, count, flags;
    } cases[] = {{16, 31, 1 << 8}, {16, 47, 0x2000}, {16, 59, 0x2000 + (1 << 19)},
                 {17, 3, 0x2000},  {17, 4, 0},       {18, 1, 1 << 5},
                 {18, 9, 0x2000},  {26, 25, 0},      {26, 26, 1 << 5},
                 {26, 35, 0x2000}};
    for (const auto& c : cases)
        EXPECT_EQ(poseOfState(c.state, c.count, kFacingUp).flags, c.flags) << c.state << " at " << c.count;
}

TEST_F(Units, AFigureRisesAndTheBarStaysWhereItRanTo) {
    const int full = foe->GetCurHp();
    unitOf(*foe).setState(BattleActor::kStruck);
    unitOf(*foe).hpGain = -full / 2;
    frames(6);
    Node* figure = find("gainFigure");
    ASSERT_TRUE(figure);
    // One child for each digit; the loss gets no sign of its own.
    EXPECT_EQ(figure->getChildren().size(), std::to_string(full / 2).size());
    EXPECT_GT(figure->getPositionY(), nodePoint(generalCorner(*foe), 0, kHalfCell).y);
    const int half = filledBarOf(*foe);
    EXPECT_NEAR(half, 26, 2);

    // The bar has already run down by hpGain. Now the points themselves are taken, and the bar
    // must not move again.
    foe->SetCurHp(-1, -full / 2);
    frames(15);
    EXPECT_EQ(filledBarOf(*foe), half) << "the loss must not count twice";
    EXPECT_FALSE(find("gainFigure"));
}

TEST_F(Units, ShieldsAreAddedUpInOneFigure) {
    lord->setBloodShield(100);
    lord->setDefShield(20);
    lord->setAvoidShield(3);
    run();
    EXPECT_TRUE(shows("123"));
    // Takes away the whole 20 and is not added as -1: 100 + 3 = 103.
    lord->setDefShield(-1); // broken
    run();
    EXPECT_TRUE(shows("103"));
}

TEST_F(Units, TheGainAndTheLossOfAStateAreShownOnceWhileTheBattleWaits) {
    constexpr int kPoisonBuff = 1;
    lord->updateActorBuff({{kPoisonBuff, 1}}, nullptr, nullptr, false);
    // First the gain, then the loss of the same buff. Both wait in the list as {0, kPoisonBuff}
    // until addArmBuff shows them and pauses the screen. The second call finds nothing left to
    // show, so it must not pause.
    for (const bool holds : {true, false}) {
        if (!holds) lord->CancleActorAllDebuff();
        ASSERT_EQ(lord->GetRunActionBuffList(), (std::map<int, int>{{0, kPoisonBuff}}));
        screen().addArmBuff(lord, kPoisonBuff, true);
        EXPECT_TRUE(screen().isPaused());
        ASSERT_TRUE(runUntil([] { return !screen().isPaused(); }, 200));
        EXPECT_EQ(lord->buffIconNode != nullptr, holds);
        screen().addArmBuff(lord, kPoisonBuff, true);
        EXPECT_FALSE(screen().isPaused());
    }
    EXPECT_TRUE(lord->GetRunActionBuffList().empty());
}

TEST_F(Units, MapElementsChooseTheirPicturesAndPlaces) {
    const auto painted = [](const auto& paint) {
        DBufferGraphics g(480, 480);
        paint(&g);
        return g.pixels;
    };
    // Compares the whole canvas, so a picture in the wrong place fails as well. The element counts
    // its own paints: for paints = 10, nine go to throwaway canvases and the tenth is compared. It
    // is passed by value, so each call starts counting anew.
    const auto expect = [&](MapElem element, int paints, const char* picture, int x, int y) {
        const auto wanted = painted([&](DBufferGraphics* g) {
            g->drawImage(loadMapPicture(picture).get(), x * kCellPixels, y * kCellPixels, kDrawTransparent);
        });
        while (--paints > 0) painted([&](DBufferGraphics* g) { element.paint(g); });
        EXPECT_TRUE(painted([&](DBufferGraphics* g) { element.paint(g); }) == wanted) << picture;
    };
    history->mapScrollX = history->mapScrollY = 0;
    int ok = 1;
    expect({3, 3}, 9, "Mark/23.png", 3, 3);
    expect({3, 3}, 10, "Mark/24.png", 3, 3);
    expect({3, 3}, 40, "Mark/23.png", 3, 3);
    expect({3, 3, 1, 0, 0, ok}, 20, "Mark/28.png", 3, 3);
    // Larger pictures start outside their own cell: this one a cell to the left and above, the
    // next one above, the last one to the left.
    expect({3, 3, 5, 0, 0, ok}, 1, "img/Gate/3.png", 2, 2);
    expect({3, 3, 6, 17}, 1, "gate/cm6.png", 3, 2);
    expect({3, 3, 4, 17}, 1, "gate/cm4.png", 2, 3);
    EXPECT_EQ(ok, 1);
    for (const int unpainted : {3, 500}) {
        // The assignment yields ok itself, so it is set to 1 and then cleared by the constructor
        // when the element cannot be painted.
        const MapElem barrier(3, 3, unpainted, 0, 0, ok = 1);
        EXPECT_EQ(ok, 0) << unpainted;
    }
}

} // namespace
