// What is used from the backpack: chests, fragments and strengthen tickets.
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"
#include "server/StrengthenLevels.h"
#include "server/Treasures.h"

namespace {

enum UseKind { kOpenedInNumbers = 1, kTicket = 2, kOpenedSingly = 3 }; // an item's "canUse"
enum Outcome { kFailed, kRaised, kRaisedToLimit };
constexpr int kCertain = 100;

std::vector<int> numbersOf(const std::string& text) {
    std::vector<int> numbers;
    std::istringstream list(text);
    for (std::string number; std::getline(list, number, ',');) numbers.push_back(std::atoi(number.c_str()));
    return numbers;
}

int useKindOf(int goodsId) { return jsonInt(serverRow("dic_item", "good_id", goodsId), "canUse"); }

// What a chest offers, with the amounts: one of each where the chooser table names none.
std::map<int, int> offersOf(int chestId) {
    std::map<int, int> amounts = goodsOfText(jsonText(serverRow("dic_goodsSelect_item", "good_id", chestId), "goods"));
    if (useKindOf(chestId) == kOpenedSingly) return amounts;
    std::map<int, int> offers;
    if (useKindOf(chestId) == kOpenedInNumbers)
        for (const int goodsId : numbersOf(jsonText(serverRow("dic_bagList", "goodId", chestId), "list")))
            if (goodsId > 0) offers[goodsId] = std::max(amounts[goodsId], 1);
    return offers;
}

// The level to which a ticket brings a treasure; 0 when it is not for this level.
int levelAfter(const Json::Value& ticket, int level) {
    if (const int target = jsonInt(ticket, "level_to"); target > 0) return level < target ? target : 0;
    const std::vector<int> range = numbersOf(jsonText(ticket, "level_range"));
    return range.size() == 2 && range[0] <= level && level <= range[1] ? level + 1 : 0;
}

const ServesFunction selectGoods("selectGoods", [](ServerCall& call) {
    const int chestId = jsonInt(call.fields, "goodID");
    const std::map<int, int> offers = offersOf(chestId), choices = jsonIds(jsonMember(call.fields, "arr"));
    if (choices.empty()) return call.refuse("请先选择物品。");
    std::map<int, int> chosen;
    for (const auto& [position, goodsId] : choices) {
        if (!offers.contains(goodsId)) return call.refuse("所选物品有误。");
        chosen[goodsId] += offers.at(goodsId);
    }
    if (!takeGoods(call.player, {{chestId, static_cast<int>(choices.size())}})) return call.refuse("宝箱数量不足。");
    Json::Value result;
    result["goodID"] = chestId;
    result["count"] = countOf(call.player, chestId);
    giveGoods(call.player, chosen, result);
    return result;
});

const ServesFunction jewelleryComposed("jewelleryComposed", [](ServerCall& call) {
    const int productId = jsonInt(call.fields, "goodID"), count = jsonInt(call.fields, "count");
    const Json::Value& recipe = serverRow("net_suipian_make", "after", productId);
    const int fragmentId = jsonInt(recipe, "before"), each = jsonInt(recipe, "consume");
    if (each < 1 || count < 1) return call.refuse("无法合成该物品。");
    if (count > countOf(call.player, fragmentId) / each) return call.refuse("材料不足。");
    takeGoods(call.player, {{fragmentId, each * count}});
    Json::Value result;
    result["needGoodID"] = fragmentId;
    result["needGoodCount"] = countOf(call.player, fragmentId);
    giveGoods(call.player, {{productId, count}}, result);
    return result;
});

// A ticket with a "pct" may fail; that costs the ticket and nothing else.
const ServesFunction goodStrengthStraight("goodStrengthStraight", [](ServerCall& call) {
    const int ticketId = jsonInt(call.fields, "goodID");
    const Json::Value& ticket = serverRow("dic_bagList", "goodId", ticketId);
    Json::Value* treasure = findTreasure(call.player, jsonText(call.fields, "id"));
    if (!treasure || jsonInt(treasureDesign(*treasure), "treasure") < 1) return call.refuse(kNoSuchTreasure);
    if (jsonInt(*treasure, "tatter") != 0) return call.refuse(kTreasureIsBroken);
    const int level = jsonInt(*treasure, "goodSTlv"), limit = jsonInt(starRules(*treasure), "strengthen_limit");
    const int target = useKindOf(ticketId) == kTicket ? levelAfter(ticket, level) : 0;
    if (target == 0) return call.refuse("该宝物的强化等级不适用此券。");
    if (level >= limit) return call.refuse("该宝物已达强化上限。");

    Json::Value result;
    if (!pay(call, {{ticketId, 1}}, result)) return Json::Value();
    result["successType"] = kFailed;
    if (const int chance = jsonInt(ticket, "pct", kCertain); rollBelow(kCertain) >= chance) return result;
    setStrengthenLevel(*treasure, std::min(target, limit));
    result["successType"] = target < limit ? kRaised : kRaisedToLimit;
    result["goodSTlv"] = (*treasure)["goodSTlv"];
    result["sts"] = (*treasure)["sts"];
    result["CE"] = itemPower(*treasure);
    return result;
});

} // namespace
