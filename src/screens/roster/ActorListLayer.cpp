// The roster's life, its team, and what it is told by the table and the openers.
#include "screens/roster/ActorListLayer.h"

#include "data/TowerCards.h"
#include "model/AthleticsDataManager.h"
#include "model/BattleStart.h"
#include "screens/roster/ActorFilterTableView.h"
#include "screens/roster/ActorListTableView.h"
#include "screens/roster/ActorSortSprite.h"
#include "screens/roster/FormationPage.h"
#include "screens/roster/OwnPower.h"
#include "screens/roster/TeamCounters.h"
#include "ui/kit/Kit.h"
#include "ui/kit/TouchVeil.h"

namespace {

constexpr const char* kPowerEvent = "ActorListLayer_updateOwnActorCE";
constexpr const char* kCloseEvent = "ActorListLayer_delete_myself";
constexpr const char* kGuideEvent = "ZHAOMUXY";
constexpr int kGuidedRecruit = 2;
enum Showing { kRefresh, kOpenDetails };

} // namespace

ActorListLayer* ActorListLayer::createForBattle(int mode, int battleType, int warId, bool showCost) {
    history->battleType = battleType;
    history->curWarId = warId;
    history->battleWarDifficulty = 0;
    history->updateGeneralEffects(); // what the war gives them counts for all, not only for those that he changes
    return create(mode, showCost, 0);
}

ActorListLayer::ActorListLayer() {
    EventDispatcher* dispatcher = Director::getInstance()->getEventDispatcher();
    for (const char* name : {kPowerEvent, kCloseEvent, kGuideEvent})
        eventListeners.emplace_back(
            dispatcher->addCustomListener(name, [this](EventCustom* event) { onEvent(event); }));
    NotificationCenter::getInstance()->addObserver(
        this, [this](Ref*) { updateShow(kRefresh); }, "ACTORLAYER_ACTOR_UPDATE");
}

ActorListLayer::~ActorListLayer() {
    for (const auto& listener : eventListeners)
        Director::getInstance()->getEventDispatcher()->removeListener(listener.get());
    NotificationCenter::getInstance()->removeAllObservers(this);
    if (rules().has(kLendsGear)) AthleticsDataManager::getInstance()->restoreMirrorGoods();
    if (ChessApplication* application = ChessApplication::getInstance()) application->removeUnusedTextures();
    NotificationCenter::getInstance()->postNotification("UI_NEWPLAYER_SEVENDAY_EVENT", this);
}

bool ActorListLayer::init(int mode, bool showCost, int value) {
    if (!YxLayer::init()) return false;
    // Recruiting is the second tab of the generals' list.
    m_bRecruit = mode == kRecruitRoster;
    m_iMode = m_bRecruit ? kGeneralsRoster : mode;
    if (rules().has(kOutsideBattles)) leaveLastBattle();
    if (rules().has(kLimitsGrades)) history->defQualityNum = history->fightQualityNum = history->qualityLimitNum;
    if (rules().has(kLendsGear)) {
        AthleticsDataManager::getInstance()->loadMirrorGoods();
        AthleticsDataManager::getInstance()->loadActorEquips(m_iMode);
    }
    m_pWarInfo = currentWar();
    settings = readRosterSettings().value_or(RosterSettings());
    initShowElem(showCost);
    initRightShow();
    initActorListTbv(value);
    return true;
}

void ActorListLayer::initActorListTbv(int pedigreeId) {
    const int parameter = m_iMode == kRecruitRoster ? pedigreeId : rules().teamLimit();
    m_pActorListTbv = ActorListTableView::create(m_iMode, this, settings, parameter);
    ground->addChild(m_pActorListTbv);
    showTeam(); // with those whom the war demands
    if (!rules().has(kKeepsTeam)) return;
    for (const int heroId : readLastTeam())
        if (m_pActorListTbv->joinsUnasked(heroId)) pickGeneral(heroId);
}

// --- the team -------------------------------------------------------------

ActorListLayer::Ids ActorListLayer::getActorList() const {
    Ids team;
    if (!m_pActorListTbv) return team;
    for (const auto& [slot, heroId] : m_pActorListTbv->getTeam()) team.emplace(team.size(), heroId);
    return team;
}

void ActorListLayer::pickGeneral(int heroId) {
    if (m_pActorListTbv->getElemData(heroId))
        m_pActorListTbv->setSelectElem(m_pActorListTbv->GetElemInt(heroId), false);
}

void ActorListLayer::dispatchActor(int, int) {
    if (m_pActorListTbv) showTeam();
}

void ActorListLayer::showTeam() {
    counters->show(getActorList());
    if (ownPower) ownPower->updateOwnActorCE(getActorList());
}

