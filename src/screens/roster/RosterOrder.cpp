/*
 * Sorts the roster's entries for display and decides which generals pass the chosen filters.
 * sortRoster takes one key per general from rosterSortKey, writes the text shown beside him and
 * returns pointers in the new order, leaving the entries where they are. passesFilter judges a
 * single hero and does not depend on the sorting.
 */
#include "screens/roster/RosterOrder.h"

#include "data/ChessData.h"
#include "model/CombatPower.h"
#include "model/HistoryActor.h"
#include "screens/roster/RosterMode.h"

namespace {

constexpr int kMainRole = 1, kViceRole = 2;
constexpr int kCamps = 4;

int precedenceOf(const ActorListData& entry) {
    // The first match counts: a demanded general who is also a favourite gets 0.
    return entry.fixHid ? 0 : entry.greatHero ? 1 : entry.collection ? 2 : 3;
}

std::string keyText(int sortType, int key) {
    if (sortType != kByJob) return std::to_string(key);
    const OccupationAttr* job = vxData->m_mOccupationAttr[key];
    return job ? job->name : "";
}

bool admits(const RosterFilter& filter, FilterGroup group, int value) {
    // A group that is missing from the filter admits nobody, rather than everybody.
    const auto values = filter.find(group);
    return values != filter.end() && entryOf(values->second, value) != 0;
}

} // namespace

std::string sortTypeName(int sortType) {
    static constexpr const char* kKeys[] = {"dengji",   "bingzhong", "jiazhi", "gongjili", "jingshenli",
                                            "fangyuli", "baofali",   "shiqi",  "zhanli"};
    // The keys have to stand in the order of the sort types, since the type is the index. A type
    // out of range gets the first name.
    return LL(kKeys[sortType >= kByLevel && sortType <= kByCombatPower ? sortType - kByLevel : 0]);
}

int rosterSortKey(int sortType, int heroId) {
    HistoryActor* general = rosterGeneral(heroId);
    if (!general || sortType < kByLevel || sortType > kByCombatPower) return 0;
    switch (sortType) {
    case kByLevel: return general->GetActorLv();
    case kByJob: return general->getJobId();
    case kByCost: return general->getActorCost();
    case kByCombatPower: return shownCombatPower(*general);
    // The remaining types count on from kByPower, which asks for ability 0, the next for 1 and so
    // on.
    default: return general->getRealAbility(sortType - kByPower, false, false, -1, -1, -1, false, false);
    }
}

void chooseSortType(int chosen, int& sortType, int& sequence) {
    // Has to come before sortType is overwritten. Choosing the same type again reverses it, a
    // third time restores it, and another type starts in the first direction.
    sequence = chosen == sortType && sequence == kFirstDirection ? kReversed : kFirstDirection;
    sortType = chosen;
}

std::vector<ActorListData*> sortRoster(std::vector<ActorListData>& entries, int sortType, int sequence) {
    const std::string name = sortTypeName(sortType) + ' ';
    const int direction = sequence == kReversed ? -1 : 1;
    // Larger keys come first at the start, as 50 and 30 are ranked as -50 and -30; jobs start with
    // the smallest id instead.
    const int keyDirection = sortType == kByJob ? direction : -direction;

    // Keys are taken once: an ability is dear to work out.
    std::vector<std::pair<std::array<int, 3>, ActorListData*>> ranked;
    ranked.reserve(entries.size());
    for (ActorListData& entry : entries) {
        if (entry.actorId <= 0) continue;
        const int key = rosterSortKey(sortType, entry.actorId);
        entry.sorttext = name + keyText(sortType, key);
        // Precedence has no sign, so demanded generals stay on top in both directions. Equal keys
        // are settled by hero id. The pointers lead into entries, which must not grow or shrink
        // while the result is in use.
        ranked.push_back({{precedenceOf(entry), keyDirection * key, direction * entry.actorId}, &entry});
    }
    std::sort(ranked.begin(), ranked.end());

    std::vector<ActorListData*> sorted;
    sorted.reserve(ranked.size());
    for (const auto& [rank, entry] : ranked) sorted.push_back(entry);
    return sorted;
}

bool passesFilter(const RosterFilter& filter, int heroId, int mode) {
    HistoryActor* general = rosterGeneral(heroId);
    if (!general) return false;
    const ActorAttr* hero = vxData->m_mDicHero[heroId - 1];
    const OccupationType* jobClass = general->getOccupationType();
    // Someone offered for recruiting is judged as stage 1, whatever grade the player's own copy
    // has; elsewhere a grade below 1 counts as 1.
    const int stage = mode == kRecruitRoster ? 1 : std::max<int>(general->grade, 1);
    return admits(filter, kGenderGroup, hero->gender) && admits(filter, kGradeGroup, hero->quality) &&
           admits(filter, kStageGroup, stage) && admits(filter, kJobClassGroup, jobClass ? jobClass->cid : 0) &&
           admits(filter, kRoleGroup, vxData->m_mAdjutantOpenByHid.count(heroId) ? kViceRole : kMainRole) &&
           admits(filter, kCampGroup, hero->camp);
}

RosterFilter withAllCampsIfNone(RosterFilter filter) {
    // Works on a copy, so the caller's filter is unchanged. A camp group that is present stays as
    // it is, even when empty; without one, admits would turn everybody away.
    if (filter.count(kCampGroup)) return filter;
    for (int camp = kWholeGroup; camp <= kCamps; ++camp) filter[kCampGroup][camp] = 1;
    return filter;
}
