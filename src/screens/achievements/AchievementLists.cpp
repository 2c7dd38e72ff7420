/*
 * Works out which step of each achievement type the player stands on, and sorts the types into the
 * tabs' lists. initElemData builds the rows and the full lists from the progress, and the
 * unfinished lists are then derived from these. claim moves one row on and reorders the lists when
 * that row has nothing more to claim. The lists hold type numbers only, so a change to a row is
 * seen through each list at once, but its place changes only when the lists are rebuilt.
 */
#include "screens/achievements/AchievementLists.h"

#include "data/ChessData.h"

namespace {

using Row = AchievementElemData;

enum { kCount, kLastClaimed }; // the keys of a type's progress

// A missing type or key counts as 0, and the lookup adds nothing to the map.
int valueOf(const std::map<int, std::map<int, int>>& progress, int type, int key) {
    const auto values = progress.find(type);
    return values != progress.end() && values->second.count(key) ? values->second.at(key) : 0;
}

// A type that several tabs name belongs to the last of them.
std::map<int, int> tabsOfTypes() {
    std::map<int, int> tabs;
    for (const auto& [tab, record] : vxData->m_mAchievementList)
        for (const auto& [type, place] : record->typelist) tabs[type] = tab;
    return tabs;
}

// Puts the row on the step after the claimed one, and answers that step. The type has steps.
const NetAchievement& advance(Row& row, int claimedId) {
    const auto& steps = vxData->m_mNetAchievement[row.getType()];
    // Null when no step has this id, as when nothing is claimed yet; the row then begins at the
    // first step.
    const NetAchievement* claimed = steps[claimedId];
    const auto next = claimed ? steps.upper_bound(claimedId) : steps.begin();
    // With steps 1, 2 and 3, claiming 2 leads to 3, while claiming 3 leaves the row on 3 as
    // completed. A step marked as last ends the chain even if others follow it.
    const bool isCompleted = claimed && (claimed->isLast || next == steps.end());
    const NetAchievement& step = isCompleted ? *claimed : *next->second;
    row.setIndex(step.id);
    if (isCompleted)
        row.setEnableReceive(Row::kCompleted);
    else
        row.setEnableReceive(row.getRateOfProgress() >= step.num ? Row::kClaimable : Row::kInProgress);
    return step;
}

} // namespace

void AchievementLists::initElemData(const std::map<int, std::map<int, int>>& progress) {
    enum Group { secret, claimable, other };
    const std::map<int, int> tabs = tabsOfTypes();
    std::map<Group, std::vector<int>> groups;
    for (const auto& [type, steps] : vxData->m_mNetAchievement) {
        if (steps.empty() || !tabs.count(type)) continue;
        Row row;
        row.setType(type);
        row.setRateOfProgress(valueOf(progress, type, kCount));
        const int kind = advance(row, valueOf(progress, type, kLastClaimed)).class_;
        // Without a progress record nothing can be claimed, even where a target of 0 would already
        // count as reached.
        if (!progress.count(type)) row.setEnableReceive(Row::kInProgress);
        const bool isSecret = kind == kSecretAchievement;
        if (kind == kUnlistedAchievement || (isSecret && row.getEnableReceive() == Row::kInProgress)) continue;
        // The row must be stored before isIn is asked on the next line, since that reads it from
        // rows.
        rows[type] = row;
        groups[isSecret ? secret : isIn(type, Row::kClaimable) ? claimable : other].push_back(type);
    }
    // The map goes through the groups in the order of the enum, so each tab gets its secret types
    // first, then the claimable ones, then the rest.
    for (const auto& [group, types] : groups)
        for (const int type : types) allLists[tabs.at(type)].push_back(type);
    setUnfinishedAchievement();
}

void AchievementLists::setUnfinishedAchievement() {
    unfinishedLists.clear();
    // Two passes put the claimable types ahead of those in progress. Completed ones are left out,
    // and a tab without unfinished types gets no entry.
    for (const Row::State state : {Row::kClaimable, Row::kInProgress})
        for (const auto& [tab, types] : allLists)
            for (const int type : types)
                if (isIn(type, state)) unfinishedLists[tab].push_back(type);
}

void AchievementLists::claim(int type, int claimedId) {
    // Types that initElemData skipped have no row; without this check, rows[type] would create an
    // empty one.
    if (!rows.count(type)) return;
    advance(rows[type], claimedId);
    if (isIn(type, Row::kClaimable)) return;
    setUnfinishedAchievement();
    for (auto& [tab, types] : allLists) {
        // Claimable types move to the front in their present order, and the rest follow by number.
        // If 5 and 2 are claimable, the list 5, 9, 2, 3 becomes 5, 2, 3, 9.
        const auto others = std::stable_partition(types.begin(), types.end(),
                                                  [this](int listed) { return isIn(listed, Row::kClaimable); });
        std::sort(others, types.end());
    }
}

std::vector<int> AchievementLists::typesOf(int tab, bool unfinishedOnly) const {
    const auto& lists = unfinishedOnly ? unfinishedLists : allLists;
    const auto found = lists.find(tab);
    return found == lists.end() ? std::vector<int>() : found->second;
}

int AchievementLists::firstTab() const {
    // A look at the front is enough, because claimable types lead each unfinished list and no list
    // there is empty.
    for (const auto& [tab, types] : unfinishedLists)
        if (isIn(types.front(), Row::kClaimable)) return tab;
    return 0;
}
