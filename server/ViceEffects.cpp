// What his vice generals give a main general. The client's page adds up the same sources
// (model/HistoryViceGenerals.cpp), but its battles take the effects from here.
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/GeneralRoles.h"
#include "server/ServerTables.h"
#include "server/Treasures.h"

namespace {

// The columns of net_adjutant and net_adjutant_seid.
constexpr const char* kSourceNames[kViceSources] = {"equip_star", "foundry", "enchanting", "strengthen",
                                                    "jewelry",    "book",    "dress"};
// The order must be that of kSourceNames, as one index serves both. The first kAssistSources of
// them also decide the assist step in stepOf.
enum Source { kStars, kCasting, kEnchanting, kStrengthening, kJewels, kBooks, kOutfits };
using BySource = std::array<int, kViceSources>;

// Adds one vice general to the running totals, so several vice generals of the same main general
// count together.
void addWorth(const Json::Value& player, const Json::Value& vice, BySource& totals) {
    const int heroId = jsonInt(vice, "heroID");
    std::set<int> outfits;
    for (const Json::Value& item : player["goods"]) {
        const Json::Value& design = serverRow("dic_item", "good_id", jsonInt(item, "goodID"));
        const int outfitOf = jsonInt(design, "shizhuang");
        // An outfit counts for the general it is made for, whoever wears it. The set lets a second
        // piece of the same outfit count for nothing.
        if (outfitOf == heroId) outfits.insert(jsonInt(item, "goodID"));
        // Outfits end here, so their stars and ratings do not enter the other sources; other items
        // count only when this general wears them.
        if (outfitOf > 0 || jsonInt(item, "heroID") != heroId) continue;
        totals[kStars] += shownStar(design);
        totals[kCasting] += ratingOf(item["sts"]);
        totals[kEnchanting] += ratingOf(item["attach"]);
        totals[kStrengthening] += jsonInt(item, "goodSTlv");
    }
    for (const Json::Value& jewel : vice["jewelry"])
        totals[kJewels] += jsonInt(serverRow("net_jewelry_item", "good_id", jsonInt(jewel, "goodID")), "jewelry_lv");
    for (const auto& [ability, books] : jsonIds(vice["trainBook"])) totals[kBooks] += books;
    // The first outfit is worth 1, the next 2 and so on: three outfits give 3 * 4 / 2 = 6. This is
    // worked out for each vice general alone, before the sum.
    totals[kOutfits] += static_cast<int>(outfits.size() * (outfits.size() + 1) / 2);
}

BySource levelsOf(const Json::Value& player, const Json::Value& main) {
    BySource totals{}, levels{};
    bool isServed = false;
    for (const auto& [slot, viceId] : jsonIds(main["servantObj"]))
        if (const Json::Value* vice = findGeneral(player, viceId)) {
            addWorth(player, *vice, totals);
            isServed = true;
        }
    if (!isServed) return levels; // the first level asks for no more than a vice general
    // Divided after the sum, so that the odd books of several vice generals still add up to a
    // point.
    totals[kBooks] /= kBooksOfPoint;
    for (const Json::Value& level : serverTable("net_adjutant_seid"))
        for (int source = 0; source < kViceSources; ++source)
            if (totals[source] >= jsonInt(level, kSourceNames[source])) levels[source] = jsonInt(level, "con_lv");
    return levels;
}

int stepOf(const BySource& levels) {
    // The weakest of these sources decides: if one stands at level 2, the row of level 2 gives the
    // step, however high the others are.
    const int lowest = *std::min_element(levels.begin(), levels.begin() + kAssistSources);
    return jsonInt(serverRow("net_adjutant_seid", "con_lv", lowest), "type");
}

Json::Value effectsOf(const Json::Value& main, const BySource& levels) {
    const Json::Value* kind = &Json::Value::nullSingleton();
    // If several rows list his class, the last one counts.
    for (const Json::Value& row : serverTable("net_adjutant"))
        if (listsClassOf(jsonText(row, "cid"), main)) kind = &row;
    Json::Value effects(Json::arrayValue);
    for (int source = 0; source < kViceSources; ++source) {
        const int first = std::atoi(jsonText(*kind, kSourceNames[source]).c_str());
        // The effects of one source have consecutive ids, one for each level: a first id of 4001
        // at level 3 gives 4003. A source without a level adds nothing, so the array can be
        // shorter than the list of sources.
        if (first > 0 && levels[source] > 0) effects.append(first + levels[source] - 1);
    }
    return effects;
}

// A lent effect goes with its vice general, or with the assist step that allowed it.
bool returnLentEffects(Json::Value& main, int step) {
    bool returned = false;
    for (const auto& [slot, placed] : jsonIdGroups(main["ownSeid"]))
        for (const auto& [effect, ownerId] : placed) {
            // Empty places and the general's own effects are not lent and stay.
            if (effect == 0 || ownerId == jsonInt(main, "heroID")) continue;
            // Both must still be true: the owner serves under him, and the effect's rank is within
            // the step reached now.
            if (servesUnder(main, ownerId) && rankOfOwnEffect(ownerId, effect) <= step) continue;
            placeEffect(main, slot, 0, 0);
            returned = true;
        }
    return returned;
}

} // namespace

int assistStep(const Json::Value& player, const Json::Value& main) { return stepOf(levelsOf(player, main)); }

// Works everything out anew from the goods and generals, so it can follow any change to them. Only
// main generals for whom something changed are written and told to the client.
void renewMainGenerals(Json::Value& player, Json::Value& result) {
    for (Json::Value& main : player["heroes"]) {
        if (jsonInt(main, "type") != kMainGeneral) continue;
        const BySource levels = levelsOf(player, main);
        const Json::Value effects = effectsOf(main, levels);
        // Called on a line of its own, because it changes the general and must run even when his
        // effects turn out to differ.
        const bool hasReturned = returnLentEffects(main, stepOf(levels));
        if (!hasReturned && jsonIds(effects) == jsonIds(main["servantSeid"])) continue;
        main["servantSeid"] = effects;
        Json::Value& told = result["adminInfo"].append(Json::objectValue);
        for (const char* member : {"heroID", "ownSeid", "servantSeid"}) told[member] = main[member];
        // Taken last, when the general already holds his new effects and has given back the lent
        // ones.
        told["CE"] = combatPower(main);
    }
}
