#pragma once

#include "core/YxLayer.h"
#include "screens/roster/RosterRequests.h"
#include "screens/roster/RosterSettings.h"

class ActorListTableView;
class AttackPanel;
class FormationPage;
class GeneralPage;
class OwnPower;
class PictureButton;
class TeamCounters;
struct ButtonLook;

// The roster: where the player looks through his generals, recruits, and picks the team
// for every kind of battle. The opener writes the battle type and the war into `history`,
// creates it with a RosterMode, calls the setters of that mode and opens it. It goes at
// the back button, with a choice that it hands to the opener, or when the battle starts.
//
// The table on the left owns the team and reports each change; the panel on the right
// shows the general in focus, or the team on its formation. Each page, the counters, the
// athletics tabs and what is asked of the server have a class of their own. Generals are named
// by hero id throughout.
class ActorListLayer : public YxLayer {
public:
    using Ids = std::map<int, int>;

    // Keys of what the table reports about the general in focus.
    enum InfoKey { kInfoHero, kInfoGold, kInfoSilver, kInfoJadeSeal, kInfoOwned };
    // Tags of the buttons, for clickMenuCallBack.
    enum ButtonTag {
        kFilterButton = 0,
        kSortButton = 1,
        kFavouriteButton = 3,
        kConfirmButton = 4,
        kBackButton = 5,
        kGoldButton = 6,
        kSilverButton = 7,
        kBonusButton = 9,
        kChooseButton = 16,
    };

    // value: the pedigree whose generals kRecruitRoster lists.
    static ActorListLayer* create(int mode, bool showCost, int value) {
        return createRef<ActorListLayer>(mode, showCost, value);
    }
    // The same for a battle, which it writes into `history`.
    static ActorListLayer* createForBattle(int mode, int battleType, int warId, bool showCost = true);
    ActorListLayer();
    ~ActorListLayer() override;
    const char* className() const override { return "ActorListLayer"; }
    using YxLayer::init;
    bool init(int mode, bool showCost, int value);

    // --- for openers, right after create ----------------------------------
    void setEventDelegate(EventDelegate* opener) { m_pEventDelegate = opener; }
    void setFormationDelegate(EventDelegate* opener) { m_pFormationDelegate = opener; }
    std::function<void()> onRefused; // by the server: what the opener shows may have been overtaken
    std::function<void(const Json::Value& reply)> onLineUpSaved;
    void setCurTeamListHeroId(int heroId, int slot); // the general in focus, and the card's slot from 1
    void setRecuritInfo(int isOpen, int pedigreeId);
    void addHangUpActorListData(Ids team);
    void addPVPActorListData(Ids team);
    void TrialTowerCallBack();
    // The arena's, the glorious war's and the cross-server war's data.
    void childCallBack(Json::Value own, Json::Value opponents, int step, Ids formationLevels);
    void newChildCallBack(Json::Value own, Json::Value opponents, int step, Ids formationLevels);
    void worldPvpCallBack(Json::Value own, Json::Value opponents, int index, Ids formationLevels);
    void addAthleticDefensiveData();
    void addAthleticDispatchData(Json::Value record);
    void addCityBattleQuicklyPrepare(int index, bool useData, Json::Value data);
    void addExpeditionDispatchData(Json::Value data);
    void addCityBattleDispatchData(Json::Value data, int cityId, int pos);

    bool m_bHasDefence = false; // without one, who leaves the cross-server defence is asked first
    bool m_bCanDetail = true;   // false: the cross-server defence can only be looked at

    // --- what the table, the panels and the pop-ups report ----------------
    void RunFunction(int heroId) override;             // show him
    void dispatchActor(int heroId, int slot) override; // he takes the slot, or leaves it
    void updateRTDate(int heroId) override { setCollection(heroId); }
    void updateRTDate(int what, int sortType) override;
    void updateRTDate(Ids info) override { showRow(std::move(info)); }
    void updateRTDate(RosterFilter condition) override { filterBy(std::move(condition)); }
    void updateShow(int what) override;           // 0 refreshes, 1 opens the details
    void updateState() override;                  // picks the athletics attack teams anew
    void popLayerCallBack(int, int) override;     // the price of recruiting is agreed to
    void connectingCallBack(Ids choice) override; // a card of the tower was given to him
    void ChildCloseLayer(int) override;           // the details have closed
    void RemoveAllParentLayer() override;         // a link leads elsewhere
    void editBoxReturn(EditBox* box);

