// The athletics ladder between two people, as the server keeps it.
#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Clock.h"
#include "server/SamplePlayers.h"
#include "tests/server/LocalServer.h"

namespace {

const ServesFunction drill("drillForTest", [](ServerCall& call) {
    for (Json::Value& general : call.player["heroes"]) {
        general["lv"] = 40;
        promoteToHisLevel(general);
    }
    return Json::Value(Json::objectValue);
});

// To that rank, with gold for new opponents, and having fought so often today.
const ServesFunction climb("climbForTest", [](ServerCall& call) {
    Json::Value& ladder = call.world.shared("athletics")["ladder"];
    ladder[jsonInt(call.fields, "rank") - 1].swap(*std::find(ladder.begin(), ladder.end(), call.player["code"]));
    call.player["today"]["athleticsFights"] = jsonInt(call.fields, "fights");
    Json::Value result;
    giveGoods(call.player, {{kGold, 1000}}, result);
    return result;
});

const ServesFunction wins("rivalsWinsForTest", [](ServerCall& call) {
    Json::Value result;
    for (const Json::Value* player : call.world.players())
        if (isRival(jsonText(*player, "code")))
            countUp(result, "wins", jsonInt((*player)["thisWeek"], "athleticsWins"));
    return result;
});

class AthleticsLadder : public LocalServer {
protected:
    static Json::Value ask(CloudClient& who, const char* function, CloudClient::Fields fields = {}) {
        fields.insert(fields.begin(), {"gameToken", who.gameToken});
        const CloudClient::Reply reply = who.call(function, fields);
        return reply.status == 200 ? reply.result : reply.body["error"];
    }
    static Json::Value look(CloudClient& who) { return ask(who, "getMyBloodInfo", {{"flag", 0}}); }
    static Json::Value challenge(CloudClient& who, int position, const std::string& name) {
        return ask(who, "startBloodF",
                   {{"pos", position},
                    {"nickname", name},
                    {"fightHeroObj", parseJson(R"({"1":[1],"2":[2],"3":[3]})")},
                    {"fightFormation", parseJson("[1,2,3]")}});
    }
    static Json::Value latest(CloudClient& who, int type) {
        return ask(who, "myBloodRecord", {{"type", type}})["list"][0];
    }
    // What the mails about his rank brought.
    static std::vector<int> payOf(CloudClient& who) {
        std::vector<int> coins;
        const Json::Value mails = ask(who, "getAllEmail")["allEmail"];
        for (const Json::Value& mail : mails)
            if (mail["title"] == "比武排名奖励") coins.push_back(mail["goods"][0]["count"].asInt());
        return coins;
    }

