#include "core/DMemoryReader.h"
#include "core/DMemoryWriter.h"
#include "tests/battle/Battlefield.h"

namespace {

using ActionRecords = Battlefield;

ActionGain readBack(const DMemoryWriter& out, int length) {
    DMemoryReader in(out.data, length, false);
    ActionGain action;
    action.readGain(&in);
    return action;
}

TEST_F(ActionRecords, AnActionComesBackFromItsRecord) {
    ActionGain action;
    action.move = {3, 4};
    action.skipIntro = 1;
    action.skill = skillOf(2);
    ActionSingleGain& entry = action.singleGains.addFor(&enemy(1, 1));
    entry.gain_hp = -70;
    entry.gain_BShield = -5;
    entry.noEffect = 1;
    entry.specialSkillId = 9;
    entry.dashCells = {{0, {1, 2}}, {1, {3, 4}}, {2, {5, 6}}};
    entry.seidValues = {{983, 2}};
    entry.addBuff = {{1, 1}};
    DMemoryWriter out;
    action.saveGain(&out);
    constexpr int kActionBytes = 80, kEntryBytes = 112;
    EXPECT_EQ(out.length, kActionBytes + kEntryBytes + 3 * 8 + 8);

    const ActionGain read = readBack(out, out.length);
    EXPECT_EQ(read.move.y, 4);
    EXPECT_EQ(read.skipIntro, 1);
    EXPECT_EQ(read.skill, action.skill);
    EXPECT_EQ(read.good, nullptr);
    ASSERT_EQ(read.singleGains.count(), 1);
    const ActionSingleGain& same = *read.firstEntry();
    EXPECT_EQ(same.hitActor, entry.hitActor);
    EXPECT_EQ(same.shareActor, nullptr);
    EXPECT_EQ(same.gain_hp, -70);
    EXPECT_EQ(same.noEffect, 1);
    EXPECT_EQ(same.effectParam29, 255);
    EXPECT_EQ(same.specialSkillId, 9);
    EXPECT_EQ(same.dashCells.at(2).y, 6);
    EXPECT_EQ(same.seidValues, entry.seidValues);
    EXPECT_EQ(same.gain_BShield, 0); // shields and states are not stored
    EXPECT_TRUE(same.addBuff.empty());

    EXPECT_TRUE(readBack(out, kActionBytes - 1).singleGains.empty());
    std::fill_n(out.data + kActionBytes - 4, 4, 0x7f); // a damaged count of entries
    EXPECT_EQ(readBack(out, out.length).singleGains.count(), 1);
}

TEST_F(ActionRecords, AKeptActionIsACopyOfItsOwn) {
    EXPECT_EQ(ai.getCurMostGain(), nullptr);
    ActionGain action;
    action.singleGains.addFor(&own(0, 0)).gain_hp = 5;
    action.singleGains.emplace_back();
    ai.setCurMostGain(&action);
    action.firstEntry()->gain_hp = 6;
    const auto kept = ai.getCurMostGain();
    ASSERT_EQ(kept->singleGains.count(), 1);
    EXPECT_EQ(kept->firstEntry()->gain_hp, 5);
}

} // namespace