    // --- the choice -------------------------------------------------------
    int getMode() const { return m_iMode; }
    const RosterRules& rules() const { return rosterRules(m_iMode); }
    int getCurActorId() const { return m_iCurActorId; }
    const Ids& getFavourites() const { return settings.favourites; }
    ActorListTableView* getTable() const { return m_pActorListTbv; }
    FormationPage* getFormationPage() const { return formationPage; } // null in modes without
    EventDelegate* getOpener() const { return m_pEventDelegate.get(); }
    EventDelegate* getFormationOpener() const { return m_pFormationDelegate.get(); }
    // The team in the order of its slots, under the keys 0, 1, 2...
    Ids getActorList() const;
    // Keeps the team as the athletics line-up that is being edited, with those of its
    // members whom the filter hides.
    void updateFilterActor();
    // As a silent tap on him does. One whom the table does not show is passed over.
    void pickGeneral(int heroId);

    void clickMenuCallBack(Ref* sender); // by his ButtonTag
    void onHttpRequest(int type) { requests.send(static_cast<RosterRequest>(type)); }
    void addConditionSprite();
    void addFindExidBox();

    // --- for the panel's pages --------------------------------------------
    void updateRightShow();
    // It calls clickMenuCallBack.
    PictureButton* addMenuButton(Node* parent, const std::string& name, ButtonLook look, const Vec2& place, int tag);
    void addActorDetailsLayer();
    // The cross-server defence may be closed to changes; then toasts the text of that key.
    bool refuseIfLocked(const char* refusal) const;
    // What the table says of the general in focus.
    int infoOf(InfoKey key) const { return entryOf(m_mapCurActorInfo, key); }
    bool isRecruitBarred() const { return recruitNote->isVisible(); }

private:
    // --- ActorListLayer.cpp -----------------------------------------------
    void initActorListTbv(int pedigreeId);
    void onEvent(EventCustom* event);
    void showTeam(); // on the counters
    void sortBy(int sortType);
    void filterBy(RosterFilter condition);
    void showRow(Ids info); // a tapped one, with its general
    void setFilterState();
    void turnFilterOff();
    void setCollection(int heroId); // makes him a favourite, or takes that back
    void saveActorSortConfig() const { writeRosterSettings(settings); }
    std::string getSortMenuText() const { return sortTypeName(settings.sortType); }

    // --- ActorListLayerLayout.cpp -----------------------------------------
    void initShowElem(bool showCost);
    void addOrderButtons();
    void addListTabs();
    void showList(int mode);
    void showFilterState(); // on the filter button
    void showSortKey();     // on the sort button
    void initRightShow();
    void addPvpShow(Sprite* panel);
    void callbackMenuClick(int tab);
    void showRecruitNote();

    // --- ActorListLayerInput.cpp ------------------------------------------
    void click(int tag);
    void openDetailsIfAllowed();
    void confirm();
    void battleDispatch();
    void handOverTeam();
    void handOverGeneral();
    void confirmLineUp();
    void goBack();
    void askBeforeLeavingUndefended();
    void askToRecruit(int button);

    // --- ActorListLayerSetUps.cpp -----------------------------------------
    // What a mode's record of the defender calls its members.
    struct DefenderKeys {
        const char *name, *formation, *level, *team;
    };
    void markHeldElsewhere(int heroId);
    void takeStoredLineUp(const Json::Value& own, const Ids& formationLevels);
    void addDefender(const Json::Value& defender, const DefenderKeys& keys);

    int m_iMode = 0;         // the two tabs switch between kGeneralsRoster and kRecruitRoster
    bool m_bRecruit = false; // opened for recruiting
    int lockedPedigree = 0;  // whose generals are listed, and can't be recruited yet
    const NetWarInfo* m_pWarInfo = nullptr;
    RosterSettings settings;
    Weak<EventDelegate> m_pEventDelegate;
    Weak<EventDelegate> m_pFormationDelegate;
    std::vector<RefPtr<CustomListener>> eventListeners;

    Sprite* ground = nullptr;
    Sprite* bar = nullptr;
    PictureButton* filterButton = nullptr;
    Sprite* filterCaption = nullptr;
    Sprite* sortCaption = nullptr;
    Node* recruitTab = nullptr;
    Label* recruitNote = nullptr;                  // why the general in focus can't be recruited yet
    ActorListTableView* m_pActorListTbv = nullptr; // null while it is being built, and reports already
    EditBox* m_pFindEditBox = nullptr;

    TeamCounters* counters = nullptr;
    GeneralPage* generalPage = nullptr;
    FormationPage* formationPage = nullptr; // this and the next two are null in modes without
    AttackPanel* attackPanel = nullptr;
    OwnPower* ownPower = nullptr;

    // The general in focus.
    int m_iCurActorId = -1;
    Ids m_mapCurActorInfo; // by InfoKey
    int m_iRecruitState = kSilverButton;

    RosterRequests requests{*this};
};
