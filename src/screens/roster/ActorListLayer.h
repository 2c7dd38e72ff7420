#pragma once

#include "core/YxLayer.h"
#include "screens/roster/RosterMode.h"

class ActorEffectData;
class ActorListTableView;
class HistoryActor;
class NetForm;
class PictureButton;
struct ButtonLook;

// The roster: where the player looks through his generals, recruits, and picks the team
// for every kind of battle. The opener writes the battle type and the war into `history`,
// creates it with a RosterMode, calls the setters of that mode and opens it. It goes at
// the back button, with a choice that it hands to the opener, or when the battle starts.
//
// The table on the left owns the team and reports each change; the panel on the right
// shows the general in focus, or the formation. Generals are named by hero id throughout.
class ActorListLayer : public YxLayer {
public:
    using Ids = std::map<int, int>;
    using Filter = std::map<int, Ids>; // group to the values that it admits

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
    ActorListLayer();
    ~ActorListLayer() override;
    const char* className() const override { return "ActorListLayer"; }
    using YxLayer::init;
    bool init(int mode, bool showCost, int value);

    // --- for openers, right after create ----------------------------------
    void setEventDelegate(EventDelegate* opener) { m_pEventDelegate = opener; }
    void setFormationDelegate(EventDelegate* opener) { m_pFormationDelegate = opener; }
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
    void RunFunction(int heroId) override;              // show him
    void dispatchActor(int heroId, int slot) override;  // he takes the slot, or leaves it
    void updateRTDate(int heroId) override;             // his favourite mark changed
    void updateRTDate(int what, int sortType) override; // the order is chosen
    void updateRTDate(Ids info) override;               // a row was tapped
    void updateRTDate(Filter condition) override;       // the filter is chosen
    void updateShow(int what) override;                 // 0 refreshes, 1 opens the details
    void updateState() override;                        // picks the athletics attack teams anew
    void popLayerCallBack(int, int) override;           // the price of recruiting is agreed to
    void connectingCallBack(Ids choice) override;       // a card of the tower was given to him
    void ChildCloseLayer(int) override;                 // the details have closed
    void RemoveAllParentLayer() override;               // a link leads elsewhere
    void editBoxReturn(EditBox* box);

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;

    // --- the choice -------------------------------------------------------
    int getMode() const { return m_iMode; }
    const RosterRules& rules() const { return rosterRules(m_iMode); }
    int getCurActorId() const { return m_iCurActorId; }
    const Ids& getFavourites() const { return m_mapCollection; }
    ActorListTableView* getTable() const { return m_pActorListTbv; }
    // The team in the order of its slots, under the keys 0, 1, 2...
    Ids getActorList() const;
    // As a silent tap on him does. One whom the table does not show is passed over.
    void pickGeneral(int heroId);

    // By the sender's ButtonTag.
    void clickMenuCallBack(Ref* sender);
    void onHttpRequest(int type); // a RosterRequest
    void addConditionSprite();
    void addFindExidBox();

private:
    static constexpr int kCardSlots = 3; // of the trial tower
    static constexpr const char* kLargeButton = "img_ui/actor_info/0_0008_btn5.png";
    static constexpr float kLargeButtonY = 26;

    // Registers an element under its name, which the node takes too.
    template <class T>
    T* keep(const std::string& name, T* node) {
        node->setName(name);
        m_mapNode[name] = node;
        return node;
    }
    // Null where this mode has no such element.
    template <class T = Node>
    T* element(const std::string& name) const {
        const auto found = m_mapNode.find(name);
        return found != m_mapNode.end() ? static_cast<T*>(found->second) : nullptr;
    }

    // His state, or null.
    static HistoryActor* generalOf(int heroId);
    bool isDefenceLocked() const { return m_iMode == kCrossServerDefenceRoster && !m_bCanDetail; }

    // --- ActorListLayer.cpp -----------------------------------------------
    void initElemData();
    void initActorListTbv();
    void onEvent(EventCustom* event);
    void turnFilterOff();

