// The guild's wars and its storehouse, as two members and the server see them.
#include "server/GuildWars.h"
#include "model/JsonFields.h"
#include "server/Guilds.h"
#include "tests/server/GuildTest.h"

namespace {

constexpr int kGuildCoin = 5008;

class GuildWars : public GuildTest {
protected:
    void SetUp() override {
        leader = enter("liubei01", "刘玄德");
        member = enter("guanyu01", "关云长");
        const std::string code = found(*leader, "蜀汉义军");
        ASSERT_EQ(member->ask("applyJoinGuild", {{"code", code}}).result["status"], 1);
        leader->run([](ServerCall& call) { addGuildVitality(*ownGuild(call), kMostGuildVitality); });
    }

    // Nothing when he may not fight.
    static std::optional<std::string> start(Person& person, int warId = kFirstGuildWar) {
        const auto reply = person.ask("VerificationWar", {{"warID", warId}, {"heroes", parseJson("[1, 2, 3]")}});
        if (reply.status != 200) return std::nullopt;
        EXPECT_FALSE(person.ask("getGuildBossInfo").result.isMember("bossGoods")) << "the roster would pass over it";
        return jsonText(reply.result, "id");
    }
    static void report(Person& person, const std::string& battle, const std::string& damage) {
        person.ask("warSuccess", {{"id", battle}, {"s", 1}, {"hurtHP", parseJson(damage)}});
    }
    static bool fight(Person& person, const std::string& damage) {
        const std::optional<std::string> battle = start(person);
        if (battle) report(person, *battle, damage);
        return battle.has_value();
    }
    static int coins(Person& person) { return jsonInt(person.guild(), "guildCoin"); }
    static Json::Value bossHp(Person& person) {
        return person.ask("getGuildBossInfo").result["bosses"][0]["cur_boss_hp"];
    }

