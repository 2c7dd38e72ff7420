#include "server/Wars.h"

#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Clock.h"
#include "server/ServerTables.h"
#include "tests/server/LocalServer.h"

namespace {

// The first chapter's last stage is won, and it has so many stars.
const ServesFunction endChapter("endChapterForTest", [](ServerCall& call) {
    call.player["LV"] = 99;
    call.player["firstKillArr"].append(108);
    call.player["warStar"]["101"] = call.fields["stars"];
    return Json::Value();
});

class Wars : public LocalServer {
protected:
    Wars() { player.enter("player01", "刘玄德"); }

    CloudClient::Reply start(int warId, const char* team = "[1,2]") {
        return player.call("VerificationWar",
                           {{"gameToken", player.gameToken}, {"warID", warId}, {"heroes", parseJson(team)}});
    }
    CloudClient::Reply report(const Json::Value& id, int outcome, int stars = 2) {
        return player.call("warSuccess", {{"gameToken", player.gameToken},
                                          {"id", id},
                                          {"arr", parseJson(R"({"1":{"atkNum":4,"exp":0},"3":{"atkNum":4}})")},
                                          {"consume", parseJson(R"({"801":2,"5002":100})")},
                                          {"s", outcome},
                                          {"star", stars},
                                          {"a_arr", parseJson(R"({"3":4,"21":9})")}});
    }
    Json::Value win(int warId, int stars = 2) { return report(start(warId).result["id"], 1, stars).result; }
    static std::map<int, int> goodsOf(const Json::Value& result) {
        std::map<int, int> goods;
        for (const Json::Value& record : result["goods"]) goods[jsonInt(record, "goodID")] += jsonInt(record, "count");
        return goods;
    }
    static bool isRefused(const CloudClient::Reply& reply) { return jsonInt(reply.body, "code") == 666; }