    // --- ActorListLayerLayout.cpp -----------------------------------------
    void initShowElem();
    void addTeamCounters(Node* bar);
    void addGradeMarks(Node* bar, const Vec2& place);
    void addArmsBox(Node* bar, const Vec2& place);
    void addOrderButtons(Node* bar);
    void addListTabs(Node* bar);
    void showList(int mode);
    void showTeamCounters();
    // A kept button that calls clickMenuCallBack.
    PictureButton* addMenuButton(Node* parent, const std::string& name, ButtonLook look, const Vec2& place, int tag);
    void showFilterState(); // on the filter button
    void showSortKey();     // on the sort button

    // --- ActorListLayerInput.cpp ------------------------------------------
    void setCollection(int heroId);
    void addActorDetailsLayer();
    void openDetailsIfAllowed();
    void confirm();
    void battleDispatch();
    void handOverTeam();
    void handOverGeneral();
    void goBack();
    void askBeforeLeavingUndefended();
    void askToRecruit(int button);
    void tapCardSlot(int slot);
    void tapEffectSlot(int slot);

    // --- ActorListLayerSorting.cpp ----------------------------------------
    bool loadActorSortConfig();
    void saveActorSortConfig();
    std::string getSortMenuText() const;
    bool isHideActor(int heroId) const;
    void updateFilterActor();
    void setFilterState();

    // --- ActorListLayerPanel.cpp: the general in focus --------------------
    void initRightShow();
    void updateRightShow();
    void addCardSlots(Node* page);
    void addGeneralCard(Node* page);
    void addSideButtons(Node* page);
    void addGearBox(Node* box);
    void openQuickEquipment();
    void showSideButtons(bool shown);
    void showLowerBox();
    void showGeneralCard();
    void showGear(const HistoryActor& general);
    void showTowerCards(const HistoryActor& general);
    void showEntriesLeft();

    // --- ActorListLayerRecruiting.cpp -------------------------------------
    void addEffectSlots(Node* box);
    void initHeroSeidData(int heroId);
    void updateHeroSeidShow(ActorEffectData* data);
    void addRecruitButtons(Node* page);
    void showBottomButtons();
    void showRecruitPrices(bool shown);

    // --- ActorListLayerFormation.cpp --------------------------------------
    void addPvpShow();
    void addPanelTabs(Node* ground);
    void addFormationFaces(Node* board);
    void addFormationButtons(Node* page, const Size& size);
    void callbackMenuClick(int tab);
    void updatePvpShow();
    void showFormationCaption(); // its name, level and effect
    void markGradeLimits(const Ids& team);
    void chooseFormation(int formationId);
    void clickNextItem(int direction);
    void askToRaiseFormation();
    void confirmLineUp();

    // --- ActorListLayerSetUps.cpp -----------------------------------------
    // What a mode's record of the defender calls its members.
    struct DefenderKeys {
        const char *name, *formation, *level, *team;
    };
    void markHeldElsewhere(int heroId);
    void takeStoredLineUp(const Json::Value& own, const Ids& formationLevels);
    void addDefender(const Json::Value& defender, const DefenderKeys& keys);
    void addOwnPower(float y);
    void updateOwnActorCE();
    void rollOwnPower(int target);

    // --- ActorListLayerAthletics.cpp --------------------------------------
    void deployAthleticsDefence();
    const Json::Value& athleticsOpponent() const;
    void addAttackTabs(Node* panel);
    void storeAttackTab();
    void callbackClickDispatchFormation(int tab);
    void confirmAttackTab();
    void startAthleticsFight();

    // --- ActorListLayerRequests.cpp ---------------------------------------
    using Reply = std::function<void(const Json::Value& result)>;
    void send(const char* function, const char* tag, const NetForm& form, Reply reply);
    // Sends, and has the member hear the result.
    void send(const char* function, const char* tag, const NetForm& form,
              void (ActorListLayer::*reply)(const Json::Value&));
    int formationType() const; // the id of the formation on display
    void sendWarStart();
    void sendRecruit(int payment);
    void sendLineUp(const char* function, const char* tag);
    void sendFormationRaise();
    void sendChallenge(const char* function, const char* tag);
    void sendCityAttack();
    void sendTowerStart();
    void sendShowcase();

