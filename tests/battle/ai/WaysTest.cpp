#include "battle/ai/WaysToGoal.h"
#include "tests/battle/ai/AiTest.h"

namespace {

class MoveRange : public AiTest {
protected:
    static const MovePath* wayTo(int x, int y) {
        for (int i = 0; i < BattleActor::moveList->size(); ++i)
            if (cellOf(BattleActor::moveList->elementAt(i)->cell()) == Cell(x, y))
                return BattleActor::moveList->elementAt(i);
        return nullptr;
    }

    // The one row of the map: the cost of each cell in the list, '-' for the others.
    static std::string costs() {
        std::string row;
        for (int x = 0; x < history->mapWidth; ++x) row += wayTo(x, 0) ? char('0' + wayTo(x, 0)->cost) : '-';
        return row;
    }
};

TEST_F(MoveRange, ListsCellsAsTheyAreReached) {
    activate(own(5, 5));
    EXPECT_EQ(BattleActor::moveList->size(), 25);
    Cells first;
    for (int i = 0; i < 5; ++i) first.push_back(cellOf(BattleActor::moveList->elementAt(i)->cell()));
    EXPECT_EQ(first, (Cells{{5, 5}, {5, 4}, {5, 6}, {6, 5}, {4, 5}}));
    EXPECT_EQ(wayTo(5, 5)->path.size(), 0);

    Cells steps;
    for (int i = 0; i < wayTo(7, 4)->path.size(); ++i) steps.push_back(cellOf(*wayTo(7, 4)->path.elementAt(i)));
    EXPECT_EQ(steps, (Cells{{5, 4}, {6, 4}, {7, 4}})); // of equal ways the one that goes up first
}

TEST_F(MoveRange, ALastStepMayCostMoreThanIsLeft) {
    drawMap({"#......"});
    history->terrainGrid[0][4] = kRiver;
    HistoryActor& walker = own(2, 0);
    activate(walker);
    EXPECT_EQ(costs(), "-1014--");
    ai.GenerateDispatchMoveList(&walker);
    EXPECT_EQ(costs(), "-101---");
    walker.postActionMove = 1;
    activate(walker);
    EXPECT_EQ(costs(), "-101---");
}

TEST_F(MoveRange, GeneralsAndFogStandInTheWay) {
    drawMap({"......", "......"});
    for (int x = 0; x < 6; ++x) history->terrainGrid[1][x] = 15;
    HistoryActor& walker = own(0, 0);
    walker.baseSpeed = 5;
    ally(1, 0);
    HistoryActor& foe = enemy(2, 1);
    activate(walker);
    EXPECT_EQ(costs(), "012---"); // through the friend, and no further than beside the enemy

    constexpr int kSlipsPast = 604, kWalksThrough = 606;
    give(walker, kSlipsPast);
    activate(walker);
    EXPECT_EQ(costs(), "012345");
    foe.cellY = 0;
    activate(walker);
    EXPECT_EQ(costs(), "01----");
    walker.seidMap.clear();
    give(walker, kWalksThrough);
    activate(walker);
    EXPECT_EQ(costs(), "012345");

    walker.seidMap.clear();
    foe.curHp = 0;
    history->fogGrid[0][4] = 1;
    ai.GenerateMoveList(&walker, true);
    EXPECT_EQ(costs(), "0123--");
    walker.camp = kFriendCamp; // fog stops only the player's own
    ai.GenerateMoveList(&walker, true);
    EXPECT_EQ(costs(), "012345");
}

TEST_F(MoveRange, SomeCannotWalk) {
    constexpr int kRooted = 2;
    HistoryActor& walker = own(5, 5);
    give(walker, kRooted);
    activate(walker);
    EXPECT_EQ(BattleActor::moveList->size(), 1);
    ai.GenerateDispatchMoveList(&walker);
    EXPECT_EQ(BattleActor::moveList->size(), 25);
    walker.aiType = 2;
    ai.GenerateDispatchMoveList(&walker);
    EXPECT_EQ(BattleActor::moveList->size(), 1);
}

TEST_F(MoveRange, OneSearchFromTheGoalKnowsEveryWay) {
    for (auto& row : history->terrainGrid)
        for (unsigned char& terrain : row) terrain = static_cast<unsigned char>(rand() % 16);
    HistoryActor& walker = own(0, 0);
    for (int goal = 0; goal < 12; ++goal) {
        if (walker.MapisMoveable(goal, 7) == 0) continue; // he may come near it all the same
        WaysToGoal ways(walker, {goal, 7});
        for (int x = 0; x < 12; ++x)
            for (int y = 0; y < 12; ++y)
                ASSERT_EQ(ways.costFrom({x, y}), walker.GenerateNearMove(x, y, goal, 7))
                    << x << ' ' << y << ' ' << goal;
    }
}

TEST_F(MoveRange, AWayLeadsToAnOpponentOnClosedGround) {
    drawMap({"....", "...#", "...."});
    WaysToGoal ways(own(0, 0), {3, 1});
    EXPECT_LT(ways.costFrom({2, 1}), ways.costFrom({1, 1}));
    EXPECT_LT(ways.costFrom({1, 1}), ways.costFrom({0, 1}));
}

} // namespace
