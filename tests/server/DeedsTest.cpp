#include "server/Deeds.h"

#include "model/JsonFields.h"
#include "server/ServerFunctions.h"
#include "server/Wars.h"
#include "tests/server/LocalServer.h"

namespace {

constexpr long kSunday = 1704556800; // 7 January 2024, at midnight in China
const Json::Value kStudy = parseJson(R"({"deed": "study"})");

TEST(Deeds, CountForEverByTheDayAndByTheRound) {
    const Json::Value daily = parseJson(R"({"deed": "victories", "of": [3, 9]})"),
                      any = parseJson(R"({"deed": "victories"})");
    Json::Value player;
    const auto fight = [&](long day, int kind) {
        applyResets(player, kSunday + day * kDay);
        countDeed(player, "victories", 1, kind);
    };
    fight(0, 3);
    fight(1, 9);
    fight(1, 1);
    fight(3, 3);
    const struct {
        const char* what;
        Round round;
        int daily, any;
    } cases[] = {{"Sunday", roundOf(kDay, kSunday), 1, 1},
                 {"Monday", roundOf(kDay, kSunday + kDay), 1, 2},
                 {"the next week", roundOf(kWeek, kSunday + kDay), 2, 3},
                 {"three days of his own", roundOf(3 * kDay, kSunday + kDay, kSunday), 2, 3}};
    for (const auto& c : cases) {
        EXPECT_EQ(deedsDone(player, daily, c.round), c.daily) << c.what;
        EXPECT_EQ(deedsDone(player, any, c.round), c.any) << c.what;
    }
    for (long day = 4; day < 400; ++day) fight(day, 3);
    EXPECT_EQ(deedsDone(player, daily), 399);
}

// Two hours of study a day earn five points.
const FollowsDeeds bounty([](ServerCall& call) {
    if (jsonBool(call.player, "hunts") && deedsDone(call.player, kStudy, roundOf(kDay, call.now)) == 2)
        call.player["points"] = jsonInt(call.player, "points") + 5;
});
const ServesFunction study("test_study", [](ServerCall& call) {
    call.player["hunts"] = true;
    countDeed(call.player, "study");
    return jsonBool(call.fields, "fails") ? call.refuse("no") : Json::Value();
});
const ServesFunction rest("test_rest", [](ServerCall& call) {
    call.player["hunts"] = false;
    return call.player;
});

using DeedsOnServer = LocalServer;

TEST_F(DeedsOnServer, PayInTheCallThatFinishesThem) {
    CloudClient game = client();
    game.enter("liubei01", "刘玄德");
    const auto ask = [&](const char* function, bool fails = false) {
        return game.call(function, {{"gameToken", game.gameToken}, {"fails", fails}}).result;
    };
    for (const bool fails : {true, false, true, false}) ask("test_study", fails);
    EXPECT_EQ(jsonInt(ask("test_rest"), "points"), 5);
}

TEST_F(DeedsOnServer, CountVictoriesByTheKindOfMap) {
    for (const auto& [warId, kind] : {std::pair{101, 1}, {1101, 3}, {3001, 8}}) {
        Json::Value player;
        bookVictory(player, War::find(warId), 0);
        for (const char* deed : {"victories", "stages"}) {
            Json::Value row;
            row["deed"] = deed;
            row["of"] = kind;
            EXPECT_EQ(deedsDone(player, row), 1) << deed << " of " << warId;
        }
    }
}

TEST_F(DeedsOnServer, CountOnlyWhatWasDone) {
    CloudClient game = client();
    game.enter("liubei01", "刘玄德");
    const auto ask = [&](const char* function, CloudClient::Fields fields) {
        fields.insert(fields.begin(), {"gameToken", game.gameToken});
        return game.call(function, fields);
    };
    EXPECT_TRUE(jsonBool(ask("dayShopBuy", {{"goodID", 1}, {"lastTime", 0}}).result, "isUpdate")) << "the shelves anew";
    EXPECT_EQ(ask("playerBossWarVerification", {{"warID", 101}, {"heroes", parseJson("[1, 2, 3]")}}).status, 200)
        << "no boss";
    EXPECT_TRUE(jsonMember(ask("test_rest", {}).result, "deeds").empty());

    const auto buy = [&](const char* product) {
        const Json::Value order = ask("createOrder", {{"payType", "ALIPAY"}, {"id", product}}).result["payID"];
        ask("newIOSPay", {{"payID", order}, {"receipt", "receipt"}, {"tid", "1"}});
    };
    for (const char* product : {"gold_648", "gold_648", "vip_supplies"}) buy(product);
    ask("buyShopTwoGoldGoods", {{"name", "pack_first"}});
    ask("textbook", {{"heroID", 1}, {"arr", parseJson(R"([{"id": 1, "num": 2}, {"id": 3, "num": 1}])")}});
    const Json::Value deeds = ask("test_rest", {}).result["deeds"];
    EXPECT_EQ(jsonInt(deeds, "buyInMall"), 3) << "the VIP shop is another one";
    EXPECT_EQ(jsonInt(deeds, "study"), 3) << "each book";
}

} // namespace
