/*
 * Checks what a general learns from the battlefield: who stands near, whom he can strike, where he
 * turns, what a way costs and where charges, pushes and drags end. field() places a hero on side 0
 * for the player, 1 for friends or 2 for enemies, and drawMap() lays out the walls. Where lists of
 * generals come back, heroIds() turns them into the numbers given to field(), which are actorId +
 * 1.
 */
#include "battle/view/BattleActor.h"
#include "tests/model/ModelTest.h"

namespace {

constexpr int kAround = 7; // the nine cells, as an effect's parameter

std::vector<int> heroIds(const std::vector<HistoryActor*>& generals) {
    std::vector<int> ids;
    for (const HistoryActor* general : generals) ids.push_back(general->actorId + 1);
    return ids;
}

std::vector<int> heroIds(const std::map<int, HistoryActor*>& generals) {
    std::vector<int> ids;
    for (const auto& [place, general] : generals) {
        // The keys are mere places in the list, counted from 0 without a gap.
        EXPECT_EQ(place, static_cast<int>(ids.size()));
        ids.push_back(general->actorId + 1);
    }
    return ids;
}

using Searches = ModelTest;

TEST_F(Searches, AnswerInTheOrderOfTheLists) {
    using Heroes = std::vector<int>;
    // The order of placing counts within a side: 8 is put down before 6 and is answered first.
    // Between the sides it does not, as his own general 2 comes before the friend 4, who was
    // placed earlier.
    HistoryActor& enemy = field(8, 2, 6, 6);
    HistoryActor& archer = field(6, 2, 5, 6);
    HistoryActor& friendly = field(4, 1, 4, 5);
    HistoryActor& general = field(3, 0, 5, 5);
    HistoryActor& own = field(2, 0, 5, 4);
    HistoryActor& left = field(7, 0, 4, 4);
    left.hidden = 1;
    field(9, 2, 9, 9);

    // These searches take the area as one less than an effect's parameter. The flag chooses his
    // own side or the opponents, and without arguments both come. He himself, the hidden 7 and the
    // distant 9 are left out.
    EXPECT_EQ(heroIds(general.getNearActor(kAround - 1, true)), (Heroes{2, 4}));
    EXPECT_EQ(heroIds(general.getAroundActor(kAround - 1, false)), (Heroes{8, 6}));
    EXPECT_EQ(heroIds(general.getAroundActor()), (Heroes{2, 4, 8, 6}));
    EXPECT_EQ(general.RangeOfNumbers(), 4);
    own.seidMap[4] = {{0, 1}};
    // General 2 now bears effect 4 and drops out, which leaves the friend.
    EXPECT_EQ(heroIds(general.isMapRectSizeWithMapTypeUnState(kAround)), Heroes{4});

    own.SetCurHp(50, 0);
    friendly.SetCurHp(50, 0);
    EXPECT_EQ(general.getActorByType(2014), &own);
    EXPECT_EQ(general.getActorByType(2015), nullptr);

    // Opponents in reach: the weakest, the first of equals; all but the one named.
    archer.SetCurHp(30, 0);
    enemy.SetCurHp(30, 0);
    enemy.cellX = 4;
    general.seidMap[209] = {{0, 2}}; // he strikes all neighbours
    EXPECT_EQ(general.RangeOfHPMinEnemy(-1), &enemy);
    EXPECT_EQ(general.RangeOfHPMinEnemy(enemy.actorId), &archer);
    archer.SetCurHp(0, 0);
    EXPECT_EQ(general.RangeOfHPMinEnemy(enemy.actorId), nullptr);

    EXPECT_TRUE(general.HasEnemyAside(5, 5, false));
    EXPECT_FALSE(general.HasEnemyAside(5, 5, true));
    EXPECT_FALSE(general.SeparateState(kAround));
    EXPECT_TRUE(own.SeparateState(1));

    // Whole groups of those whose first figure reaches him.
    own.seidMap[1045] = {{0, 1}, {1, 11}, {2, 99}, {3, 12}};
    // A width of two makes the groups {1, 11} and {99, 12}. He stands next to their bearer, so 1
    // reaches him and 99 does not. The width belongs to the shared table and is set back below.
    vxData->m_mSeidType[4]->groupWidth = 2;
    own.seidMap[4] = {{0, 1}, {1, 11}, {2, 99}, {3, 12}};
    EXPECT_EQ(general.isAroundActorByType(4, true), (std::map<int, int>{{0, 1}, {1, 11}}));
    vxData->m_mSeidType[4]->groupWidth = 1;
}

TEST_F(Searches, GeneralsFaceEachOther) {
    enum { up, right, down, left };
    HistoryActor& general = field(3, 0, 5, 5);
    HistoryActor& enemy = field(5, 2, 6, 5);
    general.facing = left;
    // The column decides first: (6, 9) lies four rows down but one column to the right, so he
    // turns right. Up and down need the same column, and his own cell leaves him facing left as
    // before.
    const struct { int x, y, facing; } cases[] = {{6, 9, right}, {4, 0, left}, {5, 1, up}, {5, 9, down}, {5, 5, left}};
    for (const auto& c : cases) EXPECT_EQ(general.getActionDirect(c.x, c.y), c.facing) << c.x << ", " << c.y;
    // He stands to the left of the enemy, who shows him his back when looking right.
    enemy.facing = right;
    EXPECT_TRUE(general.isBackAttack(&enemy));
    enemy.facing = left;
    EXPECT_FALSE(general.isBackAttack(&enemy));
}

TEST_F(Searches, WaysAreTheCheapest) {
    // The walls leave one way out, to the left: up that side, along the top and down the right
    // edge makes 10 steps to (4, 2). A wall and a cell off the map both answer 65535.
    drawMap({".....", ".###.", "...#.", ".###.", "....."});
    HistoryActor& general = field(3, 0, 2, 2);
    EXPECT_EQ(general.GenerateNearMove(2, 2, 2, 2), 0);
    EXPECT_EQ(general.GenerateNearMove(2, 2, 4, 2), 10);
    EXPECT_EQ(general.GenerateNearMove(2, 2, 3, 2), 65535);
    EXPECT_EQ(general.GenerateNearMove(2, 2, 9, 9), 65535);
    EXPECT_EQ(general.MapisMoveable(1, 1), 0);
    EXPECT_EQ(general.getMoveSpeedUsed(1, 1, 0), 255);

    EXPECT_EQ(general.GenerateDefaultMove(2, 2, 0, 1, 0), 3);
    ASSERT_EQ(BattleActor::moveList->size(), 1);
    const MovePath* path = BattleActor::moveList->elementAt(0);
    ASSERT_EQ(path->path.size(), 3);
    // The path leaves out the starting cell: (1, 2), (0, 2), (0, 1).
    EXPECT_EQ(path->path.elementAt(0)->x, 1);
    EXPECT_EQ(path->path.elementAt(2)->y, 1);
    BattleActor::clearMoveList();
}

// S he, E an enemy, O a friend of his, # a wall; he charges to the right.
TEST_F(Searches, ChargesPushOneEnemyAhead) {
    // The length is a limit, cut short by a wall or the edge. One enemy is pushed along while the
    // cell behind him is free: in S.E.E he goes two steps, with the first enemy then against the
    // second. Friends can be passed but not stood upon, so S.O.# gives 3 and SO#.. gives 0, and an
    // enemy cannot be pushed onto one, as S.EO. shows.
    const struct {
        const char* row;
        int length, steps;
    } cases[] = {
        {"S....", 3, 3}, {"S.#..", 4, 1}, {"S..", 5, 2},   {"SE...", 3, 3}, {"S.E#.", 4, 1}, {"SEE..", 4, 0},
        {"S.O..", 4, 4}, {"S.O.#", 4, 3}, {"S.EO.", 4, 1}, {"S.E.E", 4, 2}, {"SO#..", 4, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.row);
        clearField();
        const std::string row = c.row;
        drawMap({row});
        HistoryActor& general = field(3, 0, 0, 0);
        // Heroes are numbered from 4, since he is 3 himself.
        for (int x = 1, hero = 4; x < static_cast<int>(row.size()); ++x) {
            if (row[static_cast<size_t>(x)] == 'E') field(hero++, 2, x, 0);
            if (row[static_cast<size_t>(x)] == 'O') field(hero++, 1, x, 0);
        }
        EXPECT_EQ(general.getHitbackStep(0, 0, c.length, 0), c.steps);
    }
}

TEST_F(Searches, OthersMoveHim) {
    drawMap({".....", ".....", "..#..", "....."});
    HistoryActor& striker = field(3, 0, 1, 1);
    HistoryActor& target = field(5, 2, 2, 1);
    int x = -1, y = -1;
    // A push moves him one cell away from the striker, from (2, 1) to (3, 1); the reverse draws
    // him one cell nearer and fails while the two stand side by side.
    EXPECT_TRUE(target.needAssault(&striker, x, y));
    EXPECT_EQ(std::pair(x, y), std::pair(3, 1));
    EXPECT_FALSE(target.needAssault(2, 0, &striker)); // into the wall
    EXPECT_FALSE(target.needAssaultRev(&striker, x, y));
    target.cellX = 4;
    EXPECT_TRUE(target.needAssaultRev(&striker, x, y));
    EXPECT_EQ(std::pair(x, y), std::pair(3, 1));
    EXPECT_FALSE(target.needAssault(&striker, x, y)); // off the map
    EXPECT_TRUE(target.CanDrag(1, 1, &striker, false));
    HistoryActor& between = field(4, 0, 3, 1);
    // Someone standing in between bars the drag, unless he is the one who drags. The next cell
    // asked for, (1, 2), is not in the target's row and is refused as well.
    EXPECT_FALSE(target.CanDrag(1, 1, &striker, false));
    EXPECT_TRUE(target.CanDrag(1, 1, &between, false));
    EXPECT_FALSE(target.CanDrag(1, 2, &striker, false));
    // The way is cleared first, so that the refusal can come from effect 612 alone.
    between.cellX = 0;
    target.seidMap[612] = {{0, 1}};
    EXPECT_FALSE(target.needAssaultRev(&striker, x, y));
}

} // namespace
