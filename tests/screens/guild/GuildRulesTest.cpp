// What the guild's screens work out by themselves.
#include "screens/guild/GuildApplyTableView.h"
#include "screens/guild/GuildMemberTableView.h"
#include "screens/guild/GuildRoom.h"
#include "screens/guild/SetJoinConditionLayer.h"
#include "tests/ServerTest.h"

namespace {

class GuildRules : public ServerTest {};

TEST_F(GuildRules, MembersStandByPositionLevelAndLastVisit) {
    std::vector<GuildMemberData> members = {{.playerID = "fourth", .lv = 50, .position = 4},
                                            {.playerID = "first", .lv = 10, .position = 1},
                                            {.playerID = "third", .lv = 60, .position = 4, .updatedAt = 100},
                                            {.playerID = "second", .lv = 60, .position = 4, .updatedAt = 200}};
    std::ranges::sort(members, memberComp);
    std::string order;
    for (const GuildMemberData& member : members) order += member.playerID + " ";
    EXPECT_EQ(order, "first second third fourth ");
}

TEST_F(GuildRules, ApplicationsAreDatedInUtc) {
    EXPECT_EQ(getTimeStringByMills(86399), "1970-01-01");
    EXPECT_EQ(getTimeStringByMills(86400), "1970-01-02");
}

TEST_F(GuildRules, LevelsOfTheConditionComeInSteps) {
    const struct {
        int stored, step, offered;
    } cases[] = {{15, 0, 15}, {17, 1, 20}, {20, 1, 20}, {97, 17, 99}, {99, 17, 99}, {10, -1, 10}, {0, -3, 0}};
    for (const auto& each : cases) {
        EXPECT_EQ(SetJoinConditionLayer::stepOfLevel(each.stored), each.step) << each.stored;
        EXPECT_EQ(SetJoinConditionLayer::levelOfStep(each.step), each.offered) << each.stored;
    }
}

TEST_F(GuildRules, CapsEndWithTheTable) {
    EXPECT_EQ(guildCapsOf(1).members, 6);
    EXPECT_EQ(guildCapsOf(1).experience, 800) << "with which the second level begins";
    EXPECT_EQ(guildCapsOf(15).experience, 630000);
    EXPECT_EQ(guildCapsOf(99).members, 9);
}

TEST_F(GuildRules, NoticesAreShortAndDecent) {
    const std::string character = "军";
    std::string longest;
    for (int i = 0; i < kLongestGuildNotice; ++i) longest += character;
    const std::pair<std::string, bool> cases[] = {
        {"", true}, {longest, true}, {longest + "!", false}, {"我是管理员呀", false}};
    for (const auto& [text, isFine] : cases)
        EXPECT_EQ(inspectStringLegality(text, 0, kLongestGuildNotice), isFine) << text;
}

} // namespace