    // --- ActorListLayerReplies.cpp ----------------------------------------
    void dispatchFunction();
    void onWarStarted(const Json::Value& result);
    void onGuildBossKnown(const Json::Value& result);
    void onChallengeStarted(const Json::Value& result);
    void onTowerStarted(const Json::Value& result);
    void onDefenceStarted(const Json::Value& result);
    void onTrialTowerStarted(const Json::Value& result);
    void onChapterBossStarted(const Json::Value& result);
    void onCityAttacked(const Json::Value& result);
    void onCityTeamSaved(const Json::Value& result);
    void onLineUpSaved(const Json::Value& result);
    void onRecruited(int heroId, const Json::Value& result);
    void onFormationRaised(int formation, const Json::Value& result);
    void onShowcaseSaved(int heroId, const Json::Value& result);
    void onCardChosen(int heroId, const Json::Value& result);

    int m_iMode = 0; // the two tabs switch between kGeneralsRoster and kRecruitRoster
    int m_iValue = 0;
    bool m_bShowCost = false;
    bool m_bRecruit = false; // opened for recruiting
    const NetWarInfo* m_pWarInfo = nullptr;
    Weak<EventDelegate> m_pEventDelegate;
    Weak<EventDelegate> m_pFormationDelegate;
    std::vector<RefPtr<CustomListener>> eventListeners;

    std::map<std::string, Node*> m_mapNode;
    ActorListTableView* m_pActorListTbv = nullptr; // null while it is being built, and reports already
    PictureButton* m_dicMenuItem = nullptr;
    EditBox* m_pFindEditBox = nullptr;
    Weak<Node> m_pChildLayer; // the CityBattleResultLayer that waits for the reply
    float m_fTablePosX = 0;
    float m_fTablePosY = 0;

    // The general in focus.
    int m_iCurActorId = -1;
    Ids m_mapCurActorInfo;                                           // by InfoKey
    std::map<int, std::unique_ptr<ActorEffectData>> m_mapEffectData; // 0 his own effects, 1 his job's
    int m_iRecruitState = kSilverButton;
    bool m_bRecruited = false;
    int m_iTeamListPos = 0;
    int m_iTouchSeidSlot = -1;
    int m_iTouchAddSeidTag = -1;

    // The team.
    Ids m_mapSelected; // slot from 1 to general, or to 0
    int m_iMaxNum = 0;
    int m_iSelectNum = 0;
    int m_iArmsNum = 0; // members of the job classes that the war demands
    int m_iOwnCE = 0;
    int m_iCEAnimStep = 0;

    // Order and filter.
    int m_iSortType = 1;
    int m_iSortSequence = 1;
    int m_iFilterState = 0;
    Ids m_mapCollection; // the favourites
    Filter m_mapFilter;

    // The formation.
    int m_iFormationId = 0; // from 0; the table's ids count from 1
    Ids m_mapFormationLv;   // by the table's id
    Ids m_mapDispatch;      // athletics attack tab to its m_iFormationId
    // Hears the yes to a new level, which the roster itself would take for a tap on general 1.
    struct FormationRaiser final : EventDelegate {
        explicit FormationRaiser(ActorListLayer& roster) : roster(roster) {}
        void RunFunction(int) override { roster.onHttpRequest(kRaiseFormationRequest); }
        ActorListLayer& roster;
    } formationRaiser{*this};

    // The opponent.
    std::string m_sOpponentId;
    std::string m_sOpponentId2; // of the battle tower
    std::string m_sOpponentName;
    int m_iStep = 0;
    int m_iCityId = 0;
    int m_iPos = 0; // strongpoint, or athletics attack tab
    Json::Value m_jsonData;
};