    CloudClient player = client();
};

TEST_F(Wars, OnlyABegunBattleCountsAndOnlyOnce) {
    EXPECT_TRUE(isRefused(report("guess", 1)));
    const Json::Value left = start(101).result["id"], id = start(101).result["id"];
    EXPECT_TRUE(isRefused(report(left, 1)));
    EXPECT_FALSE(isRefused(report(id, 1)));
    EXPECT_TRUE(isRefused(report(id, 1)));
}

TEST_F(Wars, StagesOpenInTurnAndOnceADay) {
    for (const char* team : {"[]", "[1,1]", "[1,9]"}) EXPECT_TRUE(isRefused(start(101, team))) << team;
    EXPECT_TRUE(isRefused(start(102)));
    EXPECT_TRUE(isRefused(start(1101))); // the lord's level
    EXPECT_TRUE(isRefused(player.call("VerificationWar",
                                      {{"gameToken", player.gameToken}, {"warID", 102}, {"heroes", parseJson("[1]")}},
                                      {{"drill", true}})));
    report(start(101).result["id"], -1);
    EXPECT_TRUE(isRefused(start(102)));
    win(101);
    EXPECT_FALSE(isRefused(start(102)));
    EXPECT_TRUE(isRefused(start(101)));
    options.clock->advance(kDay);
    EXPECT_FALSE(isRefused(start(101)));

    for (const int stars : {14, 15}) {
        player.call("endChapterForTest", {{"gameToken", player.gameToken}, {"stars", stars}});
        EXPECT_EQ(isRefused(start(201)), stars < 15) << "the hard chapter, with " << stars;
    }
}

TEST_F(Wars, WhatNoModeHasOpenedIsClosedAndNobodyStandsInATeamTwice) {
    for (const int warId : {4000, 6101, 6303, 7120, 50401, 200201}) EXPECT_TRUE(isRefused(start(warId))) << warId;
    EXPECT_TRUE(isRefused(start(4101, "[1,1]")));
    EXPECT_FALSE(isRefused(start(4101, "[1]")));
}

TEST_F(Wars, ALadderCountsItsOwnBattlesAlone) {
    const std::string offer = jsonText(player.call("arenaGetInfo", {{"gameToken", player.gameToken}}).result, "id");
    const auto challenge = [&, this] {
        return player.call("arenaVerificationWar", {{"gameToken", player.gameToken},
                                                    {"id", offer},
                                                    {"step", 3},
                                                    {"fightHeroes", parseJson("[1]")},
                                                    {"fightUseType", 1}});
    };
    const auto reportTo = [this](const char* ladder, const CloudClient::Reply& begun) {
        return player.call(ladder, {{"gameToken", player.gameToken}, {"id", begun.result["id"]}, {"s", 1}});
    };
    EXPECT_TRUE(isRefused(reportTo("arenaWarSuccess", start(4101, "[1]"))));
    const CloudClient::Reply duel = challenge();
    for (const char* other : {"gloriousWarSuccess", "highWarSuccess", "warSuccess", "successGauntletWars"})
        EXPECT_TRUE(isRefused(reportTo(other, duel))) << other;
    EXPECT_FALSE(isRefused(reportTo("arenaWarSuccess", duel)));
    EXPECT_TRUE(isRefused(challenge())) << "the offer ends with the fight";
}

TEST_F(Wars, AVictoryPaysTeachesAndCostsTheItemsUsed) {
    const Json::Value lost = report(start(101).result["id"], -1).result;
    EXPECT_FALSE(lost.isMember("goods") || lost.isMember("newGoods"));
    EXPECT_EQ(jsonInt(lost["newHeroes"][0], "lv"), 1);

    const Json::Value won = win(101);
    EXPECT_EQ(goodsOf(won), (std::map<int, int>{{801, 1}, {5002, 300}, {5003, 50}, {5005, 100}}));
    EXPECT_EQ(jsonInt(won, "silver"), 20300);
    EXPECT_EQ(won["newGoods"], parseJson(R"([{"id":"801","count":3}])"));
    // Six blows of 31 pay for the level that costs 100. The third general stayed at home.
    Json::Value taught = won["newHeroes"];
    EXPECT_EQ(jsonInt(taught[0]["gear"]["one"], "EXP"), 8) << "the weapon learns, too";
    for (Json::Value& general : taught) general.removeMember("gear");
    EXPECT_EQ(taught, parseJson(R"([{"heroID":1,"lv":2,"EXP":86},{"heroID":2,"lv":1,"EXP":0}])"));

    options.clock->advance(kDay);
    EXPECT_FALSE(goodsOf(win(101, 1)).count(5003));
    const Json::Value feats = player.call("GameTimer", {{"gameToken", player.gameToken}}).result["achievement"];
    EXPECT_EQ(jsonInt(feats["3"], "num"), 12);
    EXPECT_EQ(jsonInt(feats["1"], "num"), 1);
    EXPECT_FALSE(feats.isMember("21"));
}

TEST_F(Wars, RewardsGrowWithEnemiesWhoFollowTheTeam) {
    const War elite = War::find(1103);
    const Json::Value player = parseJson(R"({"LV": 80, "heroes": [{"heroID": 1, "lv": 85}, {"heroID": 2, "lv": 80},
        {"heroID": 3, "lv": 75}, {"heroID": 4, "lv": 50}, {"heroID": 5, "lv": 10}]})");
    const struct {
        std::vector<int> team;
        int level, silver;
    } kCases[] = {{{5}, 35, 50000}, {{4, 5}, 35, 50000}, {{4}, 50, 95000}, {{}, 80, 185000}}; // nobody: a sweep
    for (const auto& [team, level, silver] : kCases) {
        EXPECT_EQ(enemyLevel(player, elite, team), level);
        Json::Value paid = player, result;
        payWar(paid, elite, level, result);
        EXPECT_EQ(countOf(paid, 5002), silver) << level;
    }
    EXPECT_EQ(enemyLevel(player, War::find(606)), 58) << "a stage of the campaign stays as it is";
}

TEST_F(Wars, AGeneralStopsAtHisGrade) {
    Json::Value general = parseJson(R"({"heroID":1,"lv":19,"EXP":0,"quality":1})");
    teachGeneral(general, 1000000);
    EXPECT_EQ(general["lv"], 20);
    general["quality"] = 2;
    teachGeneral(general, 0);
    EXPECT_EQ(general["lv"], 21);
}

TEST_F(Wars, AGeneralAmongTheGoodsIsNamedWhenHeJoins) {
    const auto& items = serverTable("dic_item");
    const auto card =
        std::find_if(items.begin(), items.end(), [](const auto& item) { return jsonInt(item, "heroid"); });
    ASSERT_NE(card, items.end());
    Json::Value record, first, second;
    giveGoods(record, {{jsonInt(*card, "good_id"), 1}}, first);
    giveGoods(record, {{jsonInt(*card, "good_id"), 1}}, second);
    EXPECT_EQ(first["hero"][0]["heroID"], (*card)["heroid"]);
    EXPECT_FALSE(second.isMember("hero"));
}

} // namespace
