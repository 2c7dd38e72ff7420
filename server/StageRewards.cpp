// What the campaign pays besides its battles: the star boxes of a chapter and the awards for
// cleared ones, each once. And the further tries that gold buys on a daily map.
#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Products.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"

namespace {

constexpr const char* kHadAlready = "奖励已经领取。";
constexpr const char* kNoSuchReward = "没有此奖励。";

const std::map<int, const char*> kStarBoxes = {{6, "reward1"}, {12, "reward2"}, {18, "reward3"}};
enum { kNormalAward = 1, kLuxuryAward = 2 };

bool lists(const Json::Value& numbers, int number) { return jsonIdSet(numbers).count(number) != 0; }

int mapOf(int warId) { return jsonInt(serverRow("net_map_war", "warid", warId), "mapid"); }

std::vector<int> warsOf(int mapId) {
    std::vector<int> warIds;
    for (const Json::Value& war : serverTable("net_map_war"))
        if (jsonInt(war, "mapid") == mapId) warIds.push_back(jsonInt(war, "warid"));
    return warIds;
}

// Of numbers that are kept by war id.
int sumOverMap(const Json::Value& counts, int mapId) {
    int sum = 0;
    for (const int warId : warsOf(mapId)) sum += jsonInt(counts, std::to_string(warId).c_str());
    return sum;
}

bool isCleared(const Json::Value& player, int mapId) {
    const std::vector<int> warIds = warsOf(mapId);
    return !warIds.empty() &&
           std::ranges::all_of(warIds, [&](int warId) { return lists(player["firstKillArr"], warId); });
}

const ServesFunction starBox("warWorldTreasureBox", [](ServerCall& call) {
    const int mapId = jsonInt(call.fields, "mapID"), stars = jsonInt(call.fields, "star");
    if (!kStarBoxes.count(stars)) return call.refuse(kNoSuchReward);
    const auto goods = goodsOfText(jsonText(serverRow("net_map_name", "mapid", mapId), kStarBoxes.at(stars)));
    if (goods.empty()) return call.refuse(kNoSuchReward);
    if (sumOverMap(call.player["warStar"], mapId) < stars) return call.refuse("星数不足。");
    Json::Value& opened = call.player["warWorldObj"][std::to_string(mapId)];
    if (lists(opened, stars)) return call.refuse(kHadAlready);
    opened.append(stars);
    Json::Value result;
    giveGoods(call.player, goods, result);
    return result;
});

Json::Value claimAward(ServerCall& call, const Json::Value& award, const std::string& pack) {
    const int kind = jsonInt(call.fields, "goodType");
    if (kind != kNormalAward && kind != kLuxuryAward) return call.refuse(kNoSuchReward);
    if (!isCleared(call.player, mapOf(jsonInt(award, "warId")))) return call.refuse("尚未通关此章。");
    if (kind == kLuxuryAward && jsonInt(call.player["record"], pack.c_str()) < 1) return call.refuse("尚未购买礼包。");
    Json::Value& received = call.player["warAwardObj"]["received"];
    Json::Value& kinds = received[std::to_string(jsonInt(award, "id"))];
    if (lists(kinds, kind)) return call.refuse(kHadAlready);
    kinds.append(kind);
    const Json::Value& goods = award[kind == kNormalAward ? "normal_good" : "luxury_good"];
    Json::Value result;
    result["received"] = received;
    giveGoods(call.player, {{jsonInt(goods, "good_id"), jsonInt(goods, "count")}}, result);
    return result;
}

const ServesFunction chapterAward("warAward", [](ServerCall& call) {
    for (const Json::Value& mode : serverTable("war_getitem_award"))
        for (const Json::Value& group : mode["stage"])
            for (const Json::Value& award : group["award"])
                if (jsonInt(award, "id") == jsonInt(call.fields, "id"))
                    return claimAward(call, award, jsonText(group, "charge_id"));
    return call.refuse(kNoSuchReward);
});

// A pack is only the right to a chapter's luxury awards.
const SellsProducts packs([](const ServerCall&, const std::string& id) -> std::optional<Product> {
    for (const Json::Value& mode : serverTable("war_getitem_award"))
        for (const Json::Value& group : mode["stage"])
            if (jsonText(group, "charge_id") == id) return Product{.limit = 1};
    return std::nullopt;
});

// Tries count for the whole map, whichever of its stages they were bought on.
const ServesFunction buyTry("dailyBuy", [](ServerCall& call) {
    const int warId = jsonInt(call.fields, "warID"), mapId = mapOf(warId);
    const Json::Value& map = serverRow("net_map_name", "mapid", mapId);
    Json::Value& bought = call.player["todayPlayNumObj"]["dailyBuyNum"];
    if (sumOverMap(bought, mapId) >= jsonInt(map, "buyCnt")) return call.refuse("今日购买次数已用完。");
    if (!takeGoods(call.player, {{kGold, jsonInt(map, "buyGold")}})) return call.refuse("元宝不足。");
    const std::string key = std::to_string(warId);
    countUp(bought, key);
    Json::Value result;
    result["gold"] = countOf(call.player, kGold);
    result["dailyBuyNum"] = bought;
    return result;
});

} // namespace
