#include "server/FormerGoods.h"

#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/ServerTables.h"

namespace {

constexpr const char* kRowsBehind = "formerGoods";

bool isFormer(const Json::Value& row, int goodsId) {
    return goodsId >= jsonInt(row, "first") && goodsId <= jsonInt(row, "last");
}

// A remainder counts in full.
std::map<int, int> replaced(const Json::Value& row, const std::map<int, int>& goods) {
    const int each = jsonInt(row, "each", 1);
    std::map<int, int> present;
    for (const auto& [goodsId, count] : goods) {
        if (isFormer(row, goodsId))
            present[jsonInt(row, "now")] += (count + each - 1) / each * jsonInt(row, "count", 1);
        else
            present[goodsId] += count;
    }
    return present;
}

void replaceOwned(Json::Value& player, const Json::Value& row) {
    std::map<int, int> owned;
    for (int goodsId = jsonInt(row, "first"); goodsId <= jsonInt(row, "last"); ++goodsId)
        if (const int count = countOf(player, goodsId); count > 0) owned[goodsId] = count;
    Json::Value unused;
    takeGoods(player, owned);
    for (const auto& [goodsId, _] : owned) player["specialGoods"].removeMember(std::to_string(goodsId));
    giveGoods(player, replaced(row, owned), unused);
}

void replaceInMails(Json::Value& player, const Json::Value& row) {
    for (Json::Value& mail : player["mails"]) {
        std::map<int, int> goods;
        for (const Json::Value& entry : mail["goods"]) goods[jsonInt(entry, "goodID")] += jsonInt(entry, "count");
        mail["goods"] = goodsRecords(replaced(row, goods));
    }
}

} // namespace

void replaceFormerGoods(Json::Value& player) {
    const Json::Value& rows = serverTable("server_formerGoods");
    for (int row = jsonInt(player, kRowsBehind); row < static_cast<int>(rows.size()); ++row) {
        replaceOwned(player, rows[row]);
        replaceInMails(player, rows[row]);
    }
    player[kRowsBehind] = rows.size();
}
