// The levels of a general, and the levels and stages of his plain gear.
#include "server/Levels.h"

#include "data/GameIds.h"
#include "data/GrowthRules.h"
#include "model/GeneralLimits.h"
#include "server/Belongings.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"

namespace {

constexpr const char* kNoGeneral = "该武将不存在。";
constexpr const char* kNoItem = "该装备不存在。";
constexpr const char* kNoSeals = "玉符不足。";

// Fifty blows make a level.
constexpr int kGearExpOfBlow = 2, kGearExpOfLevel = 100;

constexpr struct {
    const char* name;
    const char* itemType; // of his class
    bool startsGrown;     // the further, the longer he could have worn it
} kGear[] = {{"one", "weapon_itid", true}, {"two", "armour_itid", true}, {"three", "assist_itid", false}};

const Json::Value& itemRow(int goodsId) { return serverRow("dic_item", "good_id", goodsId); }

// --- the general ----------------------------------------------------------------

// What he has learned towards the next level makes that one cheaper. Nothing for levels
// that he cannot reach.
std::optional<int> priceOfLevels(const Json::Value& general, int target) {
    const int level = jsonInt(general, "lv");
    // The grade sets the ceiling: a general of quality 3 can reach 3 * kLevelsOfGrade. One without
    // a quality counts as 1.
    if (target <= level || target > jsonInt(general, "quality", 1) * kLevelsOfGrade) return std::nullopt;
    const bool special = isSpecialGeneral(general);
    int total = 0;
    for (int next = level + 1; next <= target; ++next) {
        const Json::Value& row = serverRow("net_generalExp", "lv", next);
        const int need = jsonInt(row, special ? "sp_exp" : "exp"),
                  price = jsonInt(row, special ? "sp_consume" : "consume");
        // Besides ending the climb where the table gives no experience, this keeps the division
        // below from having a zero divisor.
        if (need <= 0) return std::nullopt;
        const auto lacking = static_cast<float>(std::max(need - jsonInt(general, "EXP"), 0));
        const float each = static_cast<float>(price) / static_cast<float>(need);
        // Only the first level is made cheaper. If it needs 200 at a price of 50 and he has 80,
        // the lacking 120 cost 30; every further level costs its full price. Experience beyond the
        // need counts as nothing lacking and does not carry over.
        total += next == level + 1 ? static_cast<int>(std::ceil(lacking * each)) : price;
    }
    return total;
}

Json::Value sealsLeft(const Json::Value& player) {
    Json::Value result;
    result["jadeSeal"] = countOf(player, kJadeSeal);
    return result;
}

const ServesFunction heroUp("heroUp", [](ServerCall& call) {
    Json::Value* general = findGeneral(call.player, jsonInt(call.fields, "heroID"));
    if (!general) return call.refuse(kNoGeneral);
    const int target = jsonInt(call.fields, "toLV");
    // The price has to be taken from the old level and experience, before both are overwritten.
    // The experience is then cleared because it has already lowered the price.
    const std::optional<int> price = priceOfLevels(*general, target);
    if (!price) return call.refuse("武将无法提升至该等级。");
    if (!takeGoods(call.player, {{kJadeSeal, *price}})) return call.refuse(kNoSeals);
    (*general)["lv"] = target;
    (*general)["EXP"] = 0;
    return sealsLeft(call.player);
});

// --- his gear -------------------------------------------------------------------

// Not yet the stage that his level has only just opened: advancing to that is what lets
// him ascend.
Json::Value gearOfLevel(const Json::Value& general, const char* itemType, bool startsGrown) {
    // The -1 keeps a class without this entry from matching items whose type is 0.
    const int type = jsonInt(jobClassOf(general), itemType, -1);
    const int level = jsonInt(general, "lv");
    const Json::Value* chosen = nullptr;
    for (const Json::Value& item : serverTable("dic_item")) {
        if (jsonInt(item, "itid") != type || jsonInt(item, "star") != 0 || jsonInt(item, "treasure") > 0) continue;
        // A general of level 20 gets gear for level 19 at most. The lower bound of 1 lets one of
        // level 1 have the first stage.
        if (jsonInt(item, "fit_lv") > std::max(level - 1, 1)) continue;
        // Of the items that fit, the one with the highest id wins, whatever the order of the
        // table.
        if (!chosen || jsonInt(item, "good_id") > jsonInt(*chosen, "good_id")) chosen = &item;
    }
    if (!chosen) return Json::Value();
    const int highest = jsonInt(*chosen, "max_lv");
    const int span = jsonInt(serverTable("const")[0], "GENERAL_EQUIPMENT_DEFAULT_LEVEL");
    // With level 15, "fit_lv" 10, "max_lv" 20 and a span of 10 this is 5 * 20 / 10 + 1 = 11.
    // Multiplying first matters, since 5 / 10 is 0 in whole numbers. The result can exceed the
    // highest level, so it is cut below.
    const int grown = startsGrown && span > 0 ? (level - jsonInt(*chosen, "fit_lv")) * highest / span + 1 : 1;
    Json::Value gear;
    gear["goodID"] = (*chosen)["good_id"];
    gear["lv"] = std::min(grown, highest);
    return gear;
}

// Serves a function about the piece that the request's "heroID" and "type" name.
template <class Handler>
ServerFunction aboutGear(Handler handle) {
    return [handle](ServerCall& call) {
        Json::Value* general = findGeneral(call.player, jsonInt(call.fields, "heroID"));
        if (!general) return call.refuse(kNoGeneral);
        // Fills in missing pieces before the lookup, so a general whose gear was never stored can
        // use it at once. The membership test then matters because indexing with an unknown "type"
        // would create an empty piece.
        giveGear(*general);
        const std::string place = jsonText(call.fields, "type");
        if (!(*general)["gear"].isMember(place)) return call.refuse(kNoItem);
        return handle(call, *general, (*general)["gear"][place]);
    };
}

// What it has learned towards the next level makes that one cheaper.
int priceOfGearLevel(const Json::Value& gear, bool special) {
    const int level = jsonInt(gear, "lv") + 1;
    const int price = jsonInt(serverRow("net_equipup", "lv", level), "consume");
    const auto lacking = static_cast<float>(kGearExpOfLevel - jsonInt(gear, "EXP")) / kGearExpOfLevel;
    // Rounded up before the factor is applied: with 75 learned and a price of 50, a quarter is
    // 12.5, so 13, and a factor of 2 makes 26, not 25. exerciseGear keeps the experience below
    // 100, so some share is still lacking.
    return static_cast<int>(std::ceil(lacking * static_cast<float>(price))) * gearLevelFactor(special, level);
}

Json::Value raiseGear(ServerCall& call, const Json::Value& general, Json::Value& gear) {
    const int level = jsonInt(gear, "lv") + 1, price = priceOfGearLevel(gear, isSpecialGeneral(general));
    // Two limits hold: the price table must have a price for the next level, and the item's own
    // "max_lv" must allow it.
    if (price <= 0 || level > jsonInt(itemRow(jsonInt(gear, "goodID")), "max_lv"))
        return call.refuse("装备已达最高等级。");
    if (!takeGoods(call.player, {{kJadeSeal, price}})) return call.refuse(kNoSeals);
    gear["lv"] = level;
    gear["EXP"] = 0;
    return sealsLeft(call.player);
}

// Empty when the table has no next stage.
std::map<int, int> priceOfAdvance(const Json::Value& item, bool special) {
    const int stage = jsonInt(item, "stage") + 1;
    std::map<int, int> price;
    for (const Json::Value& row : serverTable("net_general_compose")) {
        if (jsonInt(row, "type") != jsonInt(item, "type") || jsonInt(row, "stage") != stage) continue;
        price = goodsOfText(jsonText(row, "item"));
        price[kSilver] = jsonInt(row, "consume");
    }
    // The silver is already in the map, so the factor raises it along with the materials.
    for (auto& [_, count] : price) count *= gearStageFactor(special, stage);
    return price;
}

int highestStrengthening() {
    int highest = 0;
    for (const Json::Value& row : serverTable("dic_hero_evolution")) highest = std::max(highest, jsonInt(row, "stage"));
    return highest;
}

Json::Value advanceGear(ServerCall& call, Json::Value& general, Json::Value& gear) {
    const bool special = isSpecialGeneral(general);
    const Json::Value& item = itemRow(jsonInt(gear, "goodID"));
    // A special general follows "nextgood2" where the item has one, and otherwise the common path.
    const Json::Value& next =
        itemRow(jsonInt(item, special && jsonInt(item, "nextgood2") > 0 ? "nextgood2" : "nextgood"));
    const std::map<int, int> price = priceOfAdvance(item, special);
    // Has to come before the silver check, because at() throws on an empty price. A price that
    // isn't empty has a silver entry.
    if (next.isNull() || price.empty()) return call.refuse("装备已达最高阶。");
    if (jsonInt(gear, "lv") < jsonInt(item, "max_lv")) return call.refuse("装备等级不足。");
    if (jsonInt(general, "lv") < jsonInt(next, "fit_lv")) return call.refuse("武将等级不足。");
    // Silver is checked by itself so that a failure of takeGoods below can be put down to the
    // materials.
    if (countOf(call.player, kSilver) < price.at(kSilver)) return call.refuse("银两不足。");
    if (!takeGoods(call.player, price)) return call.refuse("材料不足。");
    gear["goodID"] = next["good_id"];
    gear["lv"] = 1;
    gear["EXP"] = 0;
    // Each advance of any piece also strengthens the general by one, up to the highest stage in
    // the table.
    general["STlv"] = std::min(jsonInt(general, "STlv") + 1, highestStrengthening());

    Json::Value result;
    result["silver"] = countOf(call.player, kSilver);
    result["STlv"] = general["STlv"];
    return result;
}

const ServesFunction goodUp("goodUp", aboutGear(raiseGear));
const ServesFunction goodQualityUp("goodQualityUp", aboutGear(advanceGear));

} // namespace

