/*
 * Keeps the roster's generals, sorts and filters them for the list, and tells the screen whom to
 * present. The entries live in m_actorData; m_allShow points to them in sorted order, and
 * m_showList is the filtered part that the list shows. Replacing or erasing entries leaves both
 * without valid pointers until sortActorList has run, which also applies the filter. What the
 * screen must know goes out through m_pDelegate: forced generals, the one in focus, and his
 * prices.
 */
#include "screens/roster/ActorListTableView.h"

#include "data/ChessData.h"
#include "screens/roster/ActorListCell.h"
#include "screens/roster/ActorListLayer.h"

namespace {

constexpr int kColumns = 8;
constexpr float kWidth = 640, kHeight = 440, kLeft = 3;
constexpr float kRowHeight = 110;
constexpr float kOpponentPanelHeight = 80;
constexpr int kStandInHero = 1; // whom the screen shows beside an empty list

} // namespace

bool ActorListTableView::init(int mode, EventDelegate* screen, const RosterSettings& settings, int param) {
    if (!ListLayer::init()) return false;
    m_iType = mode;
    m_pDelegate = screen;
    m_mapCollection = settings.favourites;
    m_iSortType = settings.sortType;
    m_iSortSequence = settings.sortSequence;
    // Delegate, favourites and order must be set by now, since this call builds and sorts the
    // entries with them. It also calls the delegate, so the screen has to be ready for that while
    // the table is still being made.
    initElemData(param, false);

    // Leaves room for the opponent's panel: the list starts at 80 and is 360 high instead of 440.
    // A cell is 640 / 8 = 80 wide in both cases.
    const float bottom = rosterRules(mode).has(kFacesOpponent) ? kOpponentPanelHeight : 0;
    addList(this, {.view = {kWidth, kHeight - bottom}, .cell = {kWidth / kColumns, kRowHeight}, .columns = kColumns},
            {kLeft, bottom});
    return true;
}

ListCell* ActorListTableView::makeCell() { return createRef<ActorListCell>(this); }

// --- the entries ----------------------------------------------------------

void ActorListTableView::initElemData(int param, bool reload) {
    m_actorData = rosterEntries(m_iType, param, m_mapCollection);
    // A reload drops the generals already marked as recruited. It must happen before the sort,
    // which takes pointers to the entries.
    if (reload) std::erase_if(m_actorData, [](const ActorListData& entry) { return entry.isRecruit; });
    sortActorList();
    setUpTeam(param);
    presentFirst();
}

void ActorListTableView::setUpTeam(int param) {
    m_dispatchData.clear();
    // For modes that follow the war lists param is the size of the team; for the others the limit
    // comes from the mode's rules.
    m_dispatchData.setMaxActorNum(followsWarLists(m_iType) ? param : rosterRules(m_iType).teamLimit());
    m_dispatchData.setIgnoreCost(ignoresTeamCost(m_iType));
    for (const ActorListData& entry : m_actorData) {
        if (!entry.fixHid) continue;
        // A general with a fixHid is in the team from the start. Both the table's record and the
        // screen are told, so that they agree on who is in it.
        m_dispatchData.force(entry.actorId, entry.fixHid);
        if (m_pDelegate) m_pDelegate->dispatchActor(entry.actorId, entry.fixHid);
    }
}

void ActorListTableView::presentFirst() {
    ActorListData* first = getDataElemByIndex(0);
    // Where no team is picked, the first general is in focus at once, but he is marked as chosen
    // only if no other team holds him.
    if (first && !rosterRules(m_iType).has(kPicksTeam)) {
        m_iCurActorId = first->actorId;
        if (!isHeldElsewhere(*first, m_iType)) first->selected = ActorListData::kChosen;
    }
    // When the filter hides everyone, the recruiting screen still gets the first entry of the
    // unfiltered data. Null is reported only if there are no entries at all.
    if (m_iType == kRecruitRoster) return reportInfo(first || m_actorData.empty() ? first : &m_actorData.front());
    if (first && (m_iType == kStageRoster || m_iType == kChapterBossRoster)) reportInfo(first);
    updateDelegateRight(first ? first->actorId : kStandInHero);
}

ActorListData* ActorListTableView::getDataElemByIndex(int index) const {
    return index >= 0 && index < itemCount() ? m_showList[index] : nullptr;
}

int ActorListTableView::indexOf(int heroId) const {
    for (int index = 0; index < itemCount(); ++index)
        if (m_showList[index]->actorId == heroId) return index;
    return kNoItem;
}

