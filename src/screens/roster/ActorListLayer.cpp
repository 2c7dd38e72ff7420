// The roster's life, its team, and what it is told by the table and the openers.
#include "screens/roster/ActorListLayer.h"

#include "model/AthleticsDataManager.h"
#include "screens/general_detail/ActorEffectData.h"
#include "screens/roster/ActorListTableView.h"
#include "screens/roster/RosterSettings.h"
#include "ui/kit/Kit.h"

namespace {

constexpr const char* kArrowFile = "ui_effect/ani_jiantou/ani_jiantou.ExportJson";
constexpr const char* kPowerEvent = "ActorListLayer_updateOwnActorCE";
constexpr const char* kCloseEvent = "ActorListLayer_delete_myself";
constexpr const char* kGuideEvent = "ZHAOMUXY";
constexpr int kGuidedRecruit = 2;
constexpr float kLeavingSeconds = 1;
enum Showing { kRefresh, kOpenDetails };

// How often the war's list of demanded job classes names his.
int demandsMetBy(int heroId, const NetWarInfo& war) {
    const ActorAttr* design = vxData->m_mDicHero[heroId - 1];
    const OccupationAttr* job = design ? vxData->m_mOccupationAttr[design->job] : nullptr;
    if (!job || !job->jobClass) return 0;
    return static_cast<int>(std::count_if(war.armsLimitList.begin(), war.armsLimitList.end(),
                                          [job](const auto& demand) { return demand.second == job->jobClass->cid; }));
}

} // namespace

ActorListLayer::ActorListLayer() {
    EventDispatcher* dispatcher = Director::getInstance()->getEventDispatcher();
    for (const char* name : {kPowerEvent, kCloseEvent, kGuideEvent})
        eventListeners.emplace_back(
            dispatcher->addCustomListener(name, [this](EventCustom* event) { onEvent(event); }));
    ArmatureDataManager::getInstance()->addArmatureFileInfo(getRespath(kArrowFile, 0, 1));
    NotificationCenter::getInstance()->addObserver(
        this, [this](Ref*) { updateShow(kRefresh); }, "ACTORLAYER_ACTOR_UPDATE");
}

ActorListLayer::~ActorListLayer() {
    for (const auto& listener : eventListeners)
        Director::getInstance()->getEventDispatcher()->removeListener(listener.get());
    NotificationCenter::getInstance()->removeAllObservers(this);
    ArmatureDataManager::getInstance()->removeArmatureFileInfo(getRespath(kArrowFile, 0, 1));
    if (rules().has(kLendsGear)) AthleticsDataManager::getInstance()->restoreMirrorGoods();
    if (ChessApplication* application = ChessApplication::getInstance()) application->removeUnusedTextures();
    NotificationCenter::getInstance()->postNotification("UI_NEWPLAYER_SEVENDAY_EVENT", this);
}

bool ActorListLayer::init(int mode, bool showCost, int value) {
    if (!YxLayer::init()) return false;
    // Recruiting is the second tab of the generals' list.
    m_bRecruit = mode == kRecruitRoster;
    m_iMode = m_bRecruit ? kGeneralsRoster : mode;
    // A battle that was prepared and given up would go on lending its gear to the player's own generals.
    const bool lends = m_iMode == kEventBattleRoster || m_iMode == kTrialTowerRoster;
    if (!lends && (history->battleType == kEventBattle || history->battleType == kTrialTowerBattle))
        history->battleType = kNoBattle;
    m_bShowCost = showCost;
    m_iValue = value;
    initElemData();
    initShowElem();
    initRightShow();
    initActorListTbv();
    return true;
}

void ActorListLayer::initElemData() {
    if (rules().has(kLimitsGrades)) history->defQualityNum = history->fightQualityNum = history->qualityLimitNum;
    if (rules().has(kLendsGear)) {
        AthleticsDataManager::getInstance()->loadMirrorGoods();
        AthleticsDataManager::getInstance()->loadActorEquips(m_iMode);
    }
    m_iMaxNum = rules().teamLimit();
    m_pWarInfo = currentWar();
    loadActorSortConfig(); // without a saved one the defaults stay
}

