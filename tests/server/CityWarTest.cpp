// Two players and the rivals fight for strongpoints, on the server's movable clock.
#include "server/CityWar.h"
#include "model/JsonFields.h"
#include "server/FightRecords.h"
#include "server/SamplePlayers.h"
#include "tests/server/CityWarPlayers.h"
#include "tests/server/LocalServer.h"

namespace {

constexpr long kMinute = 60;
constexpr const char* kMine = "刘玄德";
constexpr const char* kTheirs = "曹孟德";

class CityWarTest : public LocalServer {
protected:
    CityWarTest() {
        awaitMorning(*options.clock);
        me.enter("liubei01", kMine);
        other.enter("caocao01", kTheirs);
        growForCityWar(me, false);
        growForCityWar(other, true);
    }
    static CloudClient::Reply ask(CloudClient& who, const char* function, CloudClient::Fields fields = {}) {
        fields.insert(fields.begin(), {"gameToken", who.gameToken});
        return who.call(function, fields);
    }
    static std::string refusal(const CloudClient::Reply& reply) { return jsonText(reply.body, "error"); }
    // Against whom he sees there.
    static CloudClient::Reply attack(CloudClient& who, int city, int strongpoint = 1,
                                     const char* team = "[1,2,3,4,5]") {
        const Json::Value seen = ask(who, "getCityDetails", {{"cityID", city}}).result["info"];
        return ask(who, "startCityWar",
                   {{"cityID", city},
                    {"strongpoint", strongpoint},
                    {"heroArr", parseJson(team)},
                    {"fightFormation", 1},
                    {"name", seen[std::to_string(strongpoint)]["nickname"]}});
    }
    static CloudClient::Reply leave(CloudClient& who, int city) {
        return ask(who, "leaveCity", {{"cityID", city}, {"strongpoint", 1}});
    }
    static Json::Value poll(CloudClient& who) { return ask(who, "GameTimer").result; }

