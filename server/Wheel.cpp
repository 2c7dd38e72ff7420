// The wheel of the mall and of the treasure hunt. Its prizes and their weights are the rows
// of net_zhuanpan.
#include "server/Wheel.h"

#include "data/WheelRules.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"
#include "server/Treasures.h"

namespace {

constexpr int kLuckOfDraw = 50;

bool isRare(const Json::Value& cell) { return jsonInt(cell, "rare") == 1; }

// A general who joins is welcomed by a screen of his own.
void givePrize(Json::Value& player, const Json::Value& cell, Json::Value& result) {
    for (const auto& [goodsId, count] : goodsOfText(jsonText(cell, "goodid"))) {
        const int heroId = jsonInt(serverRow("dic_item", "good_id", goodsId), "heroid");
        if (heroId > 0 && !findGeneral(player, heroId)) result["heroes"].append(Json::objectValue)["goodID"] = goodsId;
        giveGoods(player, {{goodsId, count}}, result);
    }
}

void tellWeek(const Json::Value& player, Json::Value& result) {
    for (const char* member : {"weekLotteryCount", "weekLotteryChestArr"}) result[member] = player[member];
}

const ServesFunction prizes("getLottery", [](ServerCall& call) {
    Json::Value result;
    for (Json::Value cell : serverTable("net_zhuanpan")) {
        cell.removeMember("weight");
        result["net_zhuanpan"].append(cell);
    }
    tellWeek(call.player, result);
    return result;
});

const ServesFunction draw("lottery", [](ServerCall& call) {
    const int times = jsonInt(call.fields, "times");
    if (times != 1 && times != kTenDraws) return call.refuse("抽奖次数有误。");
    Json::Value result;
    if (!payGoods(call.player, {{kWheelPoints, times == 1 ? kOneDrawPoints : kTenDrawsPoints}}, result))
        return call.refuse("转盘积分不足。");
    for (int i = 0; i < times; ++i) {
        const Json::Value& cell = drawCell(serverTable("net_zhuanpan"), call.player["luck"]);
        result["ids"].append(cell["id"]);
        givePrize(call.player, cell, result);
    }
    countUp(call.player, "weekLotteryCount", times);
    result["luck"] = call.player["luck"];
    tellWeek(call.player, result);
    return result;
});

const ServesFunction claimChest("lotteryCountChest", [](ServerCall& call) {
    const Json::Value& chests = serverTable("net_zhuanpan_xiangzi");
    const int number = jsonInt(call.fields, "id");
    if (number < 1 || number > static_cast<int>(chests.size())) return call.refuse("没有此宝箱。");
    const Json::Value& chest = chests[number - 1];
    if (jsonInt(call.player, "weekLotteryCount") < jsonInt(chest, "times")) return call.refuse("本周抽奖次数不足。");
    if (jsonIdSet(call.player["weekLotteryChestArr"]).contains(number)) return call.refuse("此宝箱本周已领取。");
    call.player["weekLotteryChestArr"].append(number);
    Json::Value result;
    giveGoods(call.player, goodsOfText(jsonText(chest, "goods")), result);
    tellWeek(call.player, result);
    return result;
});

} // namespace

const Json::Value& drawCell(const Json::Value& cells, Json::Value& luck) {
    const int before = luck.isInt() ? luck.asInt() : 0;
    const Json::Value& cell = drawRow(cells, [before](const Json::Value& row) {
        return before < kFullLuck || isRare(row) ? jsonInt(row, "weight") : 0;
    });
    luck = isRare(cell) ? 0 : std::min(before + kLuckOfDraw, kFullLuck);
    return cell;
}
