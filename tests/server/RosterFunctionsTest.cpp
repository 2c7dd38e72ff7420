// Recruiting and line-ups, as the server keeps them.
#include "model/GeneralLimits.h"
#include "model/JsonFields.h"
#include "model/TeamCost.h"
#include "server/Belongings.h"
#include "server/Clock.h"
#include "server/LineUps.h"
#include "server/Roles.h"
#include "server/SamplePlayers.h"
#include "server/ServerTables.h"
#include "server/Treasures.h"
#include "tests/server/LocalServer.h"

namespace {

constexpr int kSword = 1;

// With two swords and nothing else.
const ServesFunction arm("armForTest", [](ServerCall& call) {
    Json::Value result;
    call.player["goods"].clear();
    giveGoods(call.player, {{kSword, 2}}, result);
    return result;
});

const ServesFunction lose("loseForTest", [](ServerCall& call) {
    removeTreasure(call.player, jsonText(call.fields, "id"));
    return Json::Value(Json::objectValue);
});

// The sword in which the lord stands in the arena's defence.
const ServesFunction defend("defendForTest", [](ServerCall& call) {
    const Json::Value side = describeSide(call.player, {{1}}, "arena");
    Json::Value result;
    for (const Json::Value& item : side["goods"]) result["sword"] = item["id"];
    return result;
});

class RosterFunctions : public LocalServer {
protected:
    RosterFunctions() { me.enter("liubei01", "刘玄德"); }
    // The refusal's text, or "" after a success.
    static std::string refusal(const CloudClient::Reply& reply) { return jsonText(reply.body, "error"); }
    static CloudClient::Reply ask(CloudClient& who, const char* function, CloudClient::Fields fields) {
        fields.insert(fields.begin(), {"gameToken", who.gameToken});
        return who.call(function, fields);
    }
    CloudClient me = client();
};

TEST_F(RosterFunctions, NobodyIsRecruitedTwiceTooEarlyOrUnpaid) {
    const struct {
        int type, heroId;
        const char* reason;
    } cases[] = {{2, 1, "已拥有"}, {2, 61, "无法"}, {3, 6, "无法"}, {2, 16, "通关"}, {1, 433, "通关"}};
    for (const auto& c : cases)
        EXPECT_NE(refusal(ask(me, "recruit", {{"type", c.type}, {"heroID", c.heroId}})).find(c.reason),
                  std::string::npos)
            << c.heroId;
    std::string last;
    for (const int heroId : {4, 5, 6, 7, 8}) last = refusal(ask(me, "recruit", {{"type", 2}, {"heroID", heroId}}));
    EXPECT_EQ(last, "元宝不足。");
}

TEST_F(RosterFunctions, AChallengerMeetsTheDefenceThatWasSaved) {
    options.clock->advance(leftOf(kWeek, options.clock->now()) + 13 * kHour); // when line-ups are set
    const auto save = [](CloudClient& who, int formation, const char* team) {
        return refusal(ask(who, "highSaveFormation", {{"type", formation}, {"posObj", parseJson(team)}}));
    };
    for (const char* wrong : {"{}", R"({"1":3,"2":3})", R"({"1":3,"2":25})"})
        EXPECT_NE(save(me, 1, wrong), "") << wrong;
    EXPECT_NE(save(me, 99, R"({"1":3})"), "");
    EXPECT_EQ(save(me, 4, R"({"1":3,"2":1})"), "");

    CloudClient other = client();
    other.enter("caocao01", "曹孟德");
    EXPECT_EQ(save(other, 1, R"({"1":1})"), "");
    options.clock->advance(kDay);
    const std::string round = std::to_string(roundOf(kWeek, options.clock->now()).number);
    const auto challenge = [&round](CloudClient& who) {
        return ask(
            who, "highEnterWar",
            {{"id", round}, {"nickname", "刘玄德"}, {"fightHeroes", parseJson(R"({"1":2})")}, {"fightUseType", 1}});
    };
    const CloudClient::Reply begun = challenge(other);
    EXPECT_EQ(refusal(begun), "");
    const Json::Value defence = begun.result["stepF"];
    EXPECT_EQ(defence["pos"], parseJson("[3, 1]"));
    EXPECT_EQ(defence["type"], 4);
    EXPECT_EQ(defence["heroes"].size(), 2u);
    EXPECT_NE(refusal(challenge(me)), "");
}

TEST_F(RosterFunctions, ADefenceWearsWhatIsWornElsewhereUntilItIsChangedThere) {
    const Json::Value swords = ask(me, "armForTest", {}).result["goods"];
    ASSERT_EQ(swords.size(), 2u);
    const std::string first = jsonText(swords[0], "id"), second = jsonText(swords[1], "id");
    const auto change = [this](const char* function, const std::string& item, int operation) {
        EXPECT_EQ(refusal(ask(me, function, {{"heroID", 1}, {"id", item}, {"s", operation}})), "");
    };
    const auto sword = [this] {
        const Json::Value shown = ask(me, "arenaGetFormation", {}).result["goodObj"]["1"];
        std::string worn;
        for (const std::string& item : shown.getMemberNames())
            if (shown[item] == 1) worn = item;
        EXPECT_EQ(worn, jsonText(ask(me, "defendForTest", {}).result, "sword")) << "shown, and fought with";
        return worn;
    };
    constexpr int kPutOn = 1, kTakeOff = 2;
    EXPECT_EQ(sword(), "");
    for (const std::string& item : {first, second}) {
        change("equipment", item, kPutOn);
        EXPECT_EQ(sword(), item);
    }
    change("deployArenaGoods", second, kTakeOff);
    EXPECT_EQ(sword(), "") << "though it was all that they wore";
    change("equipment", first, kPutOn);
    EXPECT_EQ(sword(), first) << "only the other one was taken off";
    change("deployArenaGoods", second, kPutOn);
    change("deployArenaGoods", first, kTakeOff);
    EXPECT_EQ(sword(), second);
    ask(me, "loseForTest", {{"id", second}});
    EXPECT_EQ(sword(), first) << "nothing of the defence's own is left";
}

TEST_F(RosterFunctions, TheTrialTowerTellsWhatIsWornThereOnceItsOwnIsTakenOff) {
    const Json::Value swords = ask(me, "armForTest", {}).result["goods"];
    const Json::Value own = swords[0]["id"], towers = swords[1]["id"];
    ask(me, "equipment", {{"heroID", 1}, {"id", own}, {"s", 1}});
    constexpr int kPutOn = 0, kTakeOff = 1;
    std::map<Json::Value, int> wearers;
    for (const int operation : {kPutOn, kTakeOff}) {
        wearers.clear();
        const CloudClient::Reply reply =
            ask(me, "equipGauntletGoods", {{"type", operation}, {"heroID", 1}, {"id", towers}});
        for (const Json::Value& worn : reply.result["goods"]) wearers[worn["id"]] = worn["heroID"].asInt();
        EXPECT_EQ(wearers[towers], operation == kPutOn ? 1 : 0);
    }
    EXPECT_EQ(wearers[own], 1);
}

TEST_F(RosterFunctions, ADefenceGoesOnWithoutWhoHasBegunToServe) {
    Json::Value player = veteranRecord(1, 0);
    const int vice = 7, main = 8;
    player["lineUps"]["arena"]["pos"] = parseJson("[7, 1]");
    EXPECT_EQ(defenceOf(player, "arena").heroIds, (std::vector<int>{vice, 1}));
    (*findGeneral(player, vice))["servantObj"]["1"] = main;
    EXPECT_EQ(defenceOf(player, "arena").heroIds, std::vector<int>{1});
    player["lineUps"]["arena"]["pos"] = parseJson("[7]");
    EXPECT_EQ(defenceOf(player, "arena").heroIds.size(), LineUp::kPlaces);
}

TEST_F(RosterFunctions, AProposedTeamIsFullAndNoDearerThanTheRosterAllows) {
    Json::Value player = emptyPlayer("刘玄德", "liubei", 1, 0);
    const std::set<int> dearest = {25, 433, 434, 435};
    for (const int heroId : {25, 433, 434, 435, 1, 2, 3, 4, 5, 6, 8, 9, 10, 12, 13, 14, 19}) {
        addGeneral(player, heroId, dearest.contains(heroId) ? 100 : 90);
        promoteToHisLevel(*findGeneral(player, heroId));
    }
    const auto costOf = [&player](const std::vector<int>& team) {
        int cost = 0;
        for (const int heroId : team)
            cost += serverRow("dic_hero", "hid", heroId)["cost"].asInt() +
                    gradeCost((*findGeneral(player, heroId))["quality"].asInt());
        return cost;
    };
    const std::vector<int> strongest = strongestGenerals(player, SIZE_MAX);
    ASSERT_GT(costOf(strongestGenerals(player, LineUp::kPlaces)), kMostTeamCost);
    std::vector<std::vector<int>> teams = strongestTeams(player, 3);
    teams.push_back(defenceOf(player, "arena").heroIds);
    for (const std::vector<int>& team : teams) {
        EXPECT_EQ(team.size(), LineUp::kPlaces);
        EXPECT_LE(costOf(team), kMostTeamCost);
    }
    EXPECT_EQ(teams.back()[0], strongest[0]);
    EXPECT_EQ(defenceOf(player, "glorious").heroIds, withinGrades(strongest)) << "there the grades alone count";
}

TEST_F(RosterFunctions, TheArenasStepsGoFromStrongToWeak) {
    int former = INT_MAX;
    for (int step = 1; step <= 4; ++step) {
        const std::string offer = jsonText(ask(me, "arenaGetInfo", {}).result, "id");
        const CloudClient::Reply reply =
            ask(me, "arenaVerificationWar",
                {{"id", offer}, {"step", step}, {"fightHeroes", parseJson(R"({"1":2})")}, {"fightUseType", 1}});
        EXPECT_EQ(refusal(reply).empty(), step <= 3);
        EXPECT_LT(jsonInt(reply.result["stepF"], "CE"), former);
        former = jsonInt(reply.result["stepF"], "CE");
    }
}

} // namespace
