// The panel beside the roster's table, which shows the general in focus.
#include "screens/roster/ActorListLayer.h"

#include "data/JourneyRules.h"
#include "model/GeneralLimits.h"
#include "screens/general_detail/ActorEffectData.h"
#include "screens/general_growth/QuicklyPrepareGoods.h"
#include "ui/generals/ArmyCapabilitySprite.h"
#include "ui/generals/FaceShowSprite.h"
#include "ui/generals/GearSlotSprite.h"
#include "ui/generals/HpMpInfoSprite.h"
#include "ui/generals/SeidElemSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr const char* kFavouriteOff = "img_ui/actor_info/icon10.png";
constexpr int kGearIcons = 6;
constexpr float kIconScale = 0.8f, kCardScale = 0.92f;
constexpr float kCardTop = 430, kSideRowY = 224;
constexpr int kOutsideBattle = 2;
constexpr int kEntriesElsewhere = 20;

const char* confirmCaption(int mode) {
    switch (mode == kSpareTeamRoster ? RosterButton::details : rosterRules(mode).button) {
    case RosterButton::dispatch:
    case RosterButton::enterAlone: return "img_ui/text/text7.png";
    case RosterButton::handOverTeam:
    case RosterButton::handOverGeneral: return "img_ui/text/text37.png";
    case RosterButton::showcase: return "img_ui/text/text122.png";
    default: return "img_ui/text/text108.png";
    }
}

HistoryGoods* wornBy(const HistoryActor* general, int slot) {
    if (!general || !general->equipSlots.count(slot)) return nullptr;
    HistoryGoods* item = general->equipSlots.at(slot);
    return item->isGoods() ? item : nullptr;
}

int entriesOf(int heroId, int group) {
    const auto& counts = history->playerInfo->weekHeroPlayCounts;
    return counts.count(group) ? entryOf(counts.at(group), heroId) : 0;
}

} // namespace

// --- building -------------------------------------------------------------

void ActorListLayer::initRightShow() {
    Node* screen = element("bgSp");
    Sprite* ground = keep("rightBgSp", addPicture(screen, "img_ui/actor_info/bg12.png",
                                                  {screen->getContentSize().width, 0}, kAtBottomRight));
    Node* page = keep("intelligenceNode", uiAdd(ground, Node::create(), {}, kAtBottomLeft));
    addPicture(page, "img_ui/text/text4.png", {12, ground->getContentSize().height - 26}, kAtLeft);
    addCardSlots(page);
    addGeneralCard(page);
    addSideButtons(page);

    Sprite* box = addPicture(page, "img_ui/actor_info/bg13.png", {middleOf(ground).x, 60}, kAtBottom);
    addGearBox(box);
    addEffectSlots(box);

    const ButtonLook look{.picture = kLargeButton, .captionPicture = confirmCaption(m_iMode)};
    m_dicMenuItem = addMenuButton(page, "battleBtn", look, {middleOf(ground).x, kLargeButtonY},
                                  m_iMode == kPostRoster ? kChooseButton : kConfirmButton);
    m_mapNode["m_dicMenuItem"] = m_dicMenuItem;
    addRecruitButtons(page);
    if (rules().has(kOnFormation)) addPvpShow();
}

void ActorListLayer::addCardSlots(Node* page) {
    for (int slot = 0; slot < kCardSlots; ++slot) {
        const Vec2 place(178 + 48 * slot, 481);
        Sprite* frame =
            keep(Fmt("seidBg%d", slot), addPicture(page, "img_ui/bg_frame/fc_frame42.png", place, kAtTopLeft));
        SeidElemSprite* card =
            keep(Fmt("addSeid%d", slot), uiAdd(page, SeidElemSprite::create(1, 0.7f, 0), place, kAtTopLeft));
        card->setTag(slot);
        card->setMaskVisible(false);
        card->setAddVisible(true);
        for (Node* part : std::initializer_list<Node*>{frame, card}) {
            part->setScale(kIconScale);
            part->setVisible(m_iMode == kTrialTowerRoster);
        }
    }
}

