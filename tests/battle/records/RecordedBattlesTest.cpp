/*
 * Checks how the steps of a battle are written, ordered and turned back into actions. A
 * BattleRepelData goes to JSON and back, a BattleRepelTool hands out loaded steps one after the
 * other, and the AI rebuilds an action from a step with the generals on the field. Each test also
 * feeds in data that does not fit.
 */
#include "battle/records/BattleRepelRecord.h"
#include "battle/records/BattleRepelTool.h"
#include "core/JsonText.h"
#include "data/GameIds.h"
#include "tests/battle/Battlefield.h"

namespace {

using RecordedBattles = Battlefield;

std::vector<int> generalsOf(BattleRepelTool& tool) {
    std::vector<int> heroIds;
    // Reading leaves the tool behind its last step, so a second call finds nothing unless more is
    // loaded.
    for (; tool.getNextRepel(); tool.RepelAddIndex()) heroIds.push_back(tool.getNextRepel()->curActorId);
    return heroIds;
}

TEST_F(RecordedBattles, EachKindOfStepIsWrittenWithItsOwnMembers) {
    BattleRepelData step;
    step.index = 2, step.curActorId = 7, step.move_x = 3, step.move_y = 4;
    step.state = BattleRepelData::kActionBegin;
    EXPECT_EQ(jsonToText(step.writeJson()), R"({"curActorId":7,"index":2,"state":6})");
    step.state = BattleRepelData::kPlacement;
    EXPECT_EQ(jsonToText(step.writeJson()), R"({"curActorId":7,"index":2,"move_x":3,"move_y":4,"state":5})");

    step.state = BattleRepelData::kAction;
    step.iIsPozheng = true;
    step.reboundBuffId = {{12, 2}};
    step.gain[0].eliminatePlusBuff = {{31, 1}};
    step.gain[0].oppo_DefShield = 9;
    BattleRepelData read;
    read.loadJson(step.writeJson());
    EXPECT_EQ(read.writeJson(), step.writeJson());
    EXPECT_TRUE(read.iIsPozheng);
    EXPECT_EQ(read.gain.at(0).eliminatePlusBuff, step.gain[0].eliminatePlusBuff);

    // A text where a number belongs leaves move_x at the 3 read before, while move_y takes the 8.
    // The wrong entries in gain and reboundBuffId do not stop the load.
    read.loadJson(parseJson(R"({"move_x":"8","move_y":8,"gain":[7],"reboundBuffId":[1]})"));
    EXPECT_EQ(read.move_x, 3);
    EXPECT_EQ(read.move_y, 8);
}

TEST_F(RecordedBattles, StepsComeByTheirIndexAndBatchesAsTheyArrive) {
    own(1, 1), enemy(2, 2);
    BattleRepelTool replay;
    // Sorted by index, the generals act in the order 1, 2, 1.
    replay.loadJson(
        parseJson(R"([{"index":3,"curActorId":1},{"index":1,"state":4,"curActorId":1},{"index":2,"curActorId":2}])"));
    EXPECT_EQ(replay.getFirstRandom(), kEnemyCamp);
    EXPECT_EQ(generalsOf(replay), (std::vector{1, 2, 1}));

    history->battleType = kRoomBattle;
    BattleRepelTool room;
    // Online steps keep the order of arrival: index 9 still comes first, and a step without an
    // index follows it.
    room.loadOnlineJson(parseJson(R"([{"index":9,"curActorId":5},{"curActorId":6}])"));
    room.loadOnlineJson(parseJson(R"([{"curActorId":7}])"));
    EXPECT_EQ(generalsOf(room), (std::vector{5, 6, 7}));
    // After the reset the steps of 5, 6 and 7 do not come back, and the next batch is read from
    // its start.
    room.resetRepelIndex();
    room.loadOnlineJson(parseJson(R"([{"curActorId":8}])"));
    EXPECT_EQ(generalsOf(room), (std::vector{8}));

    BattleRepelTool damaged;
    // One bad element spoils the batch, so even the valid step before it is not handed out.
    damaged.loadOnlineJson(parseJson(R"([{"curActorId":8},3])"));
    EXPECT_TRUE(damaged.isDamaged());
    EXPECT_EQ(damaged.getNextRepel(), nullptr);
}

TEST_F(RecordedBattles, ARebuiltActionTakesNoMoreThanIsThereAndPassesStrangersOver) {
    HistoryActor &striker = own(1, 1), &struck = enemy(2, 1);
    BattleRepelData step;
    step.loadJson(parseJson(R"({"state":2,"curActorId":1,"skillId":3,"move_x":1,"gain_mp":-8,"cur_DefShield":40,"gain":[
        {"index":1,"hitActorId":77},
        {"index":2,"hitActorId":2,"share_actor":1,"gain_hp":-5000,"gain_mp":-3,"oppo_BShield":2,"addBuff":{"4":1}}]})"));
    ai.GenerateMostGainRepel(&step);
    EXPECT_EQ(ai.mostGain->skill, skillOf(3));
    EXPECT_EQ(ai.mostGain->gain_mp, -8);
    // Nobody on the field has id 77, so that entry is dropped and one is left.
    ASSERT_EQ(ai.mostGain->singleGains.count(), 1);
    const ActionSingleGain& entry = *ai.mostGain->firstEntry();
    EXPECT_EQ(entry.shareActor, &striker);
    // The loss of 5000 is cut to kPlainHp, while the loss of 3 mp fits and stays.
    EXPECT_EQ(entry.gain_hp, -kPlainHp);
    EXPECT_EQ(entry.gain_mp, -3);
    EXPECT_EQ(entry.addBuff, (History::Ids{{4, 1}}));
    // Shields are set on the generals while the action is being rebuilt, before it is carried out.
    EXPECT_EQ(striker.getDefShield(), 40);
    EXPECT_EQ(struck.getBloodShield(), 2);
}

} // namespace