void ActorListLayer::updateState() {
    m_pActorListTbv->resetItemState();
    const AthleticsDataManager* athletics = AthleticsDataManager::getInstance();
    for (const auto& [number, team] : athletics->attackLineups) {
        const bool isEdited = number == athletics->attackLineupNo;
        for (const int heroId : team) {
            ActorListData* entry = m_pActorListTbv->getElemData(heroId);
            if (!entry) {
                if (isEdited) m_pActorListTbv->addHideActor(heroId);
                continue;
            }
            entry->setSelected(0);
            entry->setDefensiveId(number);
            if (isEdited)
                pickGeneral(heroId);
            else
                m_pActorListTbv->setDefensiveElem(m_pActorListTbv->GetElemInt(heroId), false);
        }
    }
    showTeam();
    m_pActorListTbv->reloadKeepingPlace();
}

void ActorListLayer::updateFilterActor() {
    AthleticsDataManager* athletics = AthleticsDataManager::getInstance();
    std::vector<int>& stored = athletics->attackLineups[athletics->attackLineupNo];
    const std::vector<int> former = std::exchange(stored, {});
    for (const auto& [position, heroId] : getActorList()) stored.push_back(heroId);
    if (!settings.filterState) return;
    for (const int heroId : former)
        if (!passesFilter(settings.filter, heroId, m_iMode) && std::ranges::count(stored, heroId) == 0)
            stored.push_back(heroId);
}

// --- order, filter and favourites -----------------------------------------

void ActorListLayer::updateRTDate(int what, int sortType) {
    if (what == ActorSortSprite::kSortChosen) sortBy(sortType);
}

void ActorListLayer::sortBy(int sortType) {
    m_pActorListTbv->SortAllActor(sortType);
    chooseSortType(sortType, settings.sortType, settings.sortSequence);
    showSortKey();
    saveActorSortConfig();
}

void ActorListLayer::setFilterState() {
    if (m_iMode == kAthleticsAttackRoster) updateFilterActor();
    if (!settings.filterState) return openScreen(ActorFilterTableView::create(this, settings.filter));
    m_pActorListTbv->RemoveFilter();
    settings.filterState = 0;
    saveActorSortConfig();
    showFilterState();
}

void ActorListLayer::turnFilterOff() {
    if (settings.filterState) setFilterState();
}

void ActorListLayer::filterBy(RosterFilter condition) {
    settings.filter = withAllCampsIfNone(std::move(condition));
    m_pActorListTbv->FilterActorList(settings.filter);
    settings.filterState = 1;
    saveActorSortConfig();
    showFilterState();
}

void ActorListLayer::setCollection(int heroId) {
    if (heroId < 1) return;
    if (settings.favourites.erase(heroId) == 0) settings.favourites[heroId] = 1;
    saveActorSortConfig();
    m_pActorListTbv->setCollectionById(heroId);
    updateRightShow();
}

// --- from the openers -----------------------------------------------------

void ActorListLayer::addHangUpActorListData(Ids team) {
    for (const auto& [index, heroId] : team) pickGeneral(heroId);
}

void ActorListLayer::setCurTeamListHeroId(int heroId, int slot) {
    if (heroId > 0) {
        m_iCurActorId = heroId;
        pickGeneral(heroId);
    }
    requests.target.place = slot - 1;
    updateRightShow();
}

void ActorListLayer::TrialTowerCallBack() { turnFilterOff(); }

// --- from the table and the screens above ---------------------------------

void ActorListLayer::RunFunction(int heroId) {
    m_iCurActorId = heroId;
    updateRightShow();
}

void ActorListLayer::showRow(Ids info) {
    m_mapCurActorInfo = std::move(info);
    RunFunction(m_mapCurActorInfo[kInfoHero]);
}

void ActorListLayer::updateShow(int what) {
    if (what == kOpenDetails) openDetailsIfAllowed();
    if (what != kRefresh) return;
    updateRightShow();
    showTeam(); // who ascends costs more
    m_pActorListTbv->OnlyUpdateShow();
}

void ActorListLayer::connectingCallBack(Ids choice) {
    enum CardChoice { kChoiceKind, kChoiceSlot, kChoiceCard };
    if (choice[kChoiceKind] == kGiveCardToSlot) requests.sendCard(choice[kChoiceSlot], choice[kChoiceCard]);
}

void ActorListLayer::ChildCloseLayer(int) { updateShow(kRefresh); }

void ActorListLayer::RemoveAllParentLayer() {
    leaveLastBattle();
    closeBehindNext(this);
}

void ActorListLayer::onEvent(EventCustom* event) {
    const std::string& name = event->getEventName();
    if (name == kPowerEvent) {
        showTeam();
    } else if (name == kCloseEvent) {
        removeFromParent();
    } else if (name == kGuideEvent) {
        pickGeneral(kGuidedRecruit);
        history->updateGuide();
    }
}
