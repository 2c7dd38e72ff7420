// What his vice generals give a main general: their gear and growth add up by source,
// and each total opens an effect level.
#include <numeric>

#include "core/Lookup.h"
#include "data/ChessData.h"
#include "model/GeneralLimits.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "model/HistoryGoods.h"
#include "model/ViceGenerals.h"

namespace {

// One row ties a source to its columns in the two tables and to the function that measures one
// vice general. With member pointers, the same code serves each source.
struct Source {
    IntMap NetAdjutantDate::*effects;    // of a kind of vice generals
    int NetAdjutantSeidDate::*threshold; // of a level
    int (*worth)(HistoryActor* vice);
};

template <class Function>
int sumOfTreasures(HistoryActor* vice, Function function) {
    int sum = 0;
    for (int slot = 0; slot < kTreasureSlots; ++slot)
        if (vice->equipSlots[slot]->isGoods()) sum += function(*vice->equipSlots[slot]);
    return sum;
}

// Adds the ratings of the effects named by the map's values; an id without a record adds nothing.
int ratingOf(const std::map<int, int>& effects) {
    int sum = 0;
    for (const auto& [level, id] : effects)
        if (const Seid* effect = vxData->m_mSeid[id]) sum += effect->ratg;
    return sum;
}

int starsOf(HistoryActor* vice) {
    return sumOfTreasures(vice, [](const HistoryGoods& item) { return item.GetUIStar(); });
}
int castingOf(HistoryActor* vice) {
    return sumOfTreasures(vice, [](const HistoryGoods& item) { return ratingOf(item.getStrSeidArr()); });
}
int enchantingOf(HistoryActor* vice) {
    return sumOfTreasures(vice, [](const HistoryGoods& item) { return ratingOf(item.getEnchantSeidArr()); });
}
int strengthOf(HistoryActor* vice) {
    return sumOfTreasures(vice, [](const HistoryGoods& item) { return item.getStrengLv(); });
}
int jewelsOf(HistoryActor* vice) {
    int sum = 0;
    for (const auto& [socket, jewel] : vice->jewels)
        if (const JewelryItem* design = vxData->m_mJewelryItem[jewel.goodID]) sum += design->jewelry_lv;
    return sum;
}
int booksOf(HistoryActor* vice) {
    return std::accumulate(std::begin(vice->trainingBooks), std::end(vice->trainingBooks), 0);
}
// Each further outfit counts one more than the one before: 3 outfits give 3 * 4 / 2 = 6, that is 1
// + 2 + 3.
int outfitsOf(HistoryActor* vice) {
    const int outfits = static_cast<int>(vice->outfitItems.size());
    return outfits * (outfits + 1) / 2;
}

// The position is the source's number, which the lookups below take as an index and the total's
// loop compares with kBookSource, so the order must not change.
const Source kSources[kViceSources] = {
    {&NetAdjutantDate::equip_star, &NetAdjutantSeidDate::equip_star, starsOf},
    {&NetAdjutantDate::foundry, &NetAdjutantSeidDate::foundry, castingOf},
    {&NetAdjutantDate::enchanting, &NetAdjutantSeidDate::enchanting, enchantingOf},
    {&NetAdjutantDate::strengthen, &NetAdjutantSeidDate::strengthen, strengthOf},
    {&NetAdjutantDate::jewelry, &NetAdjutantSeidDate::jewelry, jewelsOf},
    {&NetAdjutantDate::book, &NetAdjutantSeidDate::book, booksOf},
    {&NetAdjutantDate::dress, &NetAdjutantSeidDate::dress, outfitsOf},
};

// {0: effect, 1: level, 2: its threshold, 3: the next one, 4: total}
std::map<int, int> reached(const Source& source, int firstEffect, int total) {
    std::map<int, int> entry;
    // The first threshold out of reach ends the loop, so thresholds have to rise along the table.
    // With 10, 20 and 30 and a total of 25, the second level is kept and 30 becomes the next
    // threshold. Below the first threshold the entry holds key 3 alone.
    for (const auto& [_, level] : vxData->m_mAdjutantSeid) {
        const int threshold = level->*source.threshold;
        if (total < threshold) {
            entry[3] = threshold;
            break;
        }
        // A level that is reached replaces the whole entry, and its own threshold stands in as the
        // next one until the loop finds a higher one; at the top level both stay equal. Effect ids
        // run on from the first: with 501 and level 3 the effect is 503.
        entry = {{0, level->con_lv - 1 + firstEffect}, {1, level->con_lv}, {2, threshold}, {3, threshold}, {4, total}};
    }
    return entry;
}

} // namespace