    CloudClient me = client(), other = client();
};

TEST_F(CityWarTest, BeginnersTakeAStrongpointInEachSmallCityAndWithdrawThreeTimesADay) {
    for (const int city : {8, 9, 10}) {
        EXPECT_EQ(attack(me, city).result["status"], 1) << city;
        EXPECT_EQ(leave(me, city).result["myCityNum"], 0);
        options.clock->advance(kMinute);
    }
    EXPECT_EQ(attack(me, 8).result["myCity"], parseJson("[8]"));
    EXPECT_NE(refusal(leave(me, 8)), "");
    awaitMorning(*options.clock);
    const bool isLost = poll(me)["cityInfo"]["myCityNum"] == 0; // to a stronger rival
    if (isLost) ASSERT_EQ(attack(me, 9).result["status"], 1);
    EXPECT_EQ(leave(me, isLost ? 9 : 8).result["leaveCityNum"], 1);
}

TEST_F(CityWarTest, NobodyTakesWhatBelongsToAnAccountThatCantBeRead) {
    ASSERT_EQ(attack(me, 10).result["status"], 1);
    {
        server.reset();
        const Unreadable account(accountFile("liubei01"));
        restart();
        reconnect(other);
        options.clock->advance(6 * kHour); // a rival's attack was due
        EXPECT_FALSE(ask(other, "getCityDetails", {{"cityID", 10}}).result["info"].isMember("1"));
        EXPECT_NE(refusal(attack(other, 10)), "");
    }
    restart();
    reconnect(me);
    EXPECT_EQ(ask(me, "getMyCityInfo").result["myCity"], parseJson("[10]"));
}

TEST_F(CityWarTest, AStrongpointPaysUntilAnotherPlayerTakesIt) {
    ASSERT_EQ(attack(me, 10).result["status"], 1);
    EXPECT_EQ(ask(me, "getPlayerCityNoun").result["cityNounArr"].size(), unsigned(kCityTeams));
    options.clock->advance(7 * kMinute);
    EXPECT_EQ(poll(me)["cityInfo"]["getGold"], 7);
    options.clock->advance(3 * kMinute);
    ASSERT_EQ(attack(other, 10).result["status"], 1);
    options.clock->advance(5 * kMinute);

    const Json::Value told = poll(me);
    EXPECT_EQ(told["cityArr"], parseJson("[10]"));
    EXPECT_EQ(told["cityInfo"]["getGold"], 10);
    EXPECT_EQ(told["cityInfo"]["outputGold"], 0);
    EXPECT_TRUE(poll(me)["cityArr"].isNull());
    EXPECT_EQ(ask(me, "getMyCityInfo").result["countryCoin"], 10);
    EXPECT_EQ(poll(other)["cityInfo"]["getGold"], 5);

    // Both find the same fight, and are told how it ended for them.
    const Json::Value lost = ask(me, "getCityWarRecord").result["list"],
                      won = ask(other, "getCityWarRecord").result["list"];
    ASSERT_EQ(lost.size(), 2u);
    ASSERT_EQ(won.size(), 1u);
    EXPECT_EQ(lost[0], won[0]);
    EXPECT_EQ(won[0]["status"], 1);
    EXPECT_EQ(won[0]["fighterF"]["nickname"], kTheirs);
    const auto replay = [&](CloudClient& who) { return ask(who, "cityReplay", {{"warid", won[0]["id"]}}).result; };
    EXPECT_GT(replay(me)["zdhf"].size(), 0u);
    EXPECT_EQ(replay(me)["zdhf"], replay(other)["zdhf"]);
    EXPECT_EQ(replay(me)["status"], -1);
    EXPECT_EQ(replay(other)["status"], 1);
}

TEST_F(CityWarTest, AStrongpointPaysOnlyWhileItIsHeld) {
    const auto readAccount = [this] {
        std::ostringstream text;
        text << std::ifstream(accountFile("liubei01")).rdbuf();
        return text.str();
    };
    ASSERT_EQ(attack(me, 10).result["status"], 1);
    options.clock->advance(2 * kMinute);
    leave(me, 10);
    options.clock->advance(30 * kMinute);
    EXPECT_EQ(poll(me)["cityInfo"]["getGold"], 2);
    const std::string account = readAccount();
    options.clock->advance(kMinute);
    poll(me);
    EXPECT_TRUE(readAccount() == account) << "a poll writes nothing for who holds nothing";
    ASSERT_EQ(attack(me, 10).result["status"], 1);
    options.clock->advance(5 * kMinute);
    EXPECT_EQ(poll(me)["cityInfo"]["getGold"], 7);
}

TEST_F(CityWarTest, AStrongpointThatWasTakenWhileTheClockWasAheadPaysAndIsAttackedWhenItIsRight) {
    const auto fights = [this] { return ask(me, "getCityWarRecord").result["list"].size(); };
    options.clock->advance(300 * kDay);
    ASSERT_EQ(attack(me, 10).result["status"], 1);
    options.clock->advance(-300 * kDay);
    EXPECT_EQ(poll(me)["cityInfo"]["getGold"], 0);
    options.clock->advance(7 * kMinute);
    EXPECT_EQ(poll(me)["cityInfo"]["getGold"], 7);
    options.clock->advance(300 * kDay); // now it was right before
    EXPECT_EQ(fights(), 1u) << "no attack was missed meanwhile";
    options.clock->advance(-300 * kDay);
    EXPECT_EQ(fights(), 1u);
    options.clock->advance(kDay);
    EXPECT_EQ(fights(), 2u);
}

TEST_F(CityWarTest, AStrongpointPaysNothingTwiceWhenTheClockHasBeenBehindForDays) {
    constexpr long kBehind = 300 * kDay, kPlayed = kDay + kHour;
    ASSERT_EQ(attack(other, 10).result["status"], 1);
    options.clock->advance(-kBehind);
    poll(other);
    options.clock->advance(kPlayed); // a rival comes
    EXPECT_EQ(poll(other)["cityInfo"]["getGold"], kPlayed / kMinute);
    options.clock->advance(kBehind);
    EXPECT_LE(poll(other)["cityInfo"]["getGold"].asInt(), 2 * kPlayed / kMinute);
}

TEST_F(CityWarTest, WhatTheRulesForbidIsRefused) {
    const auto expectRefused = [](const CloudClient::Reply& reply, const char* reason) {
        EXPECT_NE(refusal(reply).find(reason), std::string::npos) << reason << ": " << refusal(reply);
    };
    expectRefused(attack(me, 1), "等级不足");
    expectRefused(attack(me, 99), "没有此据点");
    const CloudClient::Fields outdated = {
        {"cityID", 10}, {"strongpoint", 1}, {"heroArr", parseJson("[1]")}, {"fightFormation", 1}, {"name", kTheirs}};
    expectRefused(ask(me, "startCityWar", outdated), "易主");
    ASSERT_EQ(attack(me, 10, 1, "[1,2,3,4]").result["status"], 1);
    expectRefused(attack(me, 9, 1, "[5]"), "休整");
    options.clock->advance(kMinute);
    expectRefused(attack(me, 10, 2, "[5]"), "已在此城");
    expectRefused(attack(me, 9, 1, "[4,5]"), "驻守");
    expectRefused(ask(me, "addPlayerCityNoun", {{"heroArr", parseJson("[1,2,3,4,5]")}, {"formationId", 1}, {"pos", 0}}),
                  "驻守");
    expectRefused(leave(me, 9), "不在我军手中");
    options.clock->advance(15 * kHour);
    EXPECT_EQ(poll(me)["cityT"], 0);
    expectRefused(attack(me, 9, 1, "[5]"), "休战");
}

TEST_F(CityWarTest, RivalsComeWhileHeIsAway) {
    ASSERT_EQ(attack(other, 10).result["status"], 1);
    Json::Value told;
    int days = 0;
    for (; told["cityArr"].isNull() && days < kRivals; ++days) {
        options.clock->advance(kDay);
        told = poll(other);
    }
    EXPECT_EQ(told["cityArr"], parseJson("[10]"));
    EXPECT_EQ(told["cityInfo"]["myCityNum"], 0);
    // Some hours after the capture, and then once a day.
    EXPECT_EQ(ask(other, "getCityWarRecord").result["list"].size(), std::min<unsigned>(1 + days, FightList::kMost));
    EXPECT_EQ(told["cityInfo"]["getGold"], (5 * kHour + (days - 1) * kDay) / kMinute);
    EXPECT_NE(ask(me, "getCityDetails", {{"cityID", 10}}).result["info"]["1"]["nickname"], kTheirs);
}

TEST_F(CityWarTest, WhoStaysAwayForWeeksIsPaidUntilHisStrongpointFalls) {
    ASSERT_EQ(attack(other, 10).result["status"], 1);
    options.clock->advance(4 * kWeek);
    const Json::Value told = poll(other);
    EXPECT_EQ(told["cityArr"], parseJson("[10]"));
    EXPECT_LE(told["cityInfo"]["getGold"].asInt(), 6 * kDay / kMinute);
}

TEST_F(CityWarTest, EveryRivalHoldsOneStrongpointInACityAndFiveInAllAsPlayersMay) {
    ASSERT_EQ(attack(other, 4).result["status"], 1);
    for (int days = 0; days < kRivals && poll(other)["cityInfo"]["myCityNum"] == 1; ++days)
        options.clock->advance(kDay);
    std::map<std::string, std::set<int>> cities; // by who holds something there
    for (int city = 1; city <= 10; ++city)
        for (const Json::Value info = ask(me, "getCityDetails", {{"cityID", city}}).result["info"];
             const Json::Value& garrison : info)
            EXPECT_TRUE(cities[jsonText(garrison, "nickname")].insert(city).second) << "one in each city: " << city;
    for (const auto& [lord, held] : cities) EXPECT_LE(held.size(), unsigned(kCityTeams)) << lord;
}

TEST_F(CityWarTest, TheRankingsCountWhatEverybodyHolds) {
    ASSERT_EQ(attack(me, 10).result["status"], 1);
    const Json::Value ranks = ask(me, "getCityRank").result;
    int places = 0, rank = 0;
    for (const Json::Value& entry : ranks["playerDefendRank"]) {
        EXPECT_EQ(entry["rank"], ++rank);
        for (const char* score : {"score1", "score2", "score3"}) places += entry[score].asInt();
    }
    EXPECT_EQ(places, 10 * kStrongpoints);
    EXPECT_EQ(ranks["playerDefendRankMy"]["score3"], 1);
    EXPECT_GT(ranks["playerDefendRankMy"]["rank"], 0);
}

} // namespace
