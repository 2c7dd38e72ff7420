/*
 * Sets one condition at a time for a made-up war and checks what WinConditionTool reports after
 * falls, retreats, round ends or a victory. demand writes the condition into the war tables and
 * has the tool read it, fell passes the tool an action, and result asks for the outcome, 1 for met
 * and 0 for not. Tool, history and tables outlive a test, so the destructor undoes what was set.
 */
#include "battle/records/WinConditionTool.h"

#include "script/ScriptVariables.h"
#include "tests/battle/Battlefield.h"

namespace {

// Heroes 1 and 2 are own, 3 an ally, 4 to 6 enemies.
class WinConditions : public Battlefield {
protected:
    static constexpr int kWar = 987654;

    WinConditions() { history->SetCurRound(1, 0); }
    ~WinConditions() override {
        // The entry stays in the table, so its war id is cleared to keep it from matching kWar
        // later. condition is null until the first demand, which a test must therefore have
        // called.
        condition->warid = 0;
        history->warConditionList.clear();
        tool.InitBattleCondition();
    }

    void demand(int code, std::vector<int> parameters) {
        // The first call appends an entry and later ones overwrite it, so kWar has one condition
        // at a time.
        if (!condition) condition = vxData->m_pWarConditions.slot(vxData->m_nWarConditionNum++) = new NetWarCondition;
        *condition = {kWar, code, std::move(parameters), 0, ""};
        // The round goes back to 1 and the tool reads the condition anew before it is initialized,
        // so nothing counted for an earlier demand carries over.
        history->SetCurRound(1, 0);
        tool.GetWinCondition(kWar);
        tool.InitBattleCondition();
        tool.StartBattleSetCondition();
    }
    void fell(int striker, const std::vector<int>& fallen, int round = 1) {
        history->SetCurRound(round, 0);
        ActionGain action;
        for (const int heroId : fallen) action.singleGains.addFor(hero(heroId)).gain_hp = -kPlainHp;
        tool.BattleSetCondition(&action, hero(striker));
    }
    // -1 when it has no entry.
    int result(bool atEnd = false) const {
        const std::map<int, int> results = tool.ReachConditionResult(atEnd);
        return results.empty() ? -1 : results.begin()->second;
    }
    HistoryActor* hero(int heroId) const { return generals[heroId - 1]; }

