// The guilds' record and its rules, as two people and the seeded players meet in them.
#include "server/Guilds.h"
#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Deeds.h"
#include "server/SampleGuilds.h"
#include "server/SamplePlayers.h"
#include "tests/server/GuildTest.h"

namespace {

class Guilds : public GuildTest {
protected:
    static long letters(Person& player, const char* title) {
        const Json::Value mails = player.ask("getAllEmail").result["allEmail"];
        return std::ranges::count(mails, title, [](const Json::Value& mail) { return jsonText(mail, "title"); });
    }
};

TEST_F(Guilds, AnswerByTheirJoinMode) {
    const auto newcomer = enter("liubei01", "刘玄德");
    EXPECT_FALSE(jsonBool(newcomer->guild(), "hasGuild"));
    std::map<int, std::string> byMode; // those that ask for no level
    const Json::Value offered = newcomer->guild()["guilds"];
    for (const Json::Value& row : offered)
        if (row["condition"][0].asInt() <= 1) byMode[row["condition"][2].asInt()] = jsonText(row, "code");
    ASSERT_TRUE(byMode.contains(kJoinsFreely) && byMode.contains(kJoinsByApproval));

    EXPECT_EQ(newcomer->ask("applyJoinGuild", {{"code", byMode[kJoinsByApproval]}}).result["status"], 0);
    EXPECT_EQ(newcomer->ask("getMyApplyList").result["applies"][0], byMode[kJoinsByApproval]);
    options.clock->advance(10 * 60);
    newcomer->ask("GameTimer");
    EXPECT_EQ(jsonText(newcomer->guild()["guild"], "code"), byMode[kJoinsByApproval]) << "after some minutes";
    EXPECT_EQ(jsonText(newcomer->ask("getAllEmail").result["allEmail"][0], "title"), "军团回信");
    EXPECT_TRUE(newcomer->isRefused("applyJoinGuild", {{"code", byMode[kJoinsFreely]}})) << "nobody has two";

    newcomer->ask("quitGuild");
    const Json::Value joined = newcomer->ask("applyJoinGuild", {{"code", byMode[kJoinsFreely]}}).result;
    EXPECT_EQ(joined["status"], 1);
    EXPECT_EQ(joined["position"], static_cast<int>(kGuildMember));
}

TEST_F(Guilds, AreLedByWhoeverHasThePosition) {
    const auto leader = enter("liubei01", "刘玄德"), friendly = enter("guanyu01", "关云长"),
               other = enter("caocao01", "曹孟德");
    const std::string code = found(*leader, "蜀汉义军"), rival = found(*other, "魏武青州");
    EXPECT_EQ(leader->guild()["gold"], 2000);
    EXPECT_TRUE(friendly->isRefused("createGuild", {{"name", "蜀汉义军"}, {"badge", 1}})) << "the name is taken";
    std::string capitals = code;
    for (char& sign : capitals) sign = static_cast<char>(std::toupper(sign));
    EXPECT_EQ(friendly->ask("searchGuild", {{"code", capitals}}).result["guild"]["code"], code);
    leader->ask("changeCondition", {{"type", 1}, {"min", 0}, {"notice", ""}});
    other->ask("changeCondition", {{"type", 1}, {"min", 0}, {"notice", ""}});
    for (const std::string& wanted : {code, rival}) friendly->ask("applyJoinGuild", {{"code", wanted}});

    EXPECT_EQ(leader->ask("getGuildApplyList").result["applies"][0]["nickname"], "关云长");
    EXPECT_TRUE(leader->ask("agreeApplyOP", {{"playerID", friendly->code}, {"agree", 1}}).result["ok"].asBool());
    EXPECT_TRUE(other->isRefused("agreeApplyOP", {{"playerID", friendly->code}, {"agree", 1}}))
        << "he can't be had by a second guild";
    const Json::Value members = leader->guild()["members"];
    ASSERT_EQ(members.size(), 2);
    for (const Json::Value& member : members)
        EXPECT_GT(jsonLong(member, "updatedAt"), options.clock->now() - kHour) << "he was there when he applied";

    EXPECT_TRUE(friendly->isRefused("changeBadge", {{"badge", 5}, {"code", code}}));
    EXPECT_TRUE(other->isRefused("kickMember", {{"playerID", friendly->code}})) << "no member of his";
    EXPECT_TRUE(leader->isRefused("quitGuild")) << "while others are there";
    leader->ask("changeGuildPosition", {{"playerID", friendly->code}, {"position", 1}});
    EXPECT_EQ(leader->guild()["position"], static_cast<int>(kGuildDeputy));
    EXPECT_TRUE(leader->isRefused("kickMember", {{"playerID", friendly->code}})) << "he stands above";
    EXPECT_TRUE(friendly->ask("kickMember", {{"playerID", leader->code}}).result["ok"].asBool());
    EXPECT_FALSE(leader->guild()["hasGuild"].asBool());
    for (const char* function : {"getGuildMemberVitalityNum", "getGuildApplyList", "quitGuild", "dissolveGuild"})
        EXPECT_TRUE(leader->isRefused(function)) << function;

    friendly->ask("dissolveGuild");
    EXPECT_FALSE(friendly->guild()["hasGuild"].asBool());
    EXPECT_TRUE(leader->isRefused("applyJoinGuild", {{"code", code}}));
}

TEST_F(Guilds, LiveOnWhileNobodyLooks) {
    const auto leader = enter("liubei01", "刘玄德");
    found(*leader, "蜀汉义军");
    leader->ask("changeCondition", {{"type", 1}, {"min", 0}, {"notice", ""}});
    options.clock->advance(kDay);
    const Json::Value waiting = leader->ask("getGuildApplyList").result["applies"];
    ASSERT_FALSE(waiting.empty()) << "seeded players apply";
    leader->ask("agreeApplyOP", {{"playerID", waiting[0]["playerID"]}, {"agree", 1}});
    const int before = leader->guild()["guildVit"].asInt();
    options.clock->advance(3 * kDay);
    EXPECT_GT(leader->guild()["guildVit"].asInt(), before) << "and do their part";
    const Json::Value work = leader->ask("getGuildMission").result["userMissionOps"];
    for (const Json::Value& share : work) EXPECT_NE(share["no"], "6") << "there is no boss to strike";
    restart();
    const Json::Value kept = client().call("getMyGuildInfo", {{"gameToken", leader->game.gameToken}}).result;
    EXPECT_EQ(kept["members"].size(), 2);
}

TEST_F(Guilds, AreAppliedForWhileTheyHaveRoom) {
    const auto leader = enter("liubei01", "刘玄德");
    found(*leader, "蜀汉义军");
    leader->ask("changeCondition", {{"type", 1}, {"min", 0}, {"notice", ""}});
    const auto waiting = [&] { return leader->ask("getGuildApplyList").result["applies"]; };
    for (int hour = 0; hour < 24; ++hour) {
        options.clock->advance(kHour);
        const Json::Value applications = waiting();
        if (hour % 4 != 0) continue; // so that several wait at once
        for (const Json::Value& apply : applications)
            EXPECT_FALSE(leader->isRefused("agreeApplyOP", {{"playerID", apply["playerID"]}, {"agree", 1}}));
    }
    const Json::Value full = leader->guild();
    EXPECT_GE(full["members"].size(), memberCap(1));
    EXPECT_LE(full["members"].size() + waiting().size(), memberCap(full["guild"]));
}

TEST_F(Guilds, ShareOutTheirStorehouseEachWeekWhereASeededPlayerLeads) {
    constexpr const char* kOpenGuild = "100001";
    const auto member = enter("liubei01", "刘玄德");
    const Json::Value joined = member->ask("applyJoinGuild", {{"code", kOpenGuild}}).result;
    ASSERT_EQ(joined["status"], 1);
    const int stock = jsonInt(member->ask("guildStorehouse").result["storehouse"], std::to_string(kGuildCoin).c_str());
    EXPECT_EQ(letters(*member, "军团物资"), 0);
    options.clock->advance(kDay); // to a Monday
    const Json::Value receivers = member->ask("allocateRecord", {{"goodID", kGuildCoin}}).result["record"];
    ASSERT_EQ(receivers.size(), joined["members"].size());
    for (const Json::Value& receiver : receivers)
        EXPECT_GE(jsonInt(receiver, "count"), stock / static_cast<int>(receivers.size()));
    options.clock->advance(6 * kDay);
    EXPECT_EQ(letters(*member, "军团物资"), 1);
    options.clock->advance(kDay);
    EXPECT_EQ(letters(*member, "军团物资"), 2);
}

TEST_F(Guilds, OfTheVeteranHaveAWarOpenWhateverDayItIs) {
    options.admitsVeteran = true;
    options.clock->advance(kDay); // to a Monday
    restart();
    Person veteran{client(), "veteran"};
    veteran.game.gameToken = jsonText(veteran.game.call("veteranLogin", {}).result["record"], "gametoken");
    EXPECT_EQ(veteran.ask("getGuildBossInfo").result["bosses"].size(), 1);
}

TEST_F(Guilds, GetAnotherLeaderWhenTheirsHasDeletedHisAccount) {
    const auto heir = enter("liubei01", "刘玄德"), last = enter("caocao01", "曹孟德");
    const std::string code = found(*last, "魏武青州");
    found(*heir, "蜀汉义军");
    heir->run([](ServerCall& call) {
        Json::Value& members = (*ownGuild(call))["members"];
        members["gone"]["position"] = static_cast<int>(kGuildLeader);
        members[jsonText(call.player, "code")]["position"] = static_cast<int>(kGuildMember);
    });
    last->run([](ServerCall& call) {
        Json::Value& members = (*ownGuild(call))["members"];
        members = Json::objectValue;
        members["gone"]["position"] = static_cast<int>(kGuildLeader);
    });
    options.clock->advance(60);
    EXPECT_EQ(heir->guild()["position"], static_cast<int>(kGuildLeader));
    EXPECT_TRUE(heir->isRefused("searchGuild", {{"code", code}})) << "nobody is left there";
}

TEST_F(Guilds, OutliveFilesThatAreDamagedOrCantBeRead) {
    const auto leader = enter("liubei01", "刘玄德"), unlucky = enter("caocao01", "曹孟德", 6000),
               member = enter("guanyu01", "关云长");
    std::string sample;
    const Json::Value offered = member->guild()["guilds"];
    for (const Json::Value& row : offered)
        if (row["condition"][0].asInt() <= 1 && row["condition"][2] == kJoinsFreely) sample = jsonText(row, "code");
    const std::string code = found(*leader, "蜀汉义军"), lost = found(*unlucky, "魏武青州");
    const Json::Value joined = member->ask("applyJoinGuild", {{"code", sample}}).result;
    ASSERT_EQ(joined["status"], 1);

    const auto damage = [&](const std::string& record) {
        server.reset();
        std::ofstream(inStore("1-" + record + ".shared")) << "{\"cod";
    };
    const auto goOn = [&] {
        restart();
        for (Person* person : {leader.get(), unlucky.get(), member.get()}) reconnect(person->game);
    };
    damage("guild_" + lost);
    damage("guild_" + sample);
    goOn();
    EXPECT_EQ(leader->guild()["guild"]["name"], "蜀汉义军");
    const Json::Value again = member->guild();
    EXPECT_EQ(again["guild"]["name"], joined["guild"]["name"]) << "it is founded again";
    EXPECT_EQ(again["members"].size(), joined["members"].size());
    EXPECT_FALSE(unlucky->guild()["hasGuild"].asBool());
    EXPECT_NE(found(*unlucky, "荆州水军"), "");

    damage("guilds");
    std::ofstream(inStore("1-guild_" + code + " (copy).shared")) << "{}";
    {
        const Unreadable guild(inStore("1-guild_" + code + ".shared"));
        goOn();
        EXPECT_EQ(member->guild()["guild"]["name"], joined["guild"]["name"]);
        EXPECT_EQ(unlucky->guild()["guild"]["name"], "荆州水军");
        EXPECT_EQ(leader->ask("GameTimer").status, 200);
        EXPECT_EQ(leader->ask("getGuilds", {{"page", "0"}}).status, 200);
        EXPECT_NE(jsonText(leader->ask("getMyGuildInfo").body, "error").find("无法读取"), std::string::npos);
        EXPECT_TRUE(leader->isRefused("createGuild", {{"name", "益州雄兵"}, {"badge", 1}}));
        EXPECT_TRUE(leader->isRefused("applyJoinGuild", {{"code", sample}}));
    }
    EXPECT_EQ(leader->guild()["guild"]["name"], "蜀汉义军");
    EXPECT_EQ(leader->guild()["position"], static_cast<int>(kGuildLeader));
}

TEST_F(Guilds, KeepAMemberWhoseAccountCantBeRead) {
    const auto alone = enter("liubei01", "刘玄德"), other = enter("caocao01", "曹孟德");
    const std::string code = found(*alone, "蜀汉义军");
    {
        server.reset();
        const Unreadable account(accountFile("liubei01"));
        restart();
        reconnect(other->game);
        options.clock->advance(kDay);
        EXPECT_FALSE(other->isRefused("searchGuild", {{"code", code}})) << "its only member has not gone";
    }
    restart();
    reconnect(alone->game);
    EXPECT_EQ(alone->guild()["position"], static_cast<int>(kGuildLeader));
}

TEST_F(Guilds, PayTheSameDeedOnlyOnceToWhoeverChangesHisGuild) {
    const auto player = enter("liubei01", "刘玄德", 6000);
    const auto timesPaid = [&] {
        player->ask("getGuildMission");
        return letters(*player, "军团任务");
    };
    found(*player, "蜀汉义军");
    player->run([](ServerCall& call) { countDeed(call.player, "victories", 30); });
    EXPECT_EQ(timesPaid(), 1);
    player->ask("dissolveGuild");
    found(*player, "荆州水军");
    EXPECT_EQ(timesPaid(), 1);
    options.clock->advance(kDay);
    player->run([](ServerCall& call) { countDeed(call.player, "victories", 30); });
    EXPECT_EQ(timesPaid(), 2);
}

TEST_F(Guilds, PayWhoeverHelpsAfterTheOthersHaveDoneEnough) {
    const auto leader = enter("liubei01", "刘玄德"), helper = enter("caocao01", "曹孟德");
    const std::string code = found(*leader, "蜀汉义军");
    leader->ask("changeCondition", {{"type", 0}, {"min", 0}, {"notice", ""}});
    helper->ask("applyJoinGuild", {{"code", code}});
    helper->run([](ServerCall& call) { countDeed(call.player, "victories", 30); });
    leader->ask("getGuildMission");
    EXPECT_EQ(letters(*leader, "军团任务"), 0);
    leader->run([](ServerCall& call) { countDeed(call.player, "victories"); });
    for (int i = 0; i < 2; ++i) leader->ask("getGuildMission");
    EXPECT_EQ(letters(*leader, "军团任务"), 1);
    EXPECT_EQ(letters(*helper, "军团任务"), 1);
}

TEST_F(Guilds, GoOnWhereAFormerVersionHasPaidForAMission) {
    const auto leader = enter("liubei01", "刘玄德");
    found(*leader, "蜀汉义军");
    leader->run([](ServerCall& call) {
        Json::Value& missions = (*ownGuild(call))["missions"];
        missions["day"] = Json::Int64(dayOf(call.now));
        missions["paid"]["4"] = true;
    });
    options.clock->advance(kDay);
    EXPECT_FALSE(leader->isRefused("getGuildMission"));
}

TEST_F(Guilds, KeepAMissionFinishedWhenAHelperLeaves) {
    const auto leader = enter("liubei01", "刘玄德"), helper = enter("caocao01", "曹孟德");
    const std::string code = found(*leader, "蜀汉义军");
    leader->ask("changeCondition", {{"type", 0}, {"min", 0}, {"notice", ""}});
    helper->ask("applyJoinGuild", {{"code", code}});
    helper->run([](ServerCall& call) { countDeed(call.player, "victories", 30); });
    const auto work = [&] { return leader->ask("getGuildMission").result["userMissionOps"]; };
    const Json::Value finished = work();
    EXPECT_EQ(finished.size(), 1);
    leader->ask("kickMember", {{"playerID", helper->code}});
    EXPECT_EQ(work(), finished);
}

TEST_F(Guilds, KeepTheirStockWithinItsBounds) {
    const auto leader = enter("liubei01", "刘玄德");
    found(*leader, "蜀汉义军");
    leader->run([](ServerCall& call) {
        Json::Value& guild = *ownGuild(call, kGuildLeader);
        addGuildVitality(guild, 3 * kMostGuildVitality);
        EXPECT_FALSE(takeGuildVitality(guild, kMostGuildVitality + 1));
        EXPECT_TRUE(takeGuildVitality(guild, kMostGuildVitality));

        giveToGuild(guild, {{kGuildCoin, 7}, {kGuildExperience, 4000}}, "刘玄德", call.now);
        EXPECT_EQ(guild["lv"], 3) << "by its experience";
        EXPECT_FALSE(takeFromStorehouse(guild, kGuildCoin, 8, "刘玄德", call.now));
        EXPECT_TRUE(takeFromStorehouse(guild, kGuildCoin, 7, "刘玄德", call.now));
        EXPECT_TRUE(guild["storehouse"].empty());

        const int vitality = jsonInt(guild, "guildVit");
        for (int i = 0; i < 2; ++i) countGuildDeed(guild, call.player, kTributeDeed);
        EXPECT_EQ(jsonInt(guild, "guildVit"), vitality + kVitalityOfADeed) << "once a day";
        EXPECT_EQ(guildDeedsOf(call.player, call.now), 1);
        guild["lv"] = 99;
        EXPECT_EQ(memberCap(guild), 9) << "of the highest level";

        for (int other = 1; other < memberCap(guild); ++other) guild["members"][Fmt("member%d", other)]["position"] = 4;
        Json::Value newcomer;
        newcomer["code"] = "newcomer";
        EXPECT_FALSE(joinGuild(call.world, guild, newcomer)) << "it is full";
        guild["members"].removeMember("member1");
        EXPECT_TRUE(joinGuild(call.world, guild, newcomer));
    });
}

} // namespace
