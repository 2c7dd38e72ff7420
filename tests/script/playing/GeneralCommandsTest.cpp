// The commands of scene files that test, change, copy and revive generals, and take items.

#include "model/BattleField.h"
#include "tests/script/ScriptTest.h"

namespace {

// Hero 1 is the player's, 2 an ally, 3 and 4 are enemies.
class GeneralCommands : public ScriptTest {
protected:
    HistoryActor& lord = own(1, 1);
    HistoryActor& friendly = ally(2, 1);
    HistoryActor& near = enemy(3, 1);
    HistoryActor& far = enemy(9, 9);
};

TEST_F(GeneralCommands, AStateIsTestedOfOneOrOfAnyInAGroup) {
    far.curHp = 40;
    near.curHp = 0;
    lord.curDefence = 77;
    lord.trainingBooks[kIntelligence] = 5;
    setScriptVariable(3, 1024);
    const std::pair<const char*, bool> cases[] = {
        {"4 hp 41 is=below", true},
        {"4 hp 40 is=below", false},
        {"3 hp 41 is=below", false},
        {"enemies hp 41 is=below", true},
        {"ours hp 41 is=below", false},
        {"anyone hp 40 is=equal", true},
        {"1 1 77 is=equal", true},
        {"1 12 101", true},
        {"1 11 101", false},
        {"1 16 9999", true},
        {"$3 hp 9999", true},
        {"1 hp 40000", false},
    };
    for (const auto& [test, expected] : cases) EXPECT_EQ(holds(std::string("if_state ") + test), expected) << test;
}

TEST_F(GeneralCommands, ScriptsWoundButNeverKill) {
    EXPECT_EQ(run("hurt 3 hp=5000 mp=5000"), 1);
    EXPECT_EQ(std::pair(near.curHp, near.curMp), std::pair(1, 0));
    friendly.hidden = 1;
    run("hurt_area 0 0 30000 5 ours hp=100\nhurt_own 0 hp=1\nhurt_own 600 hp=1\nhurt 2 hp=1");
    EXPECT_EQ(std::tuple(lord.curHp, friendly.curHp, near.curHp), std::tuple(899, 1000, 1));
    setScriptVariable(4044, 1);
    run("hurt_area 0 0 5 5 all hp=300");
    EXPECT_EQ(std::pair(lord.curHp, near.curHp), std::pair(1000, 301));
}

TEST_F(GeneralCommands, OrdersTellAssistUnitsFromOtherEnemies) {
    far.assistFlag = 1;
    const auto orders = [&] { return std::tuple<int, int, int>(lord.aiType, near.aiType, far.aiType); };
    run("order_area 0 0 11 11 enemies ai=2");
    EXPECT_EQ(orders(), std::tuple(1, 2, 1));
    run("order_area 0 0 11 11 assists ai=3\norder_area 0 0 2 2 all ai=4");
    EXPECT_EQ(orders(), std::tuple(4, 2, 3));
    setScriptVariable(7, 1);
    run("order 3 ai=5 target=$7 target_x=6");
    EXPECT_EQ(std::tuple(near.aiType, near.aiTargetActor, near.aiTargetX), std::tuple(5, 1, 6));
}

TEST_F(GeneralCommands, AGeneralTurnsAfterHisDelayButNotToHimself) {
    EXPECT_EQ(run("face 1 toward=3 facing=up delay=1 hold=2"), 16);
    EXPECT_EQ(lord.facing, kFacingRight);
    run("face 1 toward=1 facing=up");
    EXPECT_EQ(lord.facing, kFacingRight);
    run("face 1 facing=left");
    EXPECT_EQ(lord.facing, kFacingLeft);
}

TEST_F(GeneralCommands, OnlyTheGoneAreRevivedAndNeverOntoAnother) {
    near.curHp = 5;
    run("revive 3 7 7");
    EXPECT_EQ(generalOnCell(3, 1), &near);

    near.hidden = near.stateBlock = 1;
    near.set_action_finished(1);
    run("revive 3 9 9 facing=left");
    EXPECT_EQ(near.getDistance(&far), 1);
    EXPECT_EQ(std::tuple(near.hidden, near.stateBlock, near.facing, near.curHp),
              std::tuple(0, 0, kFacingLeft, near.maxHp));
    EXPECT_TRUE(near.action_finished());

    lord.hidden = 1;
    run("move_own_beside 0 4 45 1 revive=yes");
    EXPECT_EQ(generalOnCell(4, 10), &lord);

    friendly.hidden = 1;
    friendly.cellX = friendly.cellY = 9;
    EXPECT_EQ(run("reveal 2"), 5);
    EXPECT_EQ(friendly.hidden, 0);
    EXPECT_EQ(friendly.getDistance(&far), 1);
}

TEST_F(GeneralCommands, AbilitiesAreSetAndCopied) {
    lord.curHp = 900;
    run("set_ability 1 7 add 500\nset_ability 1 6 subtract 500\nset_ability 1 1 set 7\nset_ability 1 12 add 3\n"
        "set_ability 1 0 3 9\nlevel_up\ncall_magic\nconfirm_retreat");
    EXPECT_EQ(std::tuple(lord.curHp, lord.curMp, lord.curDefence, lord.baseIntelligence, lord.curPower),
              std::tuple(1000, 0, 7, 103, 100));

    lord.equipSlots[1]->setGoods(31);
    run("copy_ability 1 3 20\ncopy_ability 1 3 49\ncopy_ability 1 4 35\ncopy_ability 1 4 16");
    EXPECT_EQ(std::tuple(near.curDefence, near.baseIntelligence, near.equipSlots[1]->getGoodsId()),
              std::tuple(7, 100, 31));
    EXPECT_EQ(std::pair(far.curDefence, far.baseIntelligence), std::pair(100, 103));

    lord.level = 33;
    run("copy_abilities 1 2");
    EXPECT_EQ(std::tuple(friendly.curDefence, friendly.baseIntelligence, friendly.level, friendly.scriptChanged),
              std::tuple(7, 103, 33, 1));
}

TEST_F(GeneralCommands, ANewJobDoesNotHeal) {
    lord.curHp = 10;
    run("change_job 1 7\nchange_job 1 9999");
    EXPECT_EQ(std::tuple(lord.getJobId(), lord.initialJob, lord.curHp), std::tuple(7, 5, 10));
}

TEST_F(GeneralCommands, ItemsAreTakenFromTheBagBeforeTheTeam) {
    history->bagGoods.removeAllElements();
    history->bagGoods.addElement(new HistoryGoods(31));
    history->teamSlots = {{0, lord.actorId}};
    lord.equipSlots[1]->setGoods(31);
    run("take_item 31");
    EXPECT_EQ(history->bagGoods.size(), 0);
    EXPECT_TRUE(lord.equipSlots[1]->isGoods());

    history->consumableCounts[801] = 2;
    setScriptVariable(5000, 3);
    run("take_item 31\ntake_item 801");
    EXPECT_FALSE(lord.equipSlots[1]->isGoods());
    EXPECT_EQ(history->consumableCounts[801], 0);
}

} // namespace
