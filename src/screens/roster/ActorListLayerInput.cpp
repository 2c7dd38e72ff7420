// What the roster's buttons do.
#include "screens/roster/ActorListLayer.h"

#include "model/AthleticsDataManager.h"
#include "model/BattleStart.h"
#include "screens/city_war/CityBattleResultLayer.h"
#include "screens/general_detail/ActorDetailsLayer.h"
#include "screens/general_growth/ActorPopLayer.h"
#include "screens/roster/ActorListTableView.h"
#include "screens/roster/AttackPanel.h"
#include "screens/roster/DemandedArms.h"
#include "screens/roster/FormationPage.h"
#include "screens/roster/RosterTeam.h"
#include "screens/treasure_strengthening/ArtifactProtectLayer.h"
#include "ui/dialogs/Question.h"
#include "ui/kit/Kit.h"

void ActorListLayer::clickMenuCallBack(Ref* sender) { click(static_cast<Node*>(sender)->getTag()); }

void ActorListLayer::click(int tag) {
    switch (tag) {
    case kFilterButton: return setFilterState();
    case kSortButton: return addConditionSprite();
    case kFavouriteButton: return setCollection(m_iCurActorId);
    case kConfirmButton: return confirm();
    case kBackButton: return goBack();
    case kGoldButton:
    case kSilverButton: return askToRecruit(tag);
    case kBonusButton: return openScreen(ArtifactProtectLayer::create(m_iCurActorId));
    case kChooseButton: return handOverGeneral();
    }
}

void ActorListLayer::editBoxReturn(EditBox* box) {
    PlayEffect(kClickSound);
    turnFilterOff();
    m_pActorListTbv->sortActorByName(box->getText());
}

bool ActorListLayer::refuseIfLocked(const char* refusal) const {
    const bool isLocked = m_iMode == kCrossServerDefenceRoster && !m_bCanDetail;
    if (isLocked) toast(Fmt(LL(refusal), 1));
    return isLocked;
}

// --- the large button -----------------------------------------------------

void ActorListLayer::confirm() {
    switch (rules().button) {
    case RosterButton::dispatch: return battleDispatch();
    case RosterButton::details: return openDetailsIfAllowed();
    case RosterButton::handOverTeam: return handOverTeam();
    case RosterButton::handOverGeneral: return handOverGeneral();
    case RosterButton::showcase:
        if (history->playerInfo->fiveHeroesSet.count(m_iCurActorId)) return toast(LL("ypzdwj"), News::good);
        return onHttpRequest(rules().request);
    case RosterButton::enterAlone:
        if (getActorList().empty()) return toast(Fmt(LL("zsczdwj"), 1));
        return onHttpRequest(rules().request);
    }
}

void ActorListLayer::battleDispatch() {
    constexpr int kLeastTeam = 2;
    const Ids team = getActorList();
    const int least = m_pWarInfo && m_pWarInfo->number_least > 0 ? m_pWarInfo->number_least : kLeastTeam;
    if (std::ssize(team) < least) return toast(Fmt(LL("zsczdwj"), least));
    if (m_pWarInfo && demandedArmsIn(team, *m_pWarInfo) < m_pWarInfo->armsLimit)
        return toast(Fmt(LL("asczzdwj"), m_pWarInfo->armsLimit));
    if (rules().request == kAsksNothing) return handOverTeam();
    onHttpRequest(rules().request);
}

// Whoever hears of the choice may close the roster himself.
void ActorListLayer::handOverTeam() {
    const RefPtr<Node> alive(this);
    if (EventDelegate* opener = m_pEventDelegate.get()) opener->updateRTDate(getActorList());
    removeFromParent();
}

void ActorListLayer::handOverGeneral() {
    if (m_iCurActorId < 1) return toast(LL("qingxuanzewujiang"));
    const RefPtr<Node> alive(this);
    if (EventDelegate* opener = m_pEventDelegate.get()) opener->updateShow(m_iCurActorId);
    removeFromParent();
}

void ActorListLayer::openDetailsIfAllowed() {
    if (!refuseIfLocked("zsbsyjksbktz")) addActorDetailsLayer();
}

void ActorListLayer::addActorDetailsLayer() {
    const bool onlyToLookAt = m_iMode == kRecruitRoster
                                  ? entryOf(m_mapCurActorInfo, kInfoOwned) == 0
                                  : rules().has(kOffersRecruits) && !history->isOwnActor(m_iCurActorId);
    openScreen(ActorDetailsLayer::create(m_iCurActorId, this, settings.favourites, onlyToLookAt, m_iMode));
}

// --- the formation page's button ------------------------------------------

void ActorListLayer::confirmLineUp() {
    if (attackPanel) return attackPanel->confirm();
    const Ids team = getActorList();
    if (m_iMode == kAthleticsDefenceRoster) {
        AthleticsDataManager* athletics = AthleticsDataManager::getInstance();
        return athletics->deployDefence(athletics->defenceLineupNo, formationPage->getFormation(), teamArray(team));
    }
    if (refuseIfLocked("zsbsyjksbkgg")) return;
    const bool isLeftToServer = m_iMode == kArenaDefenceRoster || m_iMode == kGloriousDefenceRoster;
    const int least = m_iMode == kCityTeamRoster ? kFormationPlaces : isLeftToServer ? 0 : 1;
    if (std::ssize(team) < least) return toast(Fmt(LL("zsczdwj"), least));
    if (m_iMode == kGloriousAttackRoster && metGradeLimits(team).size() < team.size())
        return toast(Fmt(LL("wjbfhcxxz"), 1));

    onHttpRequest(rules().request);
    if (m_iMode != kCityAttackRoster) return;
    CityBattleResultLayer* waiting = CityBattleResultLayer::create();
    requests.overlay = waiting;
    openScreen(waiting);
}

// --- recruiting -----------------------------------------------------------

void ActorListLayer::askToRecruit(int button) {
    m_iRecruitState = button;
    Ids price = m_mapCurActorInfo;
    if (button == kGoldButton)
        price[kInfoSilver] = price[kInfoJadeSeal] = 0;
    else
        price[kInfoGold] = 0;
    openScreen(ActorPopLayer::create(kRecruitPop, this, price));
}

void ActorListLayer::popLayerCallBack(int, int) {
    onHttpRequest(m_iRecruitState == kGoldButton ? kRecruitForGoldRequest : kRecruitForSilverRequest);
}

// --- leaving --------------------------------------------------------------

void ActorListLayer::goBack() {
    if (m_iMode == kCrossServerDefenceRoster && !m_bHasDefence) return askBeforeLeavingUndefended();
    const RefPtr<Node> alive(this);
    EventDelegate* opener = m_pEventDelegate.get();
    if (opener && m_bRecruit && requests.hasRecruited) opener->ChildCloseLayer(0);
    leaveLastBattle(); // that was prepared here
    removeFromParent();
}

void ActorListLayer::askBeforeLeavingUndefended() {
    askQuestion(this, LL("dybixufangshou"), [this] {
        Json::Value news;
        news["type"] = "cantSaveFormation";
        if (EventDelegate* opener = m_pFormationDelegate.get()) opener->childCallBack(news);
        leaveLastBattle();
        removeFromParent();
    });
}
