// Levelling a treasure up, giving it its next star, and mending a broken one.
#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "model/TreasureExp.h"
#include "server/Belongings.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"
#include "server/Treasures.h"

namespace {

constexpr const char* kUnfitMaterial = "所选材料不可使用。";

bool hasLevels(const Json::Value& treasure) {
    return !serverRow("dic_canLevelUp", "good_id", jsonInt(treasure, "goodID")).isNull();
}

TreasureExp expOf(const Json::Value& treasure) {
    TreasureExp state{{}, treasureLevel(treasure), jsonInt(jsonMember(treasure, "goodExpLv"), "exp")};
    std::istringstream steps(jsonText(starRules(treasure), "exp_list"));
    for (std::string step; std::getline(steps, step, ',');) state.steps.push_back(std::stoi(step));
    return state;
}

// --- level-up -------------------------------------------------------------------

bool canBeFed(const Json::Value& treasure) {
    const Json::Value& design = treasureDesign(treasure);
    return !jsonInt(design, "dianfeng") && shownStar(design) >= 1 && shownStar(design) <= kHighestFedStar;
}

// False for what is no experience item, for none of one, and for one that is named twice.
bool readExpItems(const Json::Value& named, TreasureFeed& feed, Cost& cost) {
    for (const Json::Value& entry : named) {
        const int goodsId = jsonInt(entry, "goodID"), count = jsonCount(entry, "count");
        const Json::Value& item = serverRow("net_exp_item", "good_id", goodsId);
        if (item.isNull() || count < 1 || !cost.emplace(goodsId, count).second) return false;
        feed.addItems(jsonInt(item, "exp_value"), count);
    }
    return true;
}

const ServesFunction levelUp("treasureUpgrade", [](ServerCall& call) {
    const std::string id = jsonText(call.fields, "id");
    const Json::Value& fedIds = jsonMember(call.fields, "otherGoodsObj");
    const std::vector<Json::Value> fed = findTreasures(call.player, fedIds);
    const Json::Value* target = findTreasure(call.player, id);
    if (!target || fed.size() != fedIds.size()) return call.refuse(kNoSuchTreasure);
    if (isBroken(*target)) return call.refuse(kTreasureIsBroken);
    const TreasureExp before = expOf(*target);
    if (!hasLevels(*target) || before.isFull()) return call.refuse("该宝物无法继续升级。");

    TreasureFeed feed;
    Cost cost;
    if (std::ssize(fed) > kMostFedTreasures || !readExpItems(jsonMember(call.fields, "consumeObj"), feed, cost))
        return call.refuse(kUnfitMaterial);
    for (const Json::Value& treasure : fed) {
        if (jsonText(treasure, "id") == id || !canBeFed(treasure)) return call.refuse(kUnfitMaterial);
        feed.addTreasure(jsonInt(starRules(treasure), "exp_value"), expOf(treasure));
    }
    const FeedOutcome outcome = feedTreasure(before, feed);
    if (outcome.absorbed < 1) return call.refuse("请选择升级材料。");

    std::set<int> expItems;
    for (const auto& [goodsId, count] : cost) expItems.insert(goodsId);
    cost[kSilver] = outcome.silver;
    if (!applyTicket(cost, "dic_promotion_silverTicket", jsonInt(call.fields, "ticketID")))
        return call.refuse(kUnfitMaterial);
    Json::Value result;
    if (!pay(call, cost, result, expItems)) return Json::Value();
    for (const Json::Value& treasure : fed) removeTreasure(call.player, jsonText(treasure, "id"));

    Json::Value& grown = *findTreasure(call.player, id);
    grown["goodExpLv"]["lv"] = outcome.level;
    grown["goodExpLv"]["exp"] = outcome.level < before.maxLevel() ? static_cast<int>(outcome.progress) : 0;
    result["goodExpLv"] = grown["goodExpLv"];
    result["CE"] = itemPower(grown);
    return result;
});

// --- up-star --------------------------------------------------------------------

// Empty when the table has no price for it.
Cost upStarCost(const Json::Value& design) {
    const int star = jsonInt(design, "dianfeng") ? kPeakCostStar : jsonInt(design, "star");
    Cost cost;
    for (const Json::Value& row : serverTable("dic_risingstar_expend")) {
        if (jsonInt(row, "star") != star || jsonInt(row, "type") != jsonInt(design, "type")) continue;
        cost = goodsOfText(jsonText(row, "consume1"));
        for (const auto& [goodsId, amount] : goodsOfText(jsonText(row, "consume2"))) cost[goodsId] += amount;
    }
    return cost;
}

const ServesFunction upStar("treasureComposeSenior", [](ServerCall& call) {
    const std::string id = jsonText(call.fields, "mid");
    const Json::Value* former = findTreasure(call.player, id);
    if (!former) return call.refuse(kNoSuchTreasure);
    if (isBroken(*former)) return call.refuse(kTreasureIsBroken);
    const int successorId = jsonInt(treasureDesign(*former), "nextgood3");
    const Cost cost = upStarCost(treasureDesign(*former));
    if (successorId < 1 || cost.empty()) return call.refuse("该宝物无法升星。");
    if (!expOf(*former).isFull()) return call.refuse("宝物达到满级后方可升星。");

    Json::Value successor = *former;
    successor["goodID"] = successorId;
    successor.removeMember("goodExpLv");
    std::set<int> untold;
    for (const auto& [goodsId, amount] : cost) untold.insert(goodsId);
    Json::Value result;
    if (!pay(call, cost, result, untold)) return Json::Value();
    removeTreasure(call.player, id);
    addTreasure(call.player, successor, result);
    return result;
});

// --- repair ---------------------------------------------------------------------

const ServesFunction repair("tatterRollBack", [](ServerCall& call) {
    const std::string givenUpId = jsonText(call.fields, "mergeid");
    Json::Value* broken = findTreasure(call.player, jsonText(call.fields, "mid"));
    const Json::Value* givenUp = findTreasure(call.player, givenUpId);
    if (!broken || !givenUp) return call.refuse(kNoSuchTreasure);
    if (!isBroken(*broken)) return call.refuse("该宝物无需修复。");
    if (isBroken(*givenUp) || !hasLevels(*givenUp) ||
        shownStar(treasureDesign(*givenUp)) != shownStar(treasureDesign(*broken)))
        return call.refuse("修复需要一件完好的同星级宝物。");
    broken->removeMember("tatter");
    removeTreasure(call.player, givenUpId);
    Json::Value result;
    result["tatter"] = 0;
    return result;
});

} // namespace
