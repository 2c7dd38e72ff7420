// The roster's order, filter and favourites: choosing them, and keeping them for the next time.
#include "core/ChessApplication.h"
#include "model/AthleticsDataManager.h"
#include "screens/roster/ActorFilterTableView.h"
#include "screens/roster/ActorListLayer.h"
#include "screens/roster/ActorListTableView.h"
#include "screens/roster/ActorSortSprite.h"
#include "screens/roster/RosterSettings.h"

bool ActorListLayer::loadActorSortConfig() {
    const std::optional<RosterSettings> saved = readRosterSettings();
    // With nothing saved all members keep the values they had, and the caller learns of it by the
    // result.
    if (!saved) return false;
    m_iSortType = saved->sortType;
    m_iSortSequence = saved->sortSequence;
    m_iFilterState = saved->filterState;
    m_mapCollection = saved->favourites;
    m_mapFilter = saved->filter;
    return true;
}

void ActorListLayer::saveActorSortConfig() {
    // The values are matched by position, and the first three could change places without a word
    // from the compiler. Keep to the order in which RosterSettings declares them.
    writeRosterSettings({m_iSortType, m_iSortSequence, m_iFilterState, m_mapCollection, m_mapFilter});
}

// --- the order ------------------------------------------------------------

std::string ActorListLayer::getSortMenuText() const { return sortTypeName(m_iSortType); }

void ActorListLayer::updateRTDate(int what, int sortType) {
    if (what != ActorSortSprite::kSortChosen) return;
    // The table and this layer each keep a sort type and direction, and each passes the choice
    // through chooseSortType once. Leaving out one call, or making it twice, would let the two
    // drift apart.
    m_pActorListTbv->SortAllActor(sortType);
    chooseSortType(sortType, m_iSortType, m_iSortSequence);
    showSortKey();
    saveActorSortConfig();
}

// --- the filter -----------------------------------------------------------

bool ActorListLayer::isHideActor(int heroId) const { return !passesFilter(m_mapFilter, heroId, m_iMode); }

void ActorListLayer::updateFilterActor() {
    std::vector<int>& stored = AthleticsDataManager::getInstance()->attackLineups[m_iPos];
    // Empties the shared line-up in place and keeps its former members to compare with. If 4, 7
    // and 9 were stored, 4 is in the team now and the filter hides 7 alone, the result is 4, 7: 9
    // was in sight and is no longer picked.
    const std::vector<int> former = std::exchange(stored, {});
    for (const auto& [position, heroId] : getActorList()) stored.push_back(heroId);
    if (!m_iFilterState) return;
    // Out of sight is not out of the team.
    for (const int heroId : former)
        if (isHideActor(heroId) && std::find(stored.begin(), stored.end(), heroId) == stored.end())
            stored.push_back(heroId);
}

void ActorListLayer::setFilterState() {
    // This has to come before the filter is touched, because it judges who is hidden by the filter
    // that was on until now.
    if (m_iMode == kAthleticsAttackRoster) updateFilterActor();
    if (!m_iFilterState) {
        // Opening the choice changes no state yet. That happens in updateRTDate, once a condition
        // comes back.
        ChessApplication::getInstance()->AddFunctionLayer(ActorFilterTableView::create(this, m_mapFilter));
        return;
    }
    m_pActorListTbv->RemoveFilter();
    m_iFilterState = 0;
    saveActorSortConfig();
    showFilterState();
}

void ActorListLayer::updateRTDate(Filter condition) {
    m_mapFilter = withAllCampsIfNone(std::move(condition));
    m_pActorListTbv->FilterActorList(m_mapFilter);
    m_iFilterState = 1;
    saveActorSortConfig();
    showFilterState();
}