void ActorListLayer::addGeneralCard(Node* page) {
    constexpr Vec2 kBarsPlace{148, kCardTop - 4};
    keep("faceSp", uiAdd(page, FaceShowSprite::create(1, this), {6, kCardTop}, kAtTopLeft))->setScale(kCardScale);
    keep("hpmpSp", uiAdd(page, HpMpInfoSprite::create(1, true, HpMpInfoSprite::kNarrowBars), kBarsPlace, kAtTopLeft));
    // Its rows leave the top of its box empty.
    keep("capabilitySp", uiAdd(page, ArmyCapabilitySprite::create(1, false, false, ArmyCapabilitySprite::kSmallestRows),
                               kBarsPlace + Vec2(0, -36), kAtTopLeft));
}

void ActorListLayer::addSideButtons(Node* page) {
    constexpr float kEasierToHit = 20;
    const TextLook look{.size = 14, .color = {240, 240, 240}, .outline = Color4B(0, 0, 0, 60), .anchor = kAtRight};
    keep("likeSettingLab", addLabel(page, LL("xihaoshezhi"), look, {276, kSideRowY}));
    Sprite* mark = keep("collSp", uiPicture(kFavouriteOff));
    const Size reach{mark->getContentSize().width + kEasierToHit, mark->getContentSize().height + kEasierToHit};
    addCentred(addMenuButton(page, "collMenuItem", {.size = reach}, {296, kSideRowY}, kFavouriteButton), mark);
    addMenuButton(page, "apMenuItem", {.picture = "img_ui/actor_info/btn_huyou.png", .sound = kSilent}, {269, 96},
                  kBonusButton)
        ->setLocalZOrder(1);
    showSideButtons(false);

    if (!rules().has(kCountsEntries)) return;
    Label* caption =
        keep("chuzhanLab", addLabel(page, Fmt("%s:", LL("keyong")), {.size = 14, .anchor = kAtLeft}, {12, 215}));
    keep("residueLab", addLabel(caption, "", {.size = 14, .anchor = kAtLeft}, {40, middleOf(caption).y}));
    caption->setVisible(false);
}

void ActorListLayer::addGearBox(Node* box) {
    const Size size = box->getContentSize();
    const ButtonLook look{
        .picture = "img_ui/button/button10.png", .caption = LL("kuaisuzhuengbei"), .text = {.size = 15}};
    PictureButton* quick = keep("discussMenuItem", addButton(box, "", look, {size.width - 45, size.height * 0.75f},
                                                             [this] { openQuickEquipment(); }));
    quick->setScale(0.75f);
    quick->setVisible(false);

    keep("treasureTextSp", addPicture(box, "img_ui/text/text_texiao.png", {20, size.height * 0.75f}));
    keep("treasure2TextSp", addPicture(box, "img_ui/text/text_zhiye.png", {20, size.height * 0.25f}));

    const auto& roster = history->ownHeroIndexList;
    const HistoryActor* first = roster.empty() ? nullptr : generalOf(roster.begin()->second + 1);
    for (int slot = 0; slot < kGearIcons; ++slot) {
        const Vec2 place(75 + 57 * (slot % kTreasureSlots), size.height * (slot < kTreasureSlots ? 0.75f : 0.25f));
        GearSlotSprite* icon =
            keep(Fmt("GoodsElem%d", slot), uiAdd(box, GearSlotSprite::create(wornBy(first, slot), kIconScale), place));
        icon->setDelegate(this);
        icon->rosterMode = m_iMode;
        icon->setIsBattle(kOutsideBattle);
        icon->touchEnabled = false; // until it is some general's
        icon->setVisible(false);
    }
}

void ActorListLayer::openQuickEquipment() {
    if (isDefenceLocked()) return toast(Fmt(LL("zsbsyjksbkggzb"), 1));
    if (m_iMode == kTrialTowerRoster) return toast(Fmt(LL("dqmsbksy"), 1));
    HistoryActor* general = generalOf(m_iCurActorId);
    if (!general) return toast(LL("qingxuanzewujiang"));
    openScreen(QuicklyPrepareGoods::create(general, this, m_iMode));
}

// --- showing --------------------------------------------------------------