    std::unique_ptr<Person> leader, member;
};

TEST_F(GuildWars, ABossIsBroughtDownByTwoAndPaysEachOnce) {
    EXPECT_FALSE(start(*member)) << "not open yet";
    EXPECT_TRUE(member->isRefused("openGuildBoss", {{"warID", kFirstGuildWar}})) << "he is neither leader nor deputy";
    const Json::Value opened = leader->ask("openGuildBoss", {{"warID", kFirstGuildWar}}).result;
    EXPECT_LT(opened["guildVit"].asInt(), kMostGuildVitality);
    const std::string boss = jsonText(opened["bosses"], std::to_string(kFirstGuildWar).c_str());
    EXPECT_TRUE(leader->isRefused("openGuildBoss", {{"warID", kFirstGuildWar}})) << "once a week";

    // Both fight at the same time: what the second deals beyond the boss's rest counts for nobody.
    const auto first = start(*leader), second = start(*member);
    ASSERT_TRUE(first && second);
    report(*leader, *first, "[7000, 0]");
    report(*member, *second, "[9000, 100]");
    EXPECT_EQ(bossHp(*leader), parseJson("[0, 17900]"));
    const Json::Value ranks = leader->ask("getGuildBossAtkRank", {{"bossID", boss}}).result["ranks"];
    EXPECT_EQ(ranks[0]["nickname"], "刘玄德");
    EXPECT_EQ(ranks[1]["hurtHP"], 5000);

    // The leader has looked already: his goods came with that.
    EXPECT_EQ(coins(*leader), 100);
    EXPECT_FALSE(leader->ask("getGuildBossInfo").result.isMember("bossGoods"));
    const Json::Value goods = member->ask("getGuildBossInfo").result["bossGoods"];
    EXPECT_EQ(goods[std::to_string(kFirstGuildWar)][0]["count"], 80) << "one record for each goods";
    EXPECT_EQ(coins(*member), 80);

    report(*member, *second, "[0, 9000]");
    EXPECT_EQ(bossHp(*leader)[1], 17900) << "a fight is reported once";
    EXPECT_TRUE(fight(*member, "[-5, -5]"));
    EXPECT_EQ(bossHp(*leader)[1], 17900);
    EXPECT_FALSE(start(*member)) << "two fights a day";
    EXPECT_EQ(coins(*member), 80);
}

TEST_F(GuildWars, WhoeverStillFightsWhenTheBossFallsIsPaidAsTheLast) {
    leader->ask("openGuildBoss", {{"warID", kFirstGuildWar}});
    const auto first = start(*leader), second = start(*member);
    ASSERT_TRUE(first && second);
    options.clock->advance(60);
    report(*leader, *first, "[12000, 0]");
    options.clock->advance(60);
    report(*member, *second, "[9000, 0]");
    EXPECT_EQ(member->ask("getGuildBossInfo").result["bossGoods"][std::to_string(kFirstGuildWar)][0]["count"], 80);
    ASSERT_TRUE(fight(*member, "[9000, 0]"));
    EXPECT_EQ(coins(*member), 80) << "he began this one after the fall";
}

TEST_F(GuildWars, TheEndOfTheWeekPaysAndHealsAlsoWhoeverHasLeft) {
    leader->ask("openGuildBoss", {{"warID", kFirstGuildWar}});
    ASSERT_TRUE(fight(*leader, "[300, 0]"));
    ASSERT_TRUE(fight(*member, "[200, 0]"));
    const auto late = start(*leader);
    member->ask("quitGuild");
    EXPECT_TRUE(member->isRefused("getGuildBossInfo"));
    EXPECT_FALSE(start(*member));

    options.clock->advance(kWeek);
    report(*leader, *late, "[500, 0]"); // nothing of it counts in the new week
    EXPECT_EQ(jsonText(member->ask("getAllEmail").result["allEmail"][0], "title"), "军团讨伐奖励");
    const Json::Value info = leader->ask("getGuildBossInfo").result;
    EXPECT_TRUE(info["bosses"].empty());
    EXPECT_EQ(info["bossGoods"][std::to_string(kFirstGuildWar)][0]["count"], 100);
    leader->ask("openGuildBoss", {{"warID", kFirstGuildWar}});
    EXPECT_EQ(bossHp(*leader)[0], 12000);
}

TEST_F(GuildWars, OpenedWhileTheClockWasAheadEndWhenItIsSetBack) {
    options.clock->advance(3 * kWeek);
    leader->ask("openGuildBoss", {{"warID", kFirstGuildWar}});
    ASSERT_TRUE(fight(*leader, "[300, 0]"));
    options.clock->advance(-3 * kWeek);
    leader->guild();
    options.clock->advance(60);
    EXPECT_TRUE(leader->ask("getGuildBossInfo").result["bosses"].empty());
    EXPECT_FALSE(leader->isRefused("openGuildBoss", {{"warID", kFirstGuildWar}}));
    EXPECT_EQ(bossHp(*leader)[0], 12000);
}

TEST_F(GuildWars, TheStorehouseIsSharedOutByMail) {
    leader->run([](ServerCall& call) { giveToGuild(*ownGuild(call), {{kGuildCoin, 11}}, "刘玄德", call.now); });
    EXPECT_TRUE(member->isRefused("allocateView", {{"goodID", kGuildCoin}}));
    const auto view = [&] { return leader->ask("allocateView", {{"goodID", kGuildCoin}}).result["info"]; };
    EXPECT_EQ(view()[0]["max"], 6) << "nobody gets more than half";
    const auto share = [&](const char* quotas) {
        return leader->ask("allocate", {{"goodID", kGuildCoin}, {"allocateObj", parseJson(quotas)}}).status == 200;
    };
    EXPECT_FALSE(share(R"({"关云长": 2, "曹孟德": 1})"));
    EXPECT_FALSE(share(R"({"关云长": 7})"));
    EXPECT_FALSE(share(R"({"关云长": -1})"));
    EXPECT_EQ(leader->ask("guildStorehouse").result["storehouse"]["5008"], 11) << "all or none";
    EXPECT_TRUE(share(R"({"关云长": 5, "刘玄德": 1})"));
    EXPECT_FALSE(share(R"({"关云长": 2})")) << "what he has had counts";
    EXPECT_EQ(leader->ask("guildStorehouse").result["storehouse"]["5008"], 5);
    EXPECT_EQ(leader->ask("allocateRecord", {{"goodID", kGuildCoin}}).result["record"].size(), 2);
    const Json::Value mail = member->ask("getAllEmail").result["allEmail"][0];
    EXPECT_EQ(mail["goods"][0]["count"], 5);

    EXPECT_EQ(leader->ask("averageAllocate", {{"goodID", kGuildCoin}}).status, 200);
    EXPECT_EQ(leader->ask("guildStorehouse").result["storehouse"]["5008"], 2) << "one for him, two for the other";
}

} // namespace
