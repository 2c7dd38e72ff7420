// Casting, washing and refining treasures.
#include "data/GameIds.h"
#include "data/TreasureRules.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"
#include "server/StrengthenLevels.h"
#include "server/Treasures.h"

namespace {

Json::Value* askedTreasure(ServerCall& call) { return findTreasure(call.player, jsonText(call.fields, "id")); }

// --- casting --------------------------------------------------------------

constexpr int kGreaterEffectOneIn = 4;

// None when a row is not open, is named twice, or there are too many.
std::optional<std::set<int>> lockedRows(const Json::Value& indexes, int openRows) {
    std::set<int> rows;
    for (const Json::Value& index : indexes)
        if (!index.isInt() || index.asInt() < 0 || index.asInt() >= openRows || !rows.insert(index.asInt()).second)
            return std::nullopt;
    return rows.size() <= kMostCastingLocks ? std::optional(rows) : std::nullopt;
}

// With those that a lost level has closed: their effects return with the level.
int heldRows(const Json::Value& treasure) {
    return std::max(reachedCastingRows(jsonInt(treasure, "goodSTlv")),
                    static_cast<int>(jsonMember(treasure, "sts").size()));
}

Json::Value rollEffects(const Json::Value& treasure, int openRows, const std::set<int>& locked) {
    Json::Value effects(Json::arrayValue);
    std::map<int, int> former = jsonIds(jsonMember(treasure, "sts"));
    for (int row = 0; row < heldRows(treasure); ++row)
        effects.append(row >= openRows || locked.contains(row) ? former[row] : 0);
    for (Json::Value& effect : effects)
        if (effect.asInt() == 0) effect = newCastEffect(effects, rollBelow(kGreaterEffectOneIn) == 0);
    return effects;
}

// The roll waits in the record until it is saved or the next one takes its place.
const ServesFunction cast("goodCasting", [](ServerCall& call) {
    const Json::Value* treasure = askedTreasure(call);
    if (!treasure) return call.refuse(kNoSuchTreasure);
    if (isBroken(*treasure)) return call.refuse(kTreasureIsBroken);
    const int openRows = reachedCastingRows(jsonInt(*treasure, "goodSTlv"));
    if (openRows == 0) return call.refuse("宝物强化至+6方可铸造。");
    const auto locked = lockedRows(jsonMember(call.fields, "lockIndxes"), openRows);
    if (!locked) return call.refuse("无法锁定这些效果。");
    const int locks = static_cast<int>(locked->size());
    if (locks == openRows) return call.refuse("至少留下一条效果不锁定。");

    // Only the transform page names a ticket, be it none.
    const int lockPrice = call.fields.isMember("ticketID") ? kTransformLockPrice : kStrengthenLockPrice;
    Cost cost{{kCastingStone, kCastingStonesByLocks[locks]}, {kSilver, kCastingSilver}, {kGold, locks * lockPrice}};
    if (!applyTicket(cost, "dic_cast_silverTicket", jsonInt(call.fields, "ticketID")))
        return call.refuse("该道具不能用于铸造。");
    Json::Value result, roll;
    roll["id"] = jsonText(*treasure, "id");
    roll["sts"] = result["sts"] = rollEffects(*treasure, openRows, *locked);
    if (!pay(call, cost, result)) return Json::Value();
    call.player["openCasting"] = roll;
    return result;
});

const ServesFunction saveCasting("saveGoodCasting", [](ServerCall& call) {
    Json::Value* treasure = askedTreasure(call);
    if (!treasure) return call.refuse(kNoSuchTreasure);
    const Json::Value roll = jsonMember(call.player, "openCasting");
    // Strengthening may have opened a row since.
    const bool fits = static_cast<int>(roll["sts"].size()) == heldRows(*treasure);
    if (jsonText(roll, "id") != jsonText(*treasure, "id") || !fits) return call.refuse("没有可保存的铸造结果。");
    Json::Value result;
    result["sts"] = (*treasure)["sts"] = roll["sts"];
    result["CE"] = itemPower(*treasure);
    call.player.removeMember("openCasting");
    return result;
});

// --- washing --------------------------------------------------------------

constexpr int kWashEntry = 13, kFirstWashStar = 7;
constexpr int kWashPercent = 25, kLeastWashRange = 10; // the best roll, from the design's own figure

// Both pages send the same request, so the transform page's menu names the price for both.
Cost washCost() { return goodsOfText(jsonText(serverRow("dic_TreasureMenu", "type", kWashEntry), "useGood")); }

const char* strongestAttribute(const Json::Value& design) {
    return *std::max_element(std::begin(kRandomAttrNames), std::end(kRandomAttrNames),
                             [&](auto* one, auto* other) { return jsonInt(design, one) < jsonInt(design, other); });
}

const ServesFunction wash("goodClear", [](ServerCall& call) {
    Json::Value* treasure = askedTreasure(call);
    if (!treasure) return call.refuse(kNoSuchTreasure);
    const Json::Value& design = treasureDesign(*treasure);
    if (shownStar(design) < kFirstWashStar) return call.refuse("七星及以上的宝物方可洗练。");
    Json::Value result;
    if (!pay(call, washCost(), result)) return Json::Value();

    const char* attribute = strongestAttribute(design);
    const int roll = 1 + rollBelow(std::max(kLeastWashRange, jsonInt(design, attribute) * kWashPercent / 100));
    const bool isKept = roll >= jsonInt(jsonMember(*treasure, "RandomAttr"), attribute);
    if (isKept) (*treasure)["RandomAttr"][attribute] = roll;
    result["randomAttr"][attribute] = roll;
    result["statu"] = isKept ? 1 : 0;
    return result;
});

// --- refining -------------------------------------------------------------

const ServesFunction refine("dfsqQualityUp", [](ServerCall& call) {
    Json::Value* treasure = askedTreasure(call);
    if (!treasure) return call.refuse(kNoSuchTreasure);
    const Json::Value& step = serverRow("net_refining", "good_id", jsonInt(*treasure, "goodID"));
    const Json::Value& next = serverRow("net_refining", "no", jsonInt(step, "no") + 1);
    if (step.isNull() || next.isNull() || jsonInt(step, "refining_lv") >= kLastRefiningLevel)
        return call.refuse("该宝物无法继续炼化。");
    if (!takeGoods(call.player, {{kArtificeStone, jsonInt(next, "consume") / kConsumeOfArtificeStone}}))
        return call.refuse("炼化石不足。");
    Json::Value result;
    result["goodID"] = (*treasure)["goodID"] = jsonInt(next, "good_id");
    result["newCE"] = itemPower(*treasure);
    result["arenaCoin"] = countOf(call.player, kArtificeStone); // the name under which the client reads the stones
    return result;
});

} // namespace
