// A round of the cross-server war, as two players and the rivals live it.
#include <gmock/gmock.h>

#include "model/JsonFields.h"
#include "server/Clock.h"
#include "server/SamplePlayers.h"
#include "server/ServerFunctions.h"
#include "tests/server/LocalServer.h"

namespace {

const ServesFunction open("openWarForTest", [](ServerCall& call) {
    call.player["isHighOpen"] = true;
    return Json::Value(Json::objectValue);
});

class CrossServerWar : public LocalServer {
protected:
    CrossServerWar() {
        me.enter("liubei01", "刘玄德");
        other.enter("caocao01", "曹孟德");
        for (CloudClient* who : {&me, &other}) ask(*who, "openWarForTest");
        goTo(0);
    }
    static CloudClient::Reply ask(CloudClient& who, const char* function, CloudClient::Fields fields = {}) {
        fields.insert(fields.begin(), {"gameToken", who.gameToken});
        return who.call(function, fields);
    }
    static std::string refusal(const CloudClient::Reply& reply) { return jsonText(reply.body, "error"); }
    static Json::Value season(CloudClient& who) { return ask(who, "highGetInfo").result; }
    // So long after the next Monday's beginning.
    void goTo(long sinceMonday) { options.clock->advance(leftOf(kWeek, options.clock->now()) + sinceMonday); }
    static std::string save(CloudClient& who, const char* team) {
        return refusal(ask(who, "highSaveFormation", {{"type", 1}, {"posObj", parseJson(team)}}));
    }
    static CloudClient::Reply challenge(CloudClient& who, const std::string& opponent) {
        return ask(who, "highEnterWar",
                   {{"id", season(who)["id"]},
                    {"nickname", opponent},
                    {"fightHeroes", parseJson(R"({"1": 2, "2": 3})")},
                    {"fightUseType", 2}});
    }
    Json::Value fight(const std::string& opponent, int outcome) {
        const Json::Value battle = challenge(me, opponent).result;
        return ask(me, "highWarSuccess", {{"id", battle["id"]}, {"s", outcome}, {"round", 7}, {"time", 200}}).result;
    }
    static Json::Value entryOf(const Json::Value& season, const std::string& nickname) {
        for (const Json::Value& entry : season["arr"])
            if (entry["nickname"] == nickname) return entry;
        return {};
    }
    static int payMails(CloudClient& who) {
        const Json::Value mails = ask(who, "getAllEmail").result["allEmail"];
        int count = 0;
        for (const Json::Value& mail : mails) count += mail["title"] == "跨服对弈奖励";
        return count;
    }

    CloudClient me = client(), other = client();
};

TEST_F(CrossServerWar, LineUpsAreSetOnMondayAfternoonAndCountAgainLater) {
    const Json::Value last = season(me);
    EXPECT_FALSE(last["is"].asBool());
    EXPECT_NEAR(last["endTime"].asInt(), 12 * kHour, 60);
    EXPECT_EQ(last["myRank"]["rank"], 0);
    EXPECT_EQ(last["arr"].size(), static_cast<unsigned>(kRivals));
    std::set<std::string> servers;
    for (unsigned place = 0; place < last["arr"].size(); ++place) {
        const Json::Value& entry = last["arr"][place];
        EXPECT_EQ(entry["rank"].asUInt(), place + 1);
        EXPECT_LE(entry["winCount"], last["arr"][place ? place - 1 : 0]["winCount"]);
        servers.insert(jsonText(entry, "serverName"));
    }
    EXPECT_EQ(servers.size(), 3u);
    EXPECT_NE(save(me, R"({"1": 1})"), "");

    options.clock->advance(13 * kHour);
    const Json::Value invited = season(me);
    EXPECT_TRUE(invited["is"].asBool() && !invited["watcher"].asBool() && invited["heroes"].empty());
    EXPECT_NEAR(invited["startTime"].asInt(), 11 * kHour, 60);
    EXPECT_EQ(save(me, R"({"1": 3, "2": 1})"), "");
    EXPECT_EQ(season(me)["heroes"], parseJson("[3, 1]"));
    EXPECT_NE(refusal(challenge(me, rivalNickname(0))), "");

    options.clock->advance(kDay);
    EXPECT_NE(save(me, R"({"1": 1})"), "");
    EXPECT_FALSE(season(me)["watcher"].asBool());
    EXPECT_TRUE(season(other)["watcher"].asBool());
    EXPECT_NE(refusal(challenge(other, rivalNickname(0))), "");
    EXPECT_NE(refusal(challenge(me, "曹孟德")), "") << "he has no line-up";
    goTo(25 * kHour);
    EXPECT_EQ(season(me)["heroes"], parseJson("[3, 1]"));
}

TEST_F(CrossServerWar, AVictoryCountsOnceForBothAndIsPaidOnce) {
    options.clock->advance(13 * kHour);
    for (CloudClient* who : {&me, &other}) ASSERT_EQ(save(*who, R"({"1": 1})"), "");
    options.clock->advance(12 * kHour);
    const Json::Value battle = challenge(me, "曹孟德").result;
    EXPECT_EQ(battle["stepF"]["pos"], parseJson("[1]"));
    EXPECT_EQ(battle["fighterF"]["type"], 2);

    const Json::Value won = fight("曹孟德", 1);
    EXPECT_LT(won["rank"], entryOf(season(me), "曹孟德")["rank"]);
    EXPECT_EQ(won["winc"], 1);
    EXPECT_NE(refusal(challenge(me, "曹孟德")), "");
    EXPECT_EQ(fight(rivalNickname(3), -1)["lostc"], 2) << "with the first one, which he has left";

    const Json::Value after = season(other);
    const Json::Value own = entryOf(after, "刘玄德");
    EXPECT_EQ(own["round_total"], 20 + 14);
    EXPECT_EQ(own["time_total"], 400);
    EXPECT_EQ(own["score_total"], 5);
    EXPECT_EQ(entryOf(after, "曹孟德")["failCount"], 1);
    EXPECT_EQ(season(me)["winArr"], parseJson(R"(["曹孟德"])"));
    EXPECT_EQ(season(me)["fightCount"], 3);

    const Json::Value attack = ask(me, "highGetFightRecord").result["list"][1];
    Json::Value defence = ask(other, "highGetFightRecord").result["list"][0];
    EXPECT_TRUE(attack["fighterIsMe"].asBool());
    EXPECT_FALSE(defence["fighterIsMe"].asBool());
    for (const char* member : {"fighterF", "defenderF", "statu", "winScore", "failScore", "round", "time"})
        EXPECT_EQ(attack[member], defence[member]) << member;
    EXPECT_EQ(defence["time"], 200);

    for (const int week : {1, 2}) {
        goTo(kHour);
        EXPECT_EQ(payMails(me), 1) << week;
        EXPECT_EQ(payMails(other), 0) << "he has not fought";
    }
}

TEST_F(CrossServerWar, WhoWasBeatenWithoutPointsOwesNone) {
    options.clock->advance(13 * kHour);
    for (CloudClient* who : {&me, &other}) ASSERT_EQ(save(*who, R"({"1": 1})"), "");
    options.clock->advance(12 * kHour);
    fight("曹孟德", 1);
    std::swap(me, other);
    fight(rivalNickname(0), 1);
    EXPECT_EQ(entryOf(season(me), "曹孟德")["score_total"], 15);
}

} // namespace