std::map<int, std::map<int, int>> History::getGeneralSeidDataList(HistoryActor* main) {
    IdGroups result;
    if (main->getGeneralType() != kMainGeneral || main->servantMap.empty() || vxData->m_mAdjutantSeid.empty())
        return result;
    std::vector<HistoryActor*> vices;
    for (const auto& [slot, heroId] : main->servantMap) {
        const auto vice = actorMap.find(heroId - 1);
        // Hero ids are one above the keys of both maps: hero 12 is actor 11. A linked hero that
        // either map lacks is left out of the totals.
        if (vice != actorMap.end() && vxData->m_mDicHero[heroId - 1]) vices.push_back(vice->second);
    }
    const NetAdjutantDate* kind = viceKindOf(*main);
    for (int i = 0; i < kViceSources; ++i) {
        const Source& source = kSources[i];
        const int firstEffect = kind ? (kind->*source.effects)[0] : 0;
        int total = 0;
        for (HistoryActor* vice : vices) total += source.worth(vice);
        // Divided after summing, so that books left over by several vice generals still add up to
        // points.
        if (i == kBookSource) total /= kBooksOfPoint;
        // The table isn't empty here, as checked above. Without vice generals the entry names the
        // first level's effect, but at level 0.
        const int lowest = vxData->m_mAdjutantSeid.begin()->second->con_lv - 1 + firstEffect;
        result[i] =
            vices.empty() ? Ids{{0, lowest}, {1, 0}, {2, 0}, {3, 0}, {4, 0}} : reached(source, firstEffect, total);
    }
    return result;
}

HistoryActor* knownGeneral(int heroId) {
    const auto found = history->actorMap.find(heroId - 1);
    return found != history->actorMap.end() && vxData->m_mDicHero[heroId - 1] ? found->second : nullptr;
}

int viceInSlot(const HistoryActor& general, int slot) { return entryOf(general.servantMap, slot); }

// Null without an occupation or a matching row; where several rows list the occupation, the last
// one counts.
const NetAdjutantDate* viceKindOf(HistoryActor& main) {
    const OccupationType* job = main.getOccupationType();
    const NetAdjutantDate* kind = nullptr;
    for (const auto& [_, row] : vxData->m_mAdjutant)
        if (job && row->cid.count(job->cid)) kind = row;
    return kind;
}

// The same numbering as in reached. The source is used as an index unchecked, so it must lie from
// 0 to kViceSources - 1.
int viceEffectOf(const NetAdjutantDate& kind, int source, int level) {
    return (kind.*kSources[source].effects)[0] + level - 1;
}

int viceThresholdOf(const NetAdjutantSeidDate& level, int source) { return level.*kSources[source].threshold; }

// Takes a copy because operator[] adds what is missing as 0: a source without an entry or a level
// brings the result down to 0.
int assistLevelOf(std::map<int, std::map<int, int>> sources) {
    int lowest = sources[0][kViceLevel];
    for (int source = 1; source < kAssistSources; ++source) lowest = std::min(lowest, sources[source][kViceLevel]);
    return lowest;
}

bool bookGeneralTask(const Json::Value& task) {
    // A task without a whole hero number is refused before the clearing, so the former tasks stay.
    if (!jsonMember(task, "heroID").isInt()) return false;
    history->heroTaskMap.clear();
    for (const auto& [place, member] : {std::pair(0, "type"), {1, "percent"}})
        if (jsonMember(task, member).isInt())
            history->heroTaskMap[jsonInt(task, "heroID")][place] = jsonInt(task, member);
    return true;
}

// A member that is absent or null keeps what the general had, while an empty one clears it.
void bookViceLinks(HistoryActor& general, const Json::Value& result, const char* linksMember) {
    if (const Json::Value& own = jsonMember(result, "ownSeid"); !own.isNull()) general.ownSeids = jsonIdGroups(own);
    if (const Json::Value& links = jsonMember(result, linksMember); !links.isNull())
        general.servantMap = jsonIds(links);
    if (const Json::Value& lent = jsonMember(result, "servantSeid"); !lent.isNull())
        general.servantSeids = jsonIds(lent);
}

void bookGeneralType(HistoryActor& general, int type) {
    const int heroId = general.actorId + 1;
    auto& index = history->playerInfo->generalTypeIndex;
    // The old type has to be read before setGeneralType replaces it. If the type stays the same,
    // both writes meet one entry and the later 1 holds.
    if (general.getGeneralType() != kOrdinaryGeneral) index[general.getGeneralType()][heroId] = 0;
    general.setGeneralType(type);
    index[type][heroId] = 1;
}
