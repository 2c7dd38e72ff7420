/*
 * Records battles and reads them back, checking that what returns equals what was recorded.
 * BattleRepelRecord gathers steps as JSON and joins the changes between a round's start and end
 * into one step. BattleReplay keeps a binary file named by its script index, which has to be set
 * before the replay can start.
 */
#include "battle/records/BattleReplay.h"
#include "core/ChessFile.h"
#include "tests/battle/flow/FlowTest.h"

namespace {

using RecordFiles = FlowTest;

std::string contentOf(const std::string& name) {
    // The string is built with the length, so a zero byte inside a binary file does not cut it
    // short.
    unsigned long length = 0;
    char* bytes = ChessReadFile(name.c_str(), 1, 0, &length);
    std::string content(bytes ? bytes : "", length);
    ChessFree(bytes);
    return content;
}

TEST_F(RecordFiles, ARoundsStartIsOneStepAndNoneWhenNothingHappens) {
    openPlain();
    BattleRepelRecord recorder;
    // This pair encloses no change and leaves no step, so the next pair becomes steps[0].
    recorder.startRoundRecordStart();
    recorder.startRoundRecordEnd();
    recorder.startRoundRecordStart();
    recorder.saveStartRoundRecord(1, 12, 0);
    recorder.saveStartRoundRecord(2, {{4, 1}}, {});
    recorder.startRoundRecordEnd();
    recorder.saveBattleRecord(BattleRepelData::kActionBegin, 1, nullptr, 3, 4);
    recorder.saveData();

    const Json::Value steps = parseJson(contentOf("record.json"))["result"];
    ASSERT_EQ(steps.size(), 2u);
    EXPECT_EQ(steps[0]["gain"][0]["gain_hp"], 12);
    EXPECT_EQ(steps[0]["gain"][1]["addBuff"], parseJson(R"([{"first":4,"second":1}])"));
    EXPECT_TRUE(steps[0]["gain"][1].isMember("oppo_DShield"));
    EXPECT_EQ(steps[1]["index"], 2);
    EXPECT_EQ(steps[1]["move_y"], 4);
    EXPECT_EQ(recorder.getStringData(true), "{\"zdhf\":[]}\n");
}

TEST_F(RecordFiles, AStateWearsOffInTheReplayToo) {
    constexpr int kConfusion = 4, kLastingHarm = 129, kHelp = 101;
    openPlain();
    HistoryActor& general = own(1, 3, 3);
    const auto states = [&] { return general.getAllEffectiveBuff(false, true).size(); };
    general.updateActorBuff({{kConfusion, 1}, {kLastingHarm, 1}, {kHelp, 1}}, nullptr, nullptr, false);
    ASSERT_EQ(states(), 3u);

    // The shared recorder is used because the general's own code records the wearing off and is
    // handed no recorder.
    BattleRepelRecord& recorder = *BattleRepelRecord::getInstance();
    recorder.startRoundRecordStart();
    // The bound of 100 ends the loop if a state does not wear off. However many rounds pass, they
    // lie within one start and end and so give one step.
    for (int round = 0; round < 100 && states() > 0; ++round) general.RoundStartUpdataBuff();
    recorder.startRoundRecordEnd();
    const Json::Value steps = recorder.takeSteps();
    ASSERT_EQ(steps.size(), 1u);

    // The general gets the same states again, so it is left to the step to take them away.
    general.updateActorBuff({{kConfusion, 1}, {kLastingHarm, 1}, {kHelp, 1}}, nullptr, nullptr, false);
    BattleRepelData step;
    step.loadJson(steps[0]);
    controler().scripts.GenerateScriptListFromRepel(&step);
    EXPECT_EQ(states(), 0u);
}

TEST_F(RecordFiles, AReplayFileComesBackWholeOrNotAtAll) {
    openPlain();
    history->curActor = &own(1, 1, 1);
    ActionGain action;
    action.singleGains.addFor(&hero(1)).gain_hp = -7;
    BattleReplay recorder;
    recorder.setScriptIndex(3);
    recorder.startSaveReplay();
    recorder.saveBattleActor({{0, 0}, {1, 5}});
    recorder.saveBattleAI(&ai());
    recorder.saveActionGain(&action);
    recorder.getRepRound(2)->setCurAir(4);
    recorder.stopSaveReplay();

    BattleReplay player;
    EXPECT_FALSE(player.startReplay());
    player.setScriptIndex(3);
    ASSERT_TRUE(player.startReplay());
    EXPECT_EQ(player.getBattleActor().size(), 2u);
    EXPECT_EQ(player.getBattleAI(true)->actor, &hero(1));
    // With false the entry is looked at and left there, with true it is taken, so the second true
    // finds none.
    EXPECT_EQ(player.getActionGain(false)->firstEntry()->gain_hp, -7);
    EXPECT_NE(player.getActionGain(true), nullptr);
    EXPECT_EQ(player.getActionGain(true), nullptr);
    EXPECT_EQ(player.getRepRound(2)->getCurAir(), 4);

    const std::string file = contentOf("replays/replay3.bin");
    // A cut file must be refused, from empty upwards in steps of 7 bytes, and the entry loaded
    // earlier must outlast these failed starts.
    for (size_t length = 0; length < file.size(); length += 7) {
        ChessWriteFile("replays/replay3.bin", file.data(), static_cast<int>(length));
        EXPECT_FALSE(player.startReplay()) << length;
    }
    EXPECT_EQ(player.getActionGain(false)->firstEntry()->gain_hp, -7);
}

} // namespace