void giveGear(Json::Value& general) {
    for (const auto& kind : kGear) {
        // Only empty places are filled, so calling this again leaves worn gear as it is.
        if (general["gear"].isMember(kind.name)) continue;
        const Json::Value gear = gearOfLevel(general, kind.itemType, kind.startsGrown);
        // Where no item fits, the place stays absent rather than null, so the membership tests
        // hold and a later call tries again.
        if (!gear.isNull()) general["gear"][kind.name] = gear;
    }
}

void exerciseGear(Json::Value& general, int dealt, int taken) {
    giveGear(general);
    // Blows dealt train "one" and blows taken train "two"; "three" learns nothing in battle.
    for (const auto& [place, blows] : {std::pair("one", dealt), std::pair("two", taken)}) {
        if (!general["gear"].isMember(place)) continue;
        Json::Value& gear = general["gear"][place];
        const int level = jsonInt(gear, "lv"), highest = jsonInt(itemRow(jsonInt(gear, "goodID")), "max_lv");
        const int pool = jsonInt(gear, "EXP") + kGearExpOfBlow * blows;
        if (level >= highest) continue;
        // One battle can give several levels: 90 learned and 80 blows make a pool of 250, so two
        // levels and 50 left over. At the highest level the remainder is dropped.
        gear["lv"] = std::min(level + pool / kGearExpOfLevel, highest);
        gear["EXP"] = gear["lv"] == highest ? 0 : pool % kGearExpOfLevel;
    }
}
