/*
 * Writes a team as the JSON text that requests carry, by place or as a plain list, and translates
 * lent generals into the heroes for whom they stand.
 */
#include "screens/roster/RosterTeam.h"

#include "model/Loans.h"

namespace {

constexpr int kGearSlots = 3; // weapon, armour and accessory

void append(std::string& list, const std::string& entry) { list += (list.empty() ? "" : ",") + entry; }

} // namespace

std::string teamArray(const std::map<int, int>& team) {
    std::string list;
    for (const auto& [index, heroId] : team) append(list, std::to_string(heroId));
    return "[" + list + "]";
}

std::string positionObject(const std::map<int, int>& team) {
    std::string list;
    // Places count from 0 here but from 1 in the request.
    for (const auto& [index, heroId] : team) append(list, Fmt("\"%d\":%d", index + 1, heroId));
    return "{" + list + "}";
}

std::map<int, int> originalsOf(const std::map<int, int>& team) {
    // Numbered anew by the size so far, so a general without an original leaves no gap.
    std::map<int, int> originals;
    for (const auto& [index, heroId] : team)
        if (const int original = originalOf(heroId)) originals.emplace(originals.size(), original);
    return originals;
}

std::string wornGoodsObject(const std::map<int, int>& team) {
    std::string list;
    for (const auto& [index, heroId] : team) {
        const int original = originalOf(heroId);
        if (original == 0) continue;
        // The map's key is one below the hero id. at() throws for a lent general who is not in it.
        for (const auto& [slot, item] : history->actorMap.at(heroId - 1)->equipSlots)
            if (slot < kGearSlots && item->isGoods())
                append(list, Fmt("%s:%d", Json::valueToQuotedString(item->getNetIdS().c_str()), original));
    }
    return "{" + list + "}";
}
