// Strengthening on both pages of the workshop, composing, and melting.
#include "data/GameIds.h"
#include "data/StrengthenOdds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"
#include "server/StrengthenLevels.h"
#include "server/Treasures.h"

namespace {

constexpr const char* kAtLimit = "该宝物已强化至上限。";
constexpr const char* kWrongAid = "该道具不能在此使用。";
constexpr const char* kWrongMaterials = "所选材料不符合要求。";
constexpr int kPercent = 100;

// --- strengthening --------------------------------------------------------------

struct Price {
    int goodsId = 0;
    int amount = 0;
};

// What saves the level, and what saves the treasure.
std::array<Price, 2> protectionsOf(const Json::Value& row) {
    std::array<Price, 2> prices;
    std::sscanf(jsonText(row, "special_consume").c_str(), "%d,%d,%d,%d", &prices[0].goodsId, &prices[0].amount,
                &prices[1].goodsId, &prices[1].amount);
    return prices;
}

// A record that announces a strengthen day tells the client the same ranges.
int bonusOfDay(const ServerCall& call, int level) {
    const Json::Value& day = jsonMember(call.player, "strengthDay");
    if (call.now >= jsonLong(day, "end")) return 0;
    int bonus = 0;
    for (const Json::Value& step : jsonMember(day, "strengthUP")) {
        std::map<int, int> range = jsonIds(jsonMember(step, "range"));
        if (range.size() > 1 && range[0] <= level && level <= range[1]) bonus = jsonCount(step, "number");
    }
    return bonus;
}

void applyOutcome(Json::Value& treasure, StrengthenOutcome outcome, Json::Value& result) {
    const int level = std::max(jsonInt(treasure, "goodSTlv") + (outcome == kLevelGained) - (outcome == kLevelLost), 0);
    setStrengthenLevel(treasure, level);
    if (outcome == kTreasureBroken) treasure["tatter"] = 1;
    result["goodSTlv"] = level;
    result["sts"] = treasure["sts"];
    result["CE"] = itemPower(treasure);
}

Json::Value strengthenWithOdds(ServerCall& call, const std::string& id, const Json::Value& row) {
    const int luckyStone = jsonInt(call.fields, "useCts");
    const Json::Value& luck = serverRow("dic_strengthen_item", "good_id", luckyStone);
    const StrengthenAids aids{bonusOfDay(call, jsonInt(row, "str_lv") - 1) + jsonInt(luck, "act"),
                              jsonInt(call.fields, "useDropStone") != 0, jsonInt(call.fields, "useTatterStone") != 0};
    Cost cost = goodsOfText(jsonText(row, "consume"));
    if ((luckyStone != 0 && luck.isNull()) ||
        !applyTicket(cost, "dic_strengthen_silverTicket", jsonInt(call.fields, "ticketID")))
        return call.refuse(kWrongAid);

    const auto [forLevel, forTreasure] = protectionsOf(row);
    if (luckyStone != 0) ++cost[luckyStone];
    if (aids.protectsLevel) cost[forLevel.goodsId] += forLevel.amount;
    if (aids.protectsTreasure) cost[forTreasure.goodsId] += forTreasure.amount;
    Json::Value result;
    if (!pay(call, cost, result, {luckyStone, forLevel.goodsId, forTreasure.goodsId})) return Json::Value();

    const StrengthenOdds plain{jsonInt(row, "maintain_pct"), jsonInt(row, "down_pct"), jsonInt(row, "lock_pct")};
    const StrengthenOutcome outcome = plain.with(aids).outcomeOf(rollBelow(kPercent));
    applyOutcome(*findTreasure(call.player, id), outcome, result);
    result["useCts"] = luckyStone;
    result["successType"] = outcome;
    return result;
}

Cost olderCost(const Json::Value& treasure, const Json::Value& row) {
    Cost cost = goodsOfText(jsonText(row, "consume"));
    if (jsonInt(treasureDesign(treasure), "dianfeng") == 0) return cost;
    for (const auto& [goodsId, amount] : goodsOfText(jsonText(row, "extra_consume")))
        if (cost.contains(goodsId)) cost[goodsId] += amount;
    return cost;
}

Json::Value strengthenTheOlderWay(ServerCall& call, const std::string& id, const Json::Value& row) {
    const int level = jsonInt(row, "str_lv") - 1, aid = jsonInt(call.fields, "useCts");
    if (level >= kOlderHighestLevel) return call.refuse(kAtLimit);
    if (aid < kNoAid || aid > kTicketAid) return call.refuse(kWrongAid);

    Cost cost = olderCost(*findTreasure(call.player, id), row);
    Json::Value result;
    if (aid == kTicketAid) cost[kStrengthTicket] = 1;
    if (aid == kQuenchStoneAid) {
        Json::Value& quenched = result["special_consume"].append(Json::Value());
        quenched["goodID"] = kQuenchStone;
        quenched["count"] = cost[kQuenchStone] = protectionsOf(row)[0].amount;
    }
    if (!pay(call, cost, result, {kQuenchStone, kStrengthTicket})) return Json::Value();

    const bool succeeds = aid == kTicketAid || rollBelow(kPercent) < jsonInt(row, "pct");
    const StrengthenOutcome failure = aid == kNoAid && level > kOlderSafeLevel ? kLevelLost : kLevelKept;
    applyOutcome(*findTreasure(call.player, id), succeeds ? kLevelGained : failure, result);
    result["useCts"] = aid;
    result["success"] = succeeds;
    return result;
}

const ServesFunction strengthen("goodStrength", [](ServerCall& call) {
    const std::string id = jsonText(call.fields, "id");
    const Json::Value* treasure = findTreasure(call.player, id);
    if (!treasure) return call.refuse(kNoSuchTreasure);
    if (isBroken(*treasure)) return call.refuse(kTreasureIsBroken);
    const int target = jsonInt(*treasure, "goodSTlv") + 1;
    const Json::Value& row = serverRow("net_str", "str_lv", target);
    if (row.isNull() || target > jsonInt(starRules(*treasure), "strengthen_limit")) return call.refuse(kAtLimit);
    return call.fields.isMember("useDropStone") ? strengthenWithOdds(call, id, row)
                                                : strengthenTheOlderWay(call, id, row);
});

// --- composing ------------------------------------------------------------------

constexpr int kFirstSpiritStar = 7, kPeakStar = 8;
constexpr size_t kSpiritMaterials = 4;

bool isReadyToCompose(const Json::Value& treasure) {
    return !isBroken(treasure) && treasureLevel(treasure) >= highestTreasureLevel(treasure);
}

// Peak treasures that are still being refined are neither material nor outcome.
bool hasSettledStar(const Json::Value& design, int star) {
    return shownStar(design) == star && (jsonInt(design, "dianfeng") == 0 || star == kPeakStar);
}

std::vector<int> outcomesOf(const Json::Value& mainDesign) {
    std::vector<int> goodsIds;
    for (const Json::Value& design : serverTable("dic_item"))
        if (jsonInt(design, "treasure") > 0 && jsonInt(design, "itid") == jsonInt(mainDesign, "itid") &&
            hasSettledStar(design, shownStar(mainDesign) + 1))
            goodsIds.push_back(jsonInt(design, "good_id"));
    return goodsIds;
}

const ServesFunction compose("treasureComposeRandom", [](ServerCall& call) {
    const std::string mainId = jsonText(call.fields, "mid");
    const Json::Value* main = findTreasure(call.player, mainId);
    if (!main) return call.refuse(kNoSuchTreasure);
    const Json::Value& design = treasureDesign(*main);
    const std::vector<int> outcomes = outcomesOf(design);
    if (jsonInt(design, "compose") < 1 || !isReadyToCompose(*main) || outcomes.empty())
        return call.refuse("该宝物不能合成。");

    const int star = shownStar(design);
    const bool isSpirit = star >= kFirstSpiritStar;
    const std::vector<Json::Value> materials = findTreasures(call.player, jsonMember(call.fields, "otherids"));
    const auto fits = [&](const Json::Value& one) {
        return jsonText(one, "id") != mainId && isReadyToCompose(one) && hasSettledStar(treasureDesign(one), star);
    };
    if (materials.size() != (isSpirit ? kSpiritMaterials : 1) || !std::all_of(materials.begin(), materials.end(), fits))
        return call.refuse(kWrongMaterials);

    Cost cost = goodsOfText(jsonText(serverRow("dic_compose_expend", "star", isSpirit ? kPeakStar : star), "consume"));
    if (!applyTicket(cost, "dic_compose_silverTicket", jsonInt(call.fields, "ticketID"))) return call.refuse(kWrongAid);
    Json::Value result, made;
    if (!pay(call, cost, result)) return Json::Value();
    removeTreasure(call.player, mainId);
    for (const Json::Value& material : materials) removeTreasure(call.player, jsonText(material, "id"));
    made["goodID"] = outcomes[rollBelow(static_cast<int>(outcomes.size()))];
    addTreasure(call.player, made, result);
    return result;
});

// --- melting --------------------------------------------------------------------

constexpr int kLeastStone = 5013, kStonesAStar = 2;
constexpr int kStarsWithoutQuenchStone = 3;
const std::set<size_t> kMeltBatches{1, 5, 10};

const ServesFunction melt("goodSmelt", [](ServerCall& call) {
    const std::vector<Json::Value> melted = findTreasures(call.player, jsonMember(call.fields, "ids"));
    if (!kMeltBatches.contains(melted.size())) return call.refuse(kWrongMaterials);
    std::map<int, int> stones;
    for (const Json::Value& treasure : melted) {
        const int star = shownStar(treasureDesign(treasure));
        if (star < 1 || star >= kPeakStar) return call.refuse("该宝物不能熔炼。");
        stones[kLeastStone] += kStonesAStar * star;
        if (star > kStarsWithoutQuenchStone) stones[kQuenchStone] += star - kStarsWithoutQuenchStone;
        removeTreasure(call.player, jsonText(treasure, "id"));
    }
    Json::Value result;
    giveGoods(call.player, stones, result);
    return result;
});

} // namespace
