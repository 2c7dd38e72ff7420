#pragma once

#include "screens/roster/DicpatchData.h"
#include "screens/roster/RosterSettings.h"
#include "ui/kit/ListLayer.h"

// The roster's table of generals, eight to a row. It owns their entries and the team that is
// being picked, and tells the screen of each change: dispatchActor(hero, slot) when one takes
// or leaves a slot, RunFunction(hero) or updateRTDate(info) for whom to show. The first of
// these come while it is created.
//
// Indexes are places in the list as it is shown; they change with the order and the filter.
class ActorListTableView : public ListLayer {
public:
    using Ids = std::map<int, int>;

    // param: the pedigree to recruit from, or the size of the team.
    static ActorListTableView* create(int mode, EventDelegate* screen, const RosterSettings& settings, int param) {
        return createRef<ActorListTableView>(mode, screen, settings, param);
    }
    ActorListTableView() : ListLayer(false) {}
    const char* className() const override { return "ActorListTableView"; }
    using ListLayer::init;
    bool init(int mode, EventDelegate* screen, const RosterSettings& settings, int param);

    // --- the entries ------------------------------------------------------
    int getMode() const { return m_iType; }
    int itemCount() const override { return static_cast<int>(m_showList.size()); }
    // Null, and kNoItem, for what is not shown.
    ActorListData* getDataElemByIndex(int index) const;
    ActorListData* getElemData(int heroId) const { return getDataElemByIndex(indexOf(heroId)); }
    int GetElemInt(int heroId) override { return indexOf(heroId); }

    // For the screen's tabs: order, filter and favourites stay. Lists no recruit who is owned.
    void reloadDataWithType(int mode, int param);
    void reloadData(); // empties the team too
    void OnlyUpdateShow();
    void setCollectionById(int heroId);
    bool recruitActor(int heroId);

    // --- order and filter -------------------------------------------------
    int getSortType() const { return m_iSortType; }
    std::string getSortText() const { return sortTypeName(m_iSortType); }
    void SortAllActor(int sortType);
    void FilterActorList(RosterFilter condition);
    void RemoveFilter();
    // Scrolls to the first of that name and picks him.
    void sortActorByName(const std::string& name);

    // --- the team and the focus -------------------------------------------
    // A tap, which the mode may refuse or ask about first.
    void clickItem(int index);
    // He joins the team or leaves it; where none is picked, he gets the focus.
    void setSelectElem(int index, bool sound);
    // Whether he could be picked without a refusal or a question.
    bool joinsUnasked(int heroId);
    // Marks him as a member of another line-up.
    void setDefensiveElem(int index, bool sound);
    // One whom the filter hides joins the team, if it has room for him.
    void addHideActor(int heroId);
    Ids getTeam() const { return m_dispatchData.getTeam(); } // slot from 1 to hero id
    bool isDispatchMaxNumber() const { return m_dispatchData.isFull(); }
    void resetItemState(); // empties the team

private:
    ListCell* makeCell() override;
    void itemTapped(int index) override { clickItem(index); }

    void initElemData(int param, bool reload);
    void setUpTeam(int param);
    void emptyTeam();
    void presentFirst();
    void sortActorList();
    void FilterActorList();
    int indexOf(int heroId) const;
    ActorListData* findEntry(int heroId); // shown or not

    void changeTeam(ActorListData& entry);
    void moveFocus(ActorListData& entry);
    void askToMove(const ActorListData& entry);
    void moveHere(int heroId);
    void playerActorSound(int heroId);
    void playTap(int heroId);
    void updateDelegateRight(int heroId);
    void reportInfo(const ActorListData* entry);

    int m_iType = 0;
    Weak<EventDelegate> m_pDelegate;
    Ids m_mapCollection;

    std::vector<ActorListData> m_actorData; // fixed until the next build: the lists point into it
    std::vector<ActorListData*> m_allShow;  // in their order
    std::vector<ActorListData*> m_showList; // those of them whom the filter lets through

    int m_iSortType = kByLevel;
    int m_iSortSequence = kFirstDirection;
    bool m_bFilter = false;
    RosterFilter m_mapFilter;

    DicpatchData m_dispatchData;
    int m_iCurActorId = -1; // in focus
    int m_iSoundActorId = -1;
};
