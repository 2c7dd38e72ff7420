// What tributes bring their payer and his guild, and who may open its chests.
#include "data/GuildTributeRules.h"
#include "server/Belongings.h"
#include "server/Guilds.h"
#include "tests/server/GuildTest.h"

namespace {

class GuildTributes : public GuildTest {
protected:
    static void doDeeds(Person& member, int count) {
        member.run([count](ServerCall& call) {
            for (int deed = kBossDeed; deed < kBossDeed + count; ++deed)
                countGuildDeed(*ownGuild(call), call.player, static_cast<GuildDeed>(deed));
        });
    }
};

TEST_F(GuildTributes, ArePaidOnceADayAndRaiseTheGuild) {
    const auto leader = enter("liubei01", "刘玄德"), outsider = enter("caocao01", "曹孟德");
    found(*leader, "蜀汉义军");
    leader->run([](ServerCall& call) { addGuildExperience(*ownGuild(call), 760); });
    for (const int kind : {-1, 0, 4}) EXPECT_TRUE(leader->isRefused("guildTribute", {{"level", kind}})) << kind;
    EXPECT_TRUE(outsider->isRefused("guildTribute", {{"level", 2}}));
    leader->run([](ServerCall& call) { call.player["silver"] = kGuildTributes[0].price - 1; });
    EXPECT_TRUE(leader->isRefused("guildTribute", {{"level", 1}})) << "he lacks the silver";

    const Json::Value paid = leader->ask("guildTribute", {{"level", 2}}).result;
    EXPECT_EQ(paid["gold"], 2000 - 100);
    EXPECT_EQ(paid["guildCoin"], 50);
    EXPECT_EQ(paid["exp"], 760 + 80);
    EXPECT_EQ(paid["lv"], 2) << "with its experience";
    EXPECT_EQ(paid["guildVit"], 30);
    EXPECT_EQ(paid["tributeType"], 2);
    EXPECT_EQ(paid["vitalityNum"], 1);
    EXPECT_TRUE(leader->isRefused("guildTribute", {{"level", 2}})) << "the second of a day";

    for (const char* day : {"today", "yesterday", "bfyday"}) {
        const Json::Value record = leader->ask("guildTributeRecord").result;
        ASSERT_EQ(record[day].size(), 1) << day;
        EXPECT_EQ(record[day][0]["nickname"], "刘玄德");
        EXPECT_EQ(record[day][0]["level"], 2);
        options.clock->advance(kDay);
    }
    EXPECT_EQ(leader->ask("getMyGuildTributeInfo").result["tributeType"], 0);
    EXPECT_EQ(leader->ask("guildTribute", {{"level", 3}}).result["guildCoin"], 150);
}

TEST_F(GuildTributes, OpenWithTheMembersOtherDeedsAChestForEachOfThem) {
    const auto leader = enter("liubei01", "刘玄德"), friendly = enter("guanyu01", "关云长");
    friendly->ask("applyJoinGuild", {{"code", found(*leader, "蜀汉义军")}});
    doDeeds(*leader, 1);
    doDeeds(*friendly, 1);
    leader->ask("guildTribute", {{"level", 2}});
    EXPECT_TRUE(leader->isRefused("getVitalityChest", {{"level", 1}})) << "three deeds of four";
    friendly->ask("guildTribute", {{"level", 2}});
    leader->run([](ServerCall& call) { addGuildExperience(*ownGuild(call), 800); }); // asks for more from tomorrow on
    for (Person* member : {leader.get(), friendly.get()}) {
        const Json::Value opened = member->ask("getVitalityChest", {{"level", 1}}).result;
        EXPECT_EQ(opened["guildCoin"], 70);
        EXPECT_EQ(opened["vitalityChestArr"][0], 1);
        EXPECT_TRUE(member->isRefused("getVitalityChest", {{"level", 1}})) << "once a day";
        for (const int chest : {0, 2, 5}) EXPECT_TRUE(member->isRefused("getVitalityChest", {{"level", chest}}));
    }
    friendly->ask("quitGuild");
    for (const char* function : {"getMyGuildTributeInfo", "guildTributeRecord"})
        EXPECT_TRUE(friendly->isRefused(function)) << function;
    EXPECT_EQ(leader->ask("getMyGuildTributeInfo").result["vitalityNum"], 2) << "his deeds went with him";
}

} // namespace