    WinConditionTool& tool = *WinConditionTool::getInstance();
    NetWarCondition* condition = nullptr;
    std::vector<HistoryActor*> generals{&own(1, 1), &own(2, 1), &ally(3, 1), &enemy(1, 5), &enemy(2, 5), &enemy(3, 5)};
};

TEST_F(WinConditions, FallsAndTheArmyDecide) {
    struct Action {
        int striker;
        std::vector<int> fallen;
        int round;
    };
    struct Case {
        int code;
        std::vector<int> parameters;
        std::vector<Action> actions;
        int during, atEnd;
    };
    // The conditions give a job as its id plus one.
    const int job = hero(1)->getJobId() + 1;
    // Code 100 with 2 wants two falls from one action: 4 and 5 together give 1, one fall in each
    // of two rounds gives 0. Code 107 with 1, 2, 2 is met by falls in rounds 1 and 2, but not if
    // round 2 passes without one; a middle 0 allows that gap. Code 112 with 2 accepts rounds 1 and
    // 2, not 1 and 3. Code 777 is unknown and gets no entry.
    const Case cases[] = {
        {100, {2}, {{1, {4, 5}, 1}}, 1, 1},
        {100, {2, 5}, {{1, {4, 5}, 1}}, 0, 0},
        {100, {2}, {{1, {4}, 1}, {1, {4}, 2}}, 0, 0},
        {102, {0}, {{4, {3}, 1}}, 0, 1},
        {102, {0}, {{4, {2}, 1}}, 0, 0},
        {102, {0}, {{1, {2}, 1}}, 0, 1}, // by his own side's blow
        {108, {0}, {{4, {3}, 1}}, 0, 0},
        {103, {job}, {}, 1, 1},
        {103, {job, job + 1}, {}, 0, 0},
        {104, {job}, {}, 0, 0},
        {113, {3}, {}, 1, 1},
        {113, {2}, {}, 0, 0},
        {109, {2}, {}, 1, 1},
        {109, {1}, {}, 0, 0},
        {107, {1, 2, 2}, {{1, {4}, 1}, {1, {5}, 2}}, 1, 1},
        {107, {1, 2, 2}, {{1, {4}, 1}, {1, {}, 2}, {1, {5}, 3}, {2, {6}, 3}}, 0, 0},
        {107, {1, 0, 2}, {{1, {4}, 1}, {1, {}, 2}, {1, {5}, 3}}, 1, 1},
        {111, {1, 2}, {{1, {4}, 2}, {2, {5}, 2}}, 1, 1},
        {111, {0, 1}, {{1, {4}, 1}}, 0, 0},
        {110, {-4, 2}, {{1, {4}, 1}}, 0, 0},
        {110, {-4, 2}, {{2, {4}, 1}}, 1, 1},
        {112, {2, 4, 5}, {{1, {4}, 1}, {1, {5}, 2}}, 1, 1},
        {112, {2, 4, 5}, {{1, {4}, 1}, {1, {5}, 3}}, 0, 0},
        {114, {}, {{1, {4}, 1}}, -1, -1},
        {200, {}, {}, 0, 1},
        {777, {}, {}, -1, -1},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(&c - cases);
        demand(c.code, c.parameters);
        for (const Action& action : c.actions) fell(action.striker, action.fallen, action.round);
        EXPECT_EQ(result(false), c.during);
        EXPECT_EQ(result(true), c.atEnd);
    }
}

TEST_F(WinConditions, WhoTakesTheBlowOrIsACaptiveCountsAsAnEnemy) {
    demand(110, {-5});
    ActionGain action;
    ActionSingleGain& entry = action.singleGains.addFor(hero(4));
    entry.shareActor = hero(5);
    entry.gain_hp = -kPlainHp;
    // With one hp more than the loss, hero 5 survives the blow he takes for hero 4. With exactly
    // kPlainHp he falls and counts.
    hero(5)->curHp = kPlainHp + 1;
    tool.BattleSetCondition(&action, hero(1));
    EXPECT_EQ(result(), 0);
    hero(5)->curHp = kPlainHp;
    tool.BattleSetCondition(&action, hero(1));
    EXPECT_EQ(result(), 1);

    demand(101, {2});
    // A controlled hero of the own side counts as an enemy, so his fall is the first of the two
    // wanted. The ally's retreat adds nothing, and that of hero 6 is the second.
    hero(2)->controlRounds = 1;
    fell(4, {2});
    tool.ActorRetreatCondition(hero(3)->actorId);
    EXPECT_EQ(result(), 0);
    tool.ActorRetreatCondition(hero(6)->actorId);
    EXPECT_EQ(result(), 1);
}

TEST_F(WinConditions, CellsRoundsAndVariables) {
    // Both codes stay at 0 until BattleEndSetCondition, and then the leading 2 is met in round 2
    // but not in round 3. For 105, heroes 1 and 2 stand on the cells named next.
    for (const auto& [code, parameters] : {std::pair(105, std::vector{2, 1, 1, 2, 1, 7}), {106, {2}}})
        for (const int round : {2, 3}) {
            demand(code, parameters);
            history->SetCurRound(round, 0);
            EXPECT_EQ(result(), 0);
            tool.BattleEndSetCondition();
            EXPECT_EQ(result(), round == 2) << code;
        }
    demand(105, {2, 3, 1}); // the ally's cell
    tool.BattleRoundEndSetCon();
    EXPECT_EQ(result(), 0);

    setScriptVariable(7, 5);
    demand(300, {7, 2, 4});
    EXPECT_EQ(result(), 1);
    demand(301, {7, 0, 5});
    // Variable 7 holds the 5 named here, yet 301 stays at 0 even at the end until battleWon is
    // set.
    EXPECT_EQ(result(true), 0);
    tool.battleWon = true;
    EXPECT_EQ(result(), 1);
}

TEST_F(WinConditions, ADefeatGivesItemsBackOnceAndTakesNothingForBoxes) {
    demand(200, {});
    history->consumableCounts = {{1, 4}, {87, 3}};
    tool.AddBattleConsumes(87, 2);
    // The opened box costs nothing of item 1, which stays at 4. The two used of item 87 come back
    // once, 3 + 2 = 5, although the defeat is settled twice.
    tool.openedBoxes[1] = 1;
    tool.BattleFailedSetDate();
    tool.BattleFailedSetDate();
    EXPECT_EQ(history->consumableCounts, (std::map<int, int>{{1, 4}, {87, 5}}));
}

} // namespace
