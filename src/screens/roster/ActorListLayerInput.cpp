// What the roster's buttons and slots do.
#include "screens/roster/ActorListLayer.h"

#include "battle/hud/SysGoodAndSkillLayer.h"
#include "screens/challenges/GameBattleSelectSeidLayer.h"
#include "screens/general_detail/ActorDetailsLayer.h"
#include "screens/general_detail/ActorEffectData.h"
#include "screens/general_growth/ActorPopLayer.h"
#include "screens/roster/ActorListTableView.h"
#include "screens/treasure_strengthening/ArtifactProtectLayer.h"
#include "ui/dialogs/DJPopLayer.h"
#include "ui/generals/SeidElemDialogLayer.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kLeastTeam = 2;
constexpr int kEffectsInRow = 3, kEffectSlots = 2 * kEffectsInRow;
constexpr int kNoSlot = -1;

void describeEffect(int seid) { openScreen(SeidElemDialogLayer::create(seid, 0, 0, 0)); }

} // namespace

void ActorListLayer::clickMenuCallBack(Ref* sender) {
    const int tag = static_cast<Node*>(sender)->getTag();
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

void ActorListLayer::setCollection(int heroId) {
    if (heroId < 1) return;
    if (m_mapCollection.erase(heroId) == 0) m_mapCollection[heroId] = 1;
    saveActorSortConfig();
    m_pActorListTbv->setCollectionById(heroId);
    updateRightShow();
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
        if (m_iSelectNum < 1) return toast(Fmt(LL("zsczdwj"), 1));
        return onHttpRequest(rules().request);
    }
}

void ActorListLayer::battleDispatch() {
    const int least = m_pWarInfo && m_pWarInfo->number_least > 0 ? m_pWarInfo->number_least : kLeastTeam;
    if (m_iSelectNum < least) return toast(Fmt(LL("zsczdwj"), least));
    if (m_pWarInfo && m_iArmsNum < m_pWarInfo->armsLimit) return toast(Fmt(LL("asczzdwj"), m_pWarInfo->armsLimit));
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
    if (isDefenceLocked()) return toast(Fmt(LL("zsbsyjksbktz"), 1));
    addActorDetailsLayer();
}

void ActorListLayer::addActorDetailsLayer() {
    const bool onlyToLookAt = m_iMode == kRecruitRoster
                                  ? entryOf(m_mapCurActorInfo, kInfoOwned) == 0
                                  : rules().has(kOffersRecruits) && !history->isOwnActor(m_iCurActorId);
    openScreen(ActorDetailsLayer::create(m_iCurActorId, this, m_mapCollection, onlyToLookAt, m_iMode));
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
    if (opener && m_bRecruit && m_bRecruited) opener->ChildCloseLayer(0);
    removeFromParent();
}

void ActorListLayer::askBeforeLeavingUndefended() {
    DJPopLayer* dialog = DJPopLayer::create();
    dialog->setTitle(LL("dybixufangshou"));
    dialog->setCancelCallBack([dialog](Ref*) {
        PlayEffect(kClickSound);
        dialog->removeFromParent();
    });
    dialog->setConfirmCallBack([dialog, weak = Weak<ActorListLayer>(this)](Ref*) {
        const RefPtr<ActorListLayer> roster(weak.get());
        PlayEffect(kClickSound);
        dialog->removeFromParent();
        if (!roster) return;
        Json::Value news;
        news["type"] = "cantSaveFormation";
        if (EventDelegate* opener = roster->m_pFormationDelegate.get()) opener->childCallBack(news);
        roster->removeFromParent();
    });
    openScreen(dialog);
}

// --- the slots of effects and of the trial tower's cards ------------------

bool ActorListLayer::onTouchBegan(Touch* touch, Event*) {
    for (const Node* node = this; node; node = node->getParent())
        if (!node->isVisible()) return false;
    const auto touchedSlot = [this, touch](const char* name, int count) {
        for (int slot = 0; slot < count; ++slot) {
            const Node* node = element(Fmt(name, slot));
            if (node && node->isVisible() && isTouched(node, touch)) return slot;
        }
        return kNoSlot;
    };
    m_iTouchSeidSlot = m_iMode == kRecruitRoster ? touchedSlot("bgSpSeid%d", kEffectSlots) : kNoSlot;
    m_iTouchAddSeidTag = generalOf(m_iCurActorId) ? touchedSlot("addSeid%d", kCardSlots) : kNoSlot;
    return true;
}

void ActorListLayer::onTouchMoved(Touch* touch, Event*) {
    if (isDragged(touch)) m_iTouchSeidSlot = m_iTouchAddSeidTag = kNoSlot;
}

void ActorListLayer::onTouchEnded(Touch*, Event*) {
    if (m_iTouchAddSeidTag != kNoSlot) tapCardSlot(m_iTouchAddSeidTag);
    if (m_iTouchSeidSlot != kNoSlot) tapEffectSlot(m_iTouchSeidSlot);
}

void ActorListLayer::tapCardSlot(int slot) {
    PlayEffect(kClickSound);
    const int card = entryOf(generalOf(m_iCurActorId)->towerSeids, slot);
    const bool hasCard = effectInSlot(card) != nullptr;
    if (history->poolSeidMap.empty()) return hasCard ? describeEffect(card) : toast(LL("dqwkyjnp"));
    GameBattleSelectSeidLayer* cards =
        GameBattleSelectSeidLayer::create(slot, this, GameBattleSelectSeidLayer::kForSlot);
    if (hasCard) cards->setCurSeidShow(card);
    openScreen(cards);
}

void ActorListLayer::tapEffectSlot(int slot) {
    const bool isOwnEffect = slot < kEffectsInRow;
    const auto row = m_mapEffectData.find(isOwnEffect ? 0 : 1);
    HistoryActor* general = generalOf(m_iCurActorId);
    if (row == m_mapEffectData.end() || !general) return;
    const ActorEffectData& effects = *row->second;
    const int index = slot % kEffectsInRow;
    const bool isSpecial = vxData->isExHero(m_iCurActorId);
    if (isSpecial && isOwnEffect) return openScreen(SysGoodAndSkillLayer::create(general));

    const bool isFilled = element(Fmt("iconSpSeid%d", slot))->isVisible();
    const bool isLocked = isOwnEffect ? entryOf(effects.slotOpen, index) == 0 : !isFilled && !isSpecial;
    if (isLocked) {
        const int quality = entryOf(effects.slotOpenOrder, index);
        return toast(Fmt("%s:%s", LL("kaiqitiaojian"), Fmt(LL("sqianghuadaodji"), LL("wujiang"), quality)));
    }
    if (isFilled) describeEffect(entryOf(effects.slotSeid, index));
}