void ActorListLayer::updateRightShow() {
    showSideButtons(m_iMode != kRecruitRoster && m_iMode != kEventBattleRoster);
    uiSetPicture(element<Sprite>("collSp"),
                 m_mapCollection.count(m_iCurActorId) ? "img_ui/actor_info/icon9.png" : kFavouriteOff);
    showLowerBox();
    if (HistoryActor* general = generalOf(m_iCurActorId)) {
        showGeneralCard();
        initHeroSeidData(m_iCurActorId);
        for (const auto& [type, row] : m_mapEffectData) updateHeroSeidShow(row.get());
        if (m_iMode != kRecruitRoster) showGear(*general);
        if (m_iMode == kTrialTowerRoster) showTowerCards(*general);
    }
    showBottomButtons();
    if (rules().has(kCountsEntries)) showEntriesLeft();
    if (rules().has(kOnFormation)) updatePvpShow();
}

void ActorListLayer::showSideButtons(bool shown) {
    for (const char* name : {"likeSettingLab", "collMenuItem", "apMenuItem"}) element(name)->setVisible(shown);
}

// Who may be recruited is judged by his effects, everybody else by his gear.
void ActorListLayer::showLowerBox() {
    const bool showsEffects = m_iMode == kRecruitRoster;
    element<FaceShowSprite>("faceSp")->showCE(false);
    element("discussMenuItem")->setVisible(!showsEffects);
    uiSetPicture(element<Sprite>("treasureTextSp"),
                 showsEffects ? "img_ui/text/text_texiao.png" : "img_ui/text/text110.png");
    uiSetPicture(element<Sprite>("treasure2TextSp"),
                 showsEffects ? "img_ui/text/text_zhiye.png" : "img_ui/text/text111.png");
    for (int slot = 0; slot < kGearIcons; ++slot) {
        element(Fmt("bgSpSeid%d", slot))->setVisible(showsEffects);
        element(Fmt("GoodsElem%d", slot))->setVisible(!showsEffects);
    }
}

void ActorListLayer::showGeneralCard() {
    FaceShowSprite* card = element<FaceShowSprite>("faceSp");
    card->updateShowById(m_iCurActorId);
    if (m_iMode == kEventBattleRoster || m_iMode == kTrialTowerRoster) card->canShowBall(false);
    element<HpMpInfoSprite>("hpmpSp")->updateShow(m_iCurActorId);
    element<ArmyCapabilitySprite>("capabilitySp")->updateShow(m_iCurActorId);
}

void ActorListLayer::showGear(const HistoryActor& general) {
    const bool mayChange = m_iMode == kTrialTowerRoster
                               ? general.ownFlag
                               : m_iMode == kEventBattleRoster || history->isOwnActor(m_iCurActorId);
    for (int slot = 0; slot < kGearIcons; ++slot) {
        GearSlotSprite* icon = element<GearSlotSprite>(Fmt("GoodsElem%d", slot));
        icon->rosterMode = m_iMode;
        icon->updateSprite(wornBy(&general, slot), false);
        icon->touchEnabled = mayChange;
        icon->setAttribute(m_iCurActorId, slot);
    }
}

void ActorListLayer::showTowerCards(const HistoryActor& general) {
    for (int slot = 0; slot < kCardSlots; ++slot) {
        SeidElemSprite* card = element<SeidElemSprite>(Fmt("addSeid%d", slot));
        const int effect = entryOf(general.towerSeids, slot);
        const bool holdsCard = effectInSlot(effect) != nullptr;
        if (holdsCard) card->updateShowById(effect, 0, false);
        card->setAddVisible(!holdsCard);
    }
}

void ActorListLayer::showEntriesLeft() {
    const NetWarInfo* war = m_iMode == kStageRoster ? currentWar() : nullptr; // the others have no stage
    const bool isJourney = war && war->battleType == kJourneyBattle;
    const int most = isJourney ? kJourneyEntries : kEntriesElsewhere;
    const int used = entriesOf(m_iCurActorId, isJourney ? history->battleWarDifficulty + 1 : 0);
    element<Label>("residueLab")->setString(Fmt("%d/%d", most - used, most));
    element("chuzhanLab")->setVisible(isJourney);
}
