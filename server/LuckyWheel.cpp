// The lucky wheel of the city. It runs in rounds of three days, and luck, draws and chests belong to one. The text
// "lucky_help" tells the odds of server_luckyWheel.
#include "server/LuckyWheel.h"

#include "data/GameIds.h"
#include "data/WheelRules.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"
#include "server/Wars.h"
#include "server/Wheel.h"

namespace {

constexpr const char *kPrizes = "server_luckyWheel", *kChests = "server_luckyWheelChests";
constexpr int kOneDraw = 1, kTenDrawsPrice = 9;
constexpr int kMilliseconds = 1000;
enum { kLocked, kClaimable, kClaimed };

Json::Value chestsOf(const Json::Value& progress) {
    const std::map<int, int> claimed = jsonIdSet(progress["claimed"]);
    Json::Value chests(Json::arrayValue);
    for (Json::Value chest : serverTable(kChests)) {
        const bool isReached = jsonInt(chest, "times") <= jsonInt(progress, "draws");
        const bool isClaimed = claimed.contains(static_cast<int>(chests.size()) + 1);
        chest["status"] = isClaimed ? kClaimed : isReached ? kClaimable : kLocked;
        chests.append(chest);
    }
    return chests;
}

// A screen that is still open from the former round shows what is gone.
bool isOfThisRound(const ServerCall& call) {
    return jsonLong(call.player["luckyWheel"], "round") == luckyWheelRound(call.now).number;
}

const ServesFunction tell("getTurnable", [](ServerCall& call) {
    const Json::Value& progress = luckyWheelOf(call.player, call.now);
    Json::Value result;
    result["luckyValue"] = jsonInt(progress, "luck");
    result["turntableTimes"] = jsonInt(progress, "draws");
    result["consumeGoodId"] = kWheelCharm;
    result["buyOneConsume"] = kOneDraw;
    result["buyTenConsume"] = kTenDrawsPrice;
    result["endTime"] = Json::Int64(luckyWheelRound(call.now).end * kMilliseconds);
    result["turnableChestArr"] = chestsOf(progress);
    for (const Json::Value& cell : serverTable(kPrizes))
        result["turntableGoods"][std::to_string(jsonInt(cell, "id"))]["goodid"] = cell["goodid"];
    return result;
});

const ServesFunction draw("turnable", [](ServerCall& call) {
    const int times = jsonInt(call.fields, "times");
    if (times != 1 && times != kTenDraws) return call.refuse("抽奖次数有误。");
    if (!hasOpened(call.player, CityFunction::luckyTurntable)) return call.refuse("君主等级不足。");
    if (!isOfThisRound(call)) return call.refuse("本轮转盘已经结束，请重新打开。");
    Json::Value result;
    if (!payGoods(call.player, {{kWheelCharm, times == 1 ? kOneDraw : kTenDrawsPrice}}, result))
        return call.refuse("招财符不足。");
    Json::Value& progress = call.player["luckyWheel"];
    for (int i = 0; i < times; ++i) {
        const Json::Value& cell = drawCell(serverTable(kPrizes), progress["luck"]);
        result["ids"].append(cell["id"]);
        giveGoods(call.player, goodsOfText(jsonText(cell, "goodid")), result);
    }
    countUp(progress, "draws", times);
    result["luckyValue"] = progress["luck"];
    result["turntableTimes"] = progress["draws"];
    return result;
});

const ServesFunction claimChest("turnableCountChest", [](ServerCall& call) {
    if (!isOfThisRound(call)) return call.refuse("本轮转盘已经结束，请重新打开。");
    Json::Value& progress = call.player["luckyWheel"];
    const Json::Value chests = chestsOf(progress);
    const int number = jsonInt(call.fields, "id");
    if (number < 1 || number > static_cast<int>(chests.size())) return call.refuse("没有此宝箱。");
    const Json::Value& chest = chests[number - 1];
    if (jsonInt(chest, "status") != kClaimable)
        return call.refuse(jsonInt(chest, "status") == kClaimed ? "此宝箱已经领取。" : "抽奖次数不足。");
    progress["claimed"].append(number);
    Json::Value result;
    giveGoods(call.player, goodsOfText(jsonText(chest, "goods")), result);
    result["turnableChestArr"] = chestsOf(progress);
    return result;
});

} // namespace

Round luckyWheelRound(long now) { return roundOf(kLuckyWheelDays * kDay, now); }

Json::Value& luckyWheelOf(Json::Value& player, long now) {
    Json::Value& progress = player["luckyWheel"];
    const long round = luckyWheelRound(now).number;
    if (progress.isNull() || jsonLong(progress, "round") != round) {
        progress = parseJson(R"({"luck": 0, "draws": 0, "claimed": []})");
        progress["round"] = Json::Int64(round);
    }
    return progress;
}