ActorListData* ActorListTableView::findEntry(int heroId) {
    // Searches all entries, while indexOf searches only those on show: a general hidden by the
    // filter is found here but has no index there.
    for (ActorListData& entry : m_actorData)
        if (entry.actorId == heroId) return &entry;
    return nullptr;
}

void ActorListTableView::reloadDataWithType(int mode, int param) {
    m_iType = mode;
    initElemData(param, true);
    reloadFromStart();
}

void ActorListTableView::reloadData() {
    // Only the team is emptied; the entries stay and are filtered anew, unlike in
    // reloadDataWithType, which builds them afresh.
    emptyTeam();
    FilterActorList();
    reloadFromStart();
}

void ActorListTableView::OnlyUpdateShow() {
    sortActorList();
    reloadKeepingPlace();
}

void ActorListTableView::setCollectionById(int heroId) {
    // Erasing tells whether he was a favourite: 1 removed means that he is none now, 0 means that
    // he becomes one and is entered below.
    const bool isFavourite = !m_mapCollection.erase(heroId);
    if (isFavourite) m_mapCollection[heroId] = 1;
    if (ActorListData* entry = findEntry(heroId)) entry->collection = isFavourite;
    sortActorList();
    reloadFromStart();
}

bool ActorListTableView::recruitActor(int heroId) {
    ActorListData* entry = findEntry(heroId);
    if (entry) {
        if (rosterRules(m_iType).has(kOffersRecruits) && entry->selected == ActorListData::kShownOnly)
            entry->selected = ActorListData::kNormal;
        if (m_iType != kShowcaseRoster) entry->isRecruit = true;
    }
    // Only a general on show is reported again, so that the screen learns of his new state. A
    // hidden one is changed without a word.
    if (indexOf(heroId) != kNoItem) reportInfo(entry);
    OnlyUpdateShow();
    return true;
}

// --- order and filter -----------------------------------------------------

void ActorListTableView::sortActorList() {
    m_allShow = sortRoster(m_actorData, m_iSortType, m_iSortSequence);
    FilterActorList();
}

void ActorListTableView::FilterActorList() {
    // Each pass starts from the full sorted list, so a wider filter brings back those whom a
    // narrower one had removed.
    m_showList = m_allShow;
    if (!m_bFilter) return;
    std::erase_if(m_showList,
                  [this](const ActorListData* entry) { return !passesFilter(m_mapFilter, entry->actorId, m_iType); });
}

void ActorListTableView::SortAllActor(int sortType) {
    chooseSortType(sortType, m_iSortType, m_iSortSequence);
    sortActorList();
    reloadFromStart();
}

void ActorListTableView::FilterActorList(RosterFilter condition) {
    m_bFilter = true;
    m_mapFilter = std::move(condition);
    FilterActorList();
    reloadFromStart();
}

void ActorListTableView::RemoveFilter() {
    // The condition itself stays in m_mapFilter; without the flag it is not applied.
    m_bFilter = false;
    FilterActorList();
    reloadFromStart();
    if (m_iType == kAthleticsAttackRoster && m_pDelegate) m_pDelegate->updateState();
}

void ActorListTableView::sortActorByName(const std::string& name) {
    for (int index = 0; index < itemCount(); ++index) {
        // Ids start at 1 and the table of heroes at 0, hence the - 1. Only generals on show are
        // searched and the first match ends the search; a name not found changes nothing.
        if (name != vxData->m_mDicHero[m_showList[index]->actorId - 1]->getActorName()) continue;
        scrollToItem(index);
        return setSelectElem(index, true);
    }
}

// --- telling the screen ---------------------------------------------------

void ActorListTableView::updateDelegateRight(int heroId) {
    if (m_pDelegate) m_pDelegate->RunFunction(heroId);
}

void ActorListTableView::reportInfo(const ActorListData* entry) {
    using enum ActorListLayer::InfoKey;
    // Without an entry the map is sent empty, so the screen is told even when there is nobody to
    // present.
    Ids info;
    if (entry)
        info = {{kInfoHero, entry->actorId},
                {kInfoGold, entry->iGold},
                {kInfoSilver, entry->iSilver},
                {kInfoJadeSeal, entry->jadeSeal},
                {kInfoOwned, entry->isRecruit}};
    if (m_pDelegate) m_pDelegate->updateRTDate(info);
}
