#include "server/Belongings.h"

#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/DaySums.h"
#include "server/Deeds.h"
#include "server/ServerTables.h"
#include "tests/Paths.h"

namespace {

enum { kStone = 5012, kGeneralCard = 7504, kSoulStone = 5172 };

TEST(ServerBelongings, ComeAndGoAsTheClientBooksThem) {
    ServerTables::use(sourceFolder() + "/build/game/game/json/");
    Json::Value player =
        parseJson(R"({"LV": 1, "EXP": 0, "silver": 50, "heroes": [], "goods": [], "specialGoods": {}})");
    Json::Value result;
    giveGoods(player, goodsOfText("5002,300|5005,58|5012,4|1,2|7504,1|999999,1"), result);
    EXPECT_EQ(countOf(player, kSilver), 350);
    EXPECT_EQ(jsonInt(result, "silver"), 350) << "replies tell the total";
    EXPECT_EQ(countOf(player, kStone), 4);
    EXPECT_EQ(jsonInt(player, "LV"), 2) << "40 of 58 go into the second level";
    EXPECT_EQ(countOf(player, kLordExp), 18);
    ASSERT_EQ(player["goods"].size(), 2u);
    EXPECT_NE(player["goods"][0]["id"], player["goods"][1]["id"]) << "each sword is one of its own";
    EXPECT_TRUE(findGeneral(player, 4));
    EXPECT_EQ(result["goods"].size(), 6u);
    Json::Value again;
    giveGoods(player, {{kGeneralCard, 2}}, again);
    EXPECT_EQ(player["heroes"].size(), 1u);
    EXPECT_EQ(countOf(player, kSoulStone), 10) << "whoever comes again comes as soul stones";
    EXPECT_EQ(again["goods"], goodsRecords({{kSoulStone, 10}}));
    EXPECT_FALSE(again.isMember("hero"));

    const Json::Value before = player;
    EXPECT_FALSE(takeGoods(player, {{kSilver, 10}, {kGold, 1}}));
    EXPECT_FALSE(takeGoods(player, {{kSilver, -10}}));
    EXPECT_EQ(player, before) << "all or nothing";
    EXPECT_TRUE(takeGoods(player, {{kSilver, 350}, {kStone, 1}}));
    EXPECT_EQ(countOf(player, kSilver), 0);
    EXPECT_EQ(countOf(player, kStone), 3);
}

TEST(ServerBelongings, SumsEndWhereTheClientStopsReading) {
    ServerTables::use(sourceFolder() + "/build/game/game/json/");
    Json::Value player = parseJson(R"({"silver": 2147483547, "specialGoods": {"5012": 999999000}})"), result;
    giveGoods(player, {{kSilver, 500}, {kStone, 2000}}, result);
    EXPECT_EQ(countOf(player, kSilver), 999999999);
    EXPECT_EQ(countOf(player, kStone), 999999999);
}

TEST(ServerBelongings, SpentGoldIsSummedUpByTheDay) {
    Json::Value player = parseJson(R"({"gold": 100, "silver": 100})");
    const struct { int day, gold; } purchases[] = {{100, 20}, {100, 10}, {101, 5}, {161, 1}, {162, 200}};
    for (const auto& [day, gold] : purchases) {
        player["resetDay"] = day;
        takeGoods(player, {{kGold, gold}, {kSilver, 1}});
    }
    const Json::Value& days = player["deedDays"]["spendGold"];
    EXPECT_EQ(days, parseJson(R"({"100": 30, "101": 5, "161": 1})"));
    EXPECT_EQ(sumOfDays(days, 101, 161), 6);
    player["resetDay"] = 162;
    takeGoods(player, {{kGold, 2}});
    EXPECT_FALSE(days.isMember("100")) << "two months ago";
    EXPECT_EQ(deedsDone(player, parseJson(R"({"deed": "spendGold"})")), 38);
}

} // namespace
