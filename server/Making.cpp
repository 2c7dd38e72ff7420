// The functions of the workshop that make new treasures: of materials, fragments, pairs,
// drawings and artifacts, and those that take one apart or exchange it.
#include <numeric>

#include "data/GameIds.h"
#include "data/MakingRules.h"
#include "data/TreasureRules.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"
#include "server/StrengthenLevels.h"
#include "server/Treasures.h"

namespace {

constexpr int kMostAtOnce = 5, kMostExclusions = 2;
constexpr int kHighestRandomStar = 7, kResetStar = 7, kArtifactStar = 8, kPowerStar = 9;
constexpr int kRarerAStar = 10; // times
constexpr int kStonesARank = 20;
constexpr const char* kWrongMaterials = "材料不符。";
constexpr const char* kNothingToMake = "没有符合条件的宝物可得。";

// --- drawing lots ---------------------------------------------------------------

using Kinds = std::set<int>; // the "type" of items

Kinds excludedKinds(const Json::Value& fields) {
    Kinds kinds;
    for (const auto& [field, kind] : {std::pair{"WQExclude", 1}, {"FJExclude", 2}, {"FZExclude", 3}})
        if (jsonInt(fields, field) != 0) kinds.insert(kind);
    return kinds;
}

// Peak treasures are among them only where no other shows so many stars.
std::vector<int> treasuresOfStar(int star, const Kinds& excluded) {
    std::vector<const Json::Value*> plain, peaks;
    for (const Json::Value& item : serverTable("dic_item"))
        if (jsonInt(item, "treasure") > 0 && !isCounted(item) && shownStar(item) == star)
            (jsonInt(item, "dianfeng") ? peaks : plain).push_back(&item);
    std::vector<int> goodsIds;
    for (const Json::Value* item : plain.empty() ? peaks : plain)
        if (!excluded.contains(jsonInt(*item, "type"))) goodsIds.push_back(jsonInt(*item, "good_id"));
    return goodsIds;
}

size_t rollAmong(const std::vector<int>& weights) {
    int roll = rollBelow(std::accumulate(weights.begin(), weights.end(), 0));
    size_t index = 0;
    while (index + 1 < weights.size() && (roll -= weights[index]) >= 0) ++index;
    return index;
}

// A new treasure of these stars, not yet anyone's. Null when there is none to be had.
Json::Value rollTreasure(int lowestStar, int highestStar, const Kinds& excluded = {}) {
    std::vector<std::vector<int>> pools;
    std::vector<int> weights;
    for (int star = lowestStar; star <= highestStar; ++star) {
        for (int& weight : weights) weight *= kRarerAStar;
        std::vector<int> pool = treasuresOfStar(star, excluded);
        if (pool.empty()) continue;
        pools.push_back(std::move(pool));
        weights.push_back(1);
    }
    Json::Value treasure;
    if (pools.empty()) return treasure;
    const std::vector<int>& pool = pools[pools.size() > 1 ? rollAmong(weights) : 0];
    treasure["goodID"] = pool[rollBelow(static_cast<int>(pool.size()))];
    return treasure;
}

// --- random treasures -----------------------------------------------------------

const Json::Value& pricesOf(int star) { return serverRow("net_treasure_compose", "id", star); }

// What a request orders, with the price of each piece.
struct Batch {
    int lowestStar, highestStar;
    int priceStar; // the row that prices its exclusions
    Cost each;
    int count = 1;
    int reworked = 0;
};

// The client takes the recipes' materials off by itself.
Json::Value makeBatch(ServerCall& call, Batch batch) {
    const Kinds excluded = excludedKinds(call.fields);
    if (batch.count < 1 || batch.count > kMostAtOnce || excluded.size() > kMostExclusions)
        return call.refuse("数量有误。");
    batch.each[kGold] += static_cast<int>(excluded.size()) * jsonInt(pricesOf(batch.priceStar), "exclude_gold");
    Cost cost;
    std::set<int> untold;
    for (const auto& [goodsId, amount] : batch.each) {
        cost[goodsId] = amount * batch.count;
        untold.insert(goodsId);
    }
    Json::Value result;
    if (!pay(call, cost, result, untold)) return {};
    for (int i = 0; i < batch.count; ++i) {
        Json::Value treasure = rollTreasure(batch.lowestStar, batch.highestStar, excluded);
        if (treasure.isNull()) return call.refuse(kNothingToMake);
        if (batch.reworked > 0) treasure["m_iReworkedNum"] = batch.reworked;
        addTreasure(call.player, treasure, result);
    }
    return result;
}

const Json::Value& recipeOf(int type, int stage) {
    for (const Json::Value& row : serverTable("net_general_compose"))
        if (jsonInt(row, "type") == type && jsonInt(row, "stage") == stage) return row;
    return Json::Value::nullSingleton();
}

void removeAll(Json::Value& player, const std::vector<Json::Value>& treasures) {
    for (const Json::Value& treasure : treasures) removeTreasure(player, jsonText(treasure, "id"));
}

int starOf(const Json::Value& treasure) { return shownStar(treasureDesign(treasure)); }
bool isPeak(const Json::Value& treasure) { return jsonInt(treasureDesign(treasure), "dianfeng") != 0; }

const ServesFunction make("treasureGenerate", [](ServerCall& call) {
    const Json::Value& recipe = recipeOf(kMakeRecipes, 1);
    Cost each = goodsOfText(jsonText(recipe, "item"));
    each[kSilver] += jsonInt(recipe, "consume");
    return makeBatch(call, {1, kHighestRandomStar, 1, each, jsonInt(call.fields, "num")});
});

const ServesFunction fragments("chipCompose", [](ServerCall& call) {
    const int star = jsonInt(call.fields, "lv");
    const Cost each = goodsOfText(jsonText(recipeOf(kFragmentRecipes, star), "item"));
    if (each.empty()) return call.refuse(kNothingToMake);
    return makeBatch(call, {star, kHighestRandomStar, star, {*each.begin()}, jsonInt(call.fields, "num")});
});

const ServesFunction compose("treasureCompose", [](ServerCall& call) {
    const int star = jsonInt(call.fields, "lv"), count = jsonInt(call.fields, "num");
    const std::vector<Json::Value> used = findTreasures(call.player, call.fields["ids"]);
    if (used.empty()) return call.refuse(kNoSuchTreasure);
    const bool allOfStar = std::all_of(used.begin(), used.end(), [=](const auto& one) { return starOf(one) == star; });
    if (!allOfStar || star < 1 || std::ssize(used) != 2L * count) return call.refuse(kWrongMaterials);
    if (star >= kArtifactStar) return call.refuse(kNothingToMake);
    removeAll(call.player, used);
    return makeBatch(call, {star + 1, star + 1, star, {{kSilver, jsonInt(pricesOf(star), "compose_silver")}}, count});
});

// --- one treasure ---------------------------------------------------------------

// The one that the request names, which he no longer has then; null without one.
Json::Value takeNamedTreasure(ServerCall& call) {
    const Json::Value* owned = findTreasure(call.player, jsonText(call.fields, "id"));
    if (!owned) return {};
    Json::Value treasure = *owned;
    removeAll(call.player, {treasure});
    return treasure;
}

const ServesFunction reset("reworked", [](ServerCall& call) {
    const Json::Value treasure = takeNamedTreasure(call);
    if (treasure.isNull()) return call.refuse(kNoSuchTreasure);
    if (starOf(treasure) != kResetStar || isPeak(treasure)) return call.refuse("只有七星宝物可以重置。");
    const int reworked = jsonInt(treasure, "m_iReworkedNum");
    if (reworked > jsonInt(serverRow("net_vip", "vip_vl", vipLevel(call.player)), "addReworkedNum"))
        return call.refuse("重置次数已用完。");
    return makeBatch(call, {kResetStar, kResetStar, kResetStar, {{kGold, reworkPrice(reworked)}}, 1, reworked + 1});
});

const ServesFunction decompose("treasureDeCompose", [](ServerCall& call) {
    const Json::Value treasure = takeNamedTreasure(call);
    if (treasure.isNull()) return call.refuse(kNoSuchTreasure);
    const int star = starOf(treasure);
    const std::span<const DecomposeOutcome> outcomes = decomposeOutcomes(star);
    if (outcomes.empty() || isPeak(treasure) || star != jsonInt(call.fields, "lv"))
        return call.refuse("该宝物不可分解。");
    Json::Value result;
    if (!pay(call, {{kSilver, jsonInt(pricesOf(star), "decompose_silver")}}, result)) return Json::Value();

    std::vector<int> chances;
    for (const DecomposeOutcome& outcome : outcomes) chances.push_back(outcome.chance);
    const DecomposeOutcome& outcome = outcomes[rollAmong(chances)];
    for (const int stars : outcome.stars) {
        const Json::Value gained = rollTreasure(stars, stars);
        if (gained.isNull()) return call.refuse(kNothingToMake);
        addTreasure(call.player, gained, result);
    }
    for (const auto& [goodsId, count] : outcome.materials) giveGoods(call.player, {{goodsId, count}}, result);
    return result;
});

const ServesFunction decomposeArtifact("dfsqDeCompose", [](ServerCall& call) {
    const Json::Value treasure = takeNamedTreasure(call);
    if (treasure.isNull()) return call.refuse(kNoSuchTreasure);
    const int rank = jsonInt(serverRow("net_refining", "good_id", jsonInt(treasure, "goodID")), "refining_lv");
    if (starOf(treasure) < kArtifactStar || rank < 1) return call.refuse("只有八星神兵可以分解。");
    Json::Value result;
    giveGoods(call.player, {{kArtificeStone, kStonesARank * rank}}, result);
    return result;
});

// --- drawings -------------------------------------------------------------------

bool fitsSlot(const Json::Value& treasure, const Json::Value& wanted) {
    const Json::Value& design = treasureDesign(treasure);
    if (jsonInt(wanted, "itid") != kAnyOfKindItem) return design["good_id"] == wanted["good_id"];
    const int star = jsonInt(wanted, "dianfeng") ? kArtifactStar : jsonInt(wanted, "star");
    return shownStar(design) == star && fitsDrawing(jsonInt(wanted, "type"), jsonInt(design, "good_id"),
                                                    jsonInt(design, "type"), jsonInt(design, "itid"));
}

// The request names its treasures without their slots.
bool fillsSlots(const std::vector<Json::Value>& treasures, std::vector<const Json::Value*> slots) {
    std::sort(slots.begin(), slots.end());
    do {
        if (std::equal(treasures.begin(), treasures.end(), slots.begin(), slots.end(),
                       [](const Json::Value& treasure, const Json::Value* slot) { return fitsSlot(treasure, *slot); }))
            return true;
    } while (std::next_permutation(slots.begin(), slots.end()));
    return false;
}

Json::Value idsForDrawing(const Json::Value& fields) {
    Json::Value ids(Json::arrayValue);
    if (!jsonText(fields, "makeGoodId").empty()) ids.append(fields["makeGoodId"]);
    if (const Json::Value& others = jsonMember(fields, "otherGoodsObj"); others.isObject())
        for (const std::string& id : others.getMemberNames()) ids.append(id);
    return ids;
}

const ServesFunction forge("makeGoods", [](ServerCall& call) {
    const int drawingId = jsonInt(call.fields, "makeID");
    const Json::Value& drawing = serverRow("net_synthesis", "paper_id", drawingId);
    if (drawing.isNull()) return call.refuse("没有此图纸。");

    Cost cost{{kSilver, kDrawingSilver}, {drawingId, 1}};
    std::vector<const Json::Value*> slots;
    for (const auto& [goodsId, amount] : goodsOfText(jsonText(drawing, "need"))) {
        const Json::Value& material = serverRow("dic_item", "good_id", goodsId);
        if (jsonInt(material, "type") == kPlainMaterialType)
            cost[goodsId] += amount;
        else
            slots.insert(slots.end(), amount, &material);
    }
    const std::vector<Json::Value> used = findTreasures(call.player, idsForDrawing(call.fields));
    if (!fillsSlots(used, slots)) return call.refuse(kWrongMaterials);

    Json::Value result, made;
    if (!pay(call, cost, result)) return Json::Value();
    // This reply tells what is left in place of what was used.
    for (const Json::Value& consumed : std::exchange(result["consume"], Json::Value()))
        result["specialGoods"][consumed["goodID"].asString()] = countOf(call.player, jsonInt(consumed, "goodID"));
    result.removeMember("consume");
    removeAll(call.player, used);
    made["goodID"] = drawing["good_id"];
    addTreasure(call.player, made, result);
    return result;
});

// --- artifacts ------------------------------------------------------------------

bool areArtifactsOfFiveTypes(const std::vector<Json::Value>& treasures) {
    std::set<int> types;
    for (const Json::Value& treasure : treasures)
        if (starOf(treasure) == kArtifactStar && jsonInt(treasureDesign(treasure), "shenqi") == 1)
            types.insert(jsonInt(treasureDesign(treasure), "itid"));
    return treasures.size() == kPowerMaterials && types.size() == kPowerMaterials;
}

int enchantmentAt(const Json::Value& holder, int place) { return jsonIds(jsonMember(holder, "attach"))[place]; }

const ServesFunction fuse("lwsqCompound", [](ServerCall& call) {
    const std::vector<Json::Value> used = findTreasures(call.player, call.fields["ids"]);
    if (!areArtifactsOfFiveTypes(used)) return call.refuse("需要五件种类各异的八星神兵。");
    Json::Value made = rollTreasure(kPowerStar, kPowerStar);
    if (made.isNull()) return call.refuse(kNothingToMake);

    for (int place = 0; place < kInheritedEnchantments; ++place) {
        const int seid = enchantmentAt(call.fields, place);
        const auto brings = [=](const Json::Value& treasure) { return enchantmentAt(treasure, place) == seid; };
        if (seid != 0 && std::none_of(used.begin(), used.end(), brings)) return call.refuse("材料没有此附魔效果。");
        made["attach"].append(seid);
    }
    int level = 0;
    for (const Json::Value& treasure : used) level = std::max(level, jsonInt(treasure, "goodSTlv"));
    setStrengthenLevel(made, level);
    removeAll(call.player, used);
    Json::Value result;
    addTreasure(call.player, made, result);
    return result;
});

} // namespace