    CloudClient above = client(), below = client();
};

TEST_F(AthleticsLadder, AVictoryMovesBothAndIsPaidInTheEvening) {
    above.enter("liubei01", "刘玄德");
    const int rank = look(above)["myRank"].asInt();
    below.enter("caocao01", "曹孟德");
    ask(below, "drillForTest");
    const Json::Value before = look(below);
    ASSERT_EQ(before["myRank"], rank + 1);
    ASSERT_EQ(before["enemy"]["3"]["name"], "刘玄德");
    EXPECT_EQ(challenge(below, 3, "孙仲谋")["refresh"], 1) << "somebody else than he was shown";
    EXPECT_EQ(look(below)["fightHeroObj"], parseJson(R"({"1":[1],"2":[2],"3":[3]})")) << "the teams are kept";

    const Json::Value fought = challenge(below, 3, "刘玄德");
    ASSERT_EQ(fought["status"], 1) << fought;
    EXPECT_EQ(fought["fighterF"]["rank"], rank + 1) << "the rank before the fight";
    EXPECT_EQ(fought["dayLeftCount"], before["leftCount"].asInt() - 1);
    EXPECT_EQ(look(below)["myRank"], rank);
    EXPECT_EQ(look(above)["myRank"], rank + 1);

    const Json::Value won = latest(below, 1), lost = latest(above, 2);
    EXPECT_EQ(won["id"], lost["id"]);
    EXPECT_EQ(won["rankChange"], 1);
    EXPECT_EQ(lost["rankChange"], -1);
    for (CloudClient* reader : {&below, &above})
        for (const int round : {1, 2, 3})
            EXPECT_GT(ask(*reader, "bloodReplay", {{"warid", won["id"]}, {"num", round}})["zdhf"].size(), 0u);

    options.clock->advance(look(below)["second"].asInt());
    const int coins = look(below)["rankRewardCount"].asInt();
    EXPECT_EQ(payOf(below), std::vector{coins});
    EXPECT_TRUE(payOf(above).empty()) << "he has never challenged anybody";
    options.clock->advance(kHour);
    look(above);
    EXPECT_EQ(payOf(below).size(), 1u);

    look(below); // rivals have come for his rank
    ask(below, "climbForTest", {{"rank", 1}});
    ask(above, "climbForTest", {{"rank", 2}});
    look(below);
    EXPECT_EQ(challenge(below, 1, "刘玄德")["status"], 1);
    EXPECT_EQ(look(below)["myRank"], 1) << "he stood higher already";
}

TEST_F(AthleticsLadder, ADefeatCostsARestAndRivalsComeForTheDefence) {
    above.enter("liubei01", "刘玄德");
    ask(above, "drillForTest");
    const int rank = look(above)["myRank"].asInt();
    below.enter("caocao01", "曹孟德");
    look(below);
    const Json::Value lost = challenge(below, 3, "刘玄德");
    ASSERT_EQ(lost["status"], -1) << lost;
    EXPECT_EQ(lost["rankChange"], 0);
    EXPECT_GT(lost["fightTime"], 0);
    EXPECT_FALSE(challenge(below, 3, "刘玄德").isObject()) << "refused while they rest";
    options.clock->advance(lost["fightTime"].asInt());
    EXPECT_TRUE(challenge(below, 3, "刘玄德").isObject());

    // However long he was away, a day's attacks are all.
    options.clock->advance(10 * kDay);
    const int after = look(above)["myRank"].asInt();
    const Json::Value attacks = ask(above, "myBloodRecord", {{"type", 2}})["list"];
    EXPECT_EQ(attacks.size(), 2u + 3u);
    int moved = 0;
    for (const Json::Value& attack : attacks) {
        moved -= attack["rankChange"].asInt();
        EXPECT_GE(attack["updatedAt"], 0);
    }
    EXPECT_EQ(after, rank + moved);

    ask(below, "climbForTest", {{"rank", 10}}); // all who come are stronger
    look(below);
    const auto week = Json::Int64(options.clock->now() - roundOf(kWeek, options.clock->now()).start);
    int lostThisWeek = 0;
    for (CloudClient* defender : {&above, &below}) {
        const Json::Value met = ask(*defender, "myBloodRecord", {{"type", 2}})["list"];
        for (const Json::Value& attack : met) lostThisWeek += attack["status"] == 1 && attack["updatedAt"] < week;
    }
    EXPECT_GT(lostThisWeek, 0);
    EXPECT_EQ(ask(above, "rivalsWinsForTest")["wins"], lostThisWeek) << "as his opponents read it";
}

TEST_F(AthleticsLadder, WhoseAccountCantBeReadKeepsHisRankAndIsOfferedToNobody) {
    above.enter("liubei01", "刘玄德");
    look(above);
    ask(above, "climbForTest", {{"rank", 7}});
    below.enter("caocao01", "曹孟德");
    look(below);
    ask(below, "climbForTest", {{"rank", 8}});
    {
        const Unreadable account(accountFile("liubei01"));
        restart();
        reconnect(below);
        const Json::Value info = look(below);
        EXPECT_EQ(info["myRank"], 8);
        ASSERT_EQ(info["enemy"].size(), 3u);
        for (const Json::Value& enemy : info["enemy"]) EXPECT_NE(enemy["name"], "刘玄德");
    }
    restart();
    reconnect(above);
    EXPECT_EQ(look(above)["myRank"], 7);
}

TEST_F(AthleticsLadder, EachChangeBringsOthersAtTheTop) {
    const long now = options.clock->now();
    options.clock->advance(startOfDay(now) + kDay - now);
    above.enter("liubei01", "刘玄德");
    look(above);
    for (const int rank : {1, 2, 3, 4, 9}) {
        ask(above, "climbForTest", {{"rank", rank}});
        std::set<std::string> former;
        for (const int flag : {0, 1, 1, 1}) {
            const Json::Value info = ask(above, "getMyBloodInfo", {{"flag", flag}});
            std::set<std::string> names;
            for (const Json::Value& enemy : info["enemy"]) names.insert(enemy["name"].asString());
            EXPECT_EQ(names.size(), 3u) << rank;
            EXPECT_NE(names, former) << rank;
            former = names;
            options.clock->advance(180); // until he may change them again
        }
    }
    ask(above, "climbForTest", {{"rank", 9}, {"fights", 5}});
    EXPECT_FALSE(ask(above, "getMyBloodInfo", {{"flag", 1}}).isObject()) << "he couldn't challenge them any more";
}

TEST_F(AthleticsLadder, WhoeverHasDeletedHisAccountLeavesHisRank) {
    above.enter("liubei01", "刘玄德");
    const int rank = look(above)["myRank"].asInt();
    below.enter("caocao01", "曹孟德");
    EXPECT_EQ(look(below)["myRank"], rank + 1);
    const std::string form = "username=liubei01&password=secret1";
    above.send("POST /userLogout HTTP/1.1\r\nContent-Length: " + std::to_string(form.size()) + "\r\n\r\n" + form);
    EXPECT_EQ(look(below)["myRank"], rank);
}

} // namespace