void ActorListLayer::initActorListTbv() {
    Filter start;
    if (m_iFilterState) {
        start = m_mapFilter;
        start[ActorListTableView::kFilterOnKey] = {{0, m_iFilterState}};
    }
    start[ActorListTableView::kSortKey] = {{0, m_iSortType}, {1, m_iSortSequence}};
    const int parameter = m_iMode == kRecruitRoster ? m_iValue : m_iMaxNum;
    m_pActorListTbv = ActorListTableView::create(m_iMode, this, start, m_mapCollection, parameter);
    element("bgSp")->addChild(m_pActorListTbv);
    if (!rules().has(kKeepsTeam)) return;
    for (const int heroId : readLastTeam())
        if (m_pActorListTbv->joinsUnasked(heroId)) pickGeneral(heroId);
}

HistoryActor* ActorListLayer::generalOf(int heroId) {
    const auto found = history->actorMap.find(heroId - 1);
    return found != history->actorMap.end() ? found->second : nullptr;
}

// --- the team -------------------------------------------------------------

ActorListLayer::Ids ActorListLayer::getActorList() const {
    Ids team;
    for (const auto& [slot, heroId] : m_mapSelected)
        if (heroId != 0) team.emplace(team.size(), heroId);
    return team;
}

void ActorListLayer::pickGeneral(int heroId) {
    if (m_pActorListTbv->getElemData(heroId))
        m_pActorListTbv->setSelectElem(m_pActorListTbv->GetElemInt(heroId), false);
}

void ActorListLayer::dispatchActor(int heroId, int slot) {
    if (!generalOf(heroId) || slot < 1) return;
    const bool leaves = m_mapSelected[slot] == heroId;
    const int change = leaves ? -1 : 1;
    m_mapSelected[slot] = leaves ? 0 : heroId;
    m_iSelectNum += change;
    if (m_pWarInfo) m_iArmsNum += change * demandsMetBy(heroId, *m_pWarInfo);
    showTeamCounters();
    updateOwnActorCE(); // where the mode shows it
}

void ActorListLayer::updateState() {
    m_iSelectNum = m_iArmsNum = 0;
    m_mapSelected.clear();
    showTeamCounters();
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
    m_pActorListTbv->reloadKeepingPlace();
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
    m_iTeamListPos = slot - 1;
    updateRightShow();
}

void ActorListLayer::TrialTowerCallBack() { turnFilterOff(); }

void ActorListLayer::turnFilterOff() {
    if (m_iFilterState) setFilterState();
}

// --- from the table and the screens above ---------------------------------

void ActorListLayer::RunFunction(int heroId) {
    m_iCurActorId = heroId;
    updateRightShow();
}

void ActorListLayer::updateRTDate(Ids info) {
    m_mapCurActorInfo = std::move(info);
    RunFunction(m_mapCurActorInfo[kInfoHero]);
}

void ActorListLayer::updateRTDate(int heroId) { setCollection(heroId); }

void ActorListLayer::updateShow(int what) {
    if (what == kOpenDetails) openDetailsIfAllowed();
    if (what != kRefresh) return;
    updateRightShow();
    showTeamCounters(); // who ascends costs more
    m_pActorListTbv->OnlyUpdateShow();
}

void ActorListLayer::ChildCloseLayer(int) { updateShow(kRefresh); }

void ActorListLayer::RemoveAllParentLayer() {
    scheduleOnce(
        "REMOVE", [this](float) { removeFromParent(); }, kLeavingSeconds);
}

void ActorListLayer::onEvent(EventCustom* event) {
    const std::string& name = event->getEventName();
    if (name == kPowerEvent) {
        updateOwnActorCE();
    } else if (name == kCloseEvent) {
        removeFromParent();
    } else if (name == kGuideEvent) {
        pickGeneral(kGuidedRecruit);
        history->updateGuide();
    }
}
