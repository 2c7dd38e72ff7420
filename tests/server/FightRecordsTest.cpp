#include "server/FightRecords.h"

#include "model/JsonFields.h"
#include "server/SamplePlayers.h"
#include "tests/server/LocalServer.h"

namespace {

FightList ownList(const ServerCall& call) { return {"test", jsonText(call.player, "code")}; }

const ServesFunction keep("keepFightForTest", [](ServerCall& call) {
    Json::Value shown, first, second;
    shown["number"] = jsonInt(call.fields, "number");
    first["zdhf"] = "第一回合";
    second["zdhf"] = std::string(100'000, 'x');
    Json::Value result;
    result["id"] = keepFight(call.world, {ownList(call), {"test", rivalCode(0)}}, shown, {first, second}, call.now);
    return result;
});

const ServesFunction list("listFightsForTest", [](ServerCall& call) {
    Json::Value result;
    for (const Json::Value& fight : newestFights(call.world, ownList(call))) result["list"].append(fight);
    return result;
});

const ServesFunction replay("replayForTest", [](ServerCall& call) {
    Json::Value result;
    result["record"] = replayOf(call.world, ownList(call), jsonText(call.fields, "id"), jsonInt(call.fields, "round"));
    return result;
});

using FightRecordsTest = LocalServer;

TEST_F(FightRecordsTest, KeepsTheNewestAndTheirReplaysOverARestart) {
    CloudClient player = client();
    player.enter("player01", "刘玄德");
    const auto call = [&](const char* function, CloudClient::Fields fields) {
        fields.insert(fields.begin(), {"gameToken", player.gameToken});
        return player.call(function, fields).result;
    };
    std::vector<std::string> ids;
    for (int number = 0; number <= static_cast<int>(FightList::kMost); ++number)
        ids.push_back(jsonText(call("keepFightForTest", {{"number", number}}), "id"));

    restart();
    reconnect(player);
    const Json::Value fights = call("listFightsForTest", {})["list"];
    ASSERT_EQ(fights.size(), FightList::kMost);
    EXPECT_EQ(jsonInt(fights[0], "number"), static_cast<int>(FightList::kMost));
    EXPECT_EQ(fights[0]["id"], ids.back());
    EXPECT_EQ(call("replayForTest", {{"id", ids.back()}, {"round", 1}})["record"]["zdhf"], "第一回合");
    EXPECT_EQ(call("replayForTest", {{"id", ids.back()}, {"round", 2}})["record"]["zdhf"].asString().size(), 100'000u);
    for (const int round : {0, 3})
        EXPECT_TRUE(call("replayForTest", {{"id", ids.back()}, {"round", round}})["record"].isNull());
    EXPECT_TRUE(call("replayForTest", {{"id", ids.front()}, {"round", 1}})["record"].isNull()) << "the oldest has gone";
}

} // namespace
