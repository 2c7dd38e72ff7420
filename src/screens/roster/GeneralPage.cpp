#include "screens/roster/GeneralPage.h"

#include "data/JourneyRules.h"
#include "model/GeneralLimits.h"
#include "screens/general_growth/QuicklyPrepareGoods.h"
#include "screens/roster/ActorListLayer.h"
#include "screens/roster/BottomButtons.h"
#include "screens/roster/EffectRows.h"
#include "screens/roster/RosterEntries.h"
#include "screens/roster/TowerCards.h"
#include "ui/generals/ArmyCapabilitySprite.h"
#include "ui/generals/FaceShowSprite.h"
#include "ui/generals/GearSlotSprite.h"
#include "ui/generals/HpMpInfoSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr const char* kFavouriteOff = "img_ui/actor_info/icon10.png";
constexpr float kIconScale = 0.8f, kCardScale = 0.92f;
constexpr float kCardTop = 430, kSideRowY = 224;
constexpr Vec2 kTowerCardsPlace{178, 481};
constexpr int kOutsideBattle = 2;
constexpr int kEntriesElsewhere = 20;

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

bool GeneralPage::init(ActorListLayer* owner, const Size& panel) {
    if (!Node::init()) return false;
    roster = owner;
    setName("intelligenceNode");
    addPicture(this, "img_ui/text/text4.png", {12, panel.height - 26}, kAtLeft);
    if (roster->getMode() == kTrialTowerRoster)
        towerCards = uiAdd(this, TowerCards::create(roster), kTowerCardsPlace, kAtBottomLeft);
    addCard();
    addSideButtons();

    Sprite* box = addPicture(this, "img_ui/actor_info/bg13.png", {panel.width / 2, 60}, kAtBottom);
    addGearBox(box);
    effects = uiAdd(box, EffectRows::create(box->getContentSize().height), {}, kAtBottomLeft);
    buttons = uiAdd(this, BottomButtons::create(roster, panel.width / 2), {}, kAtBottomLeft);
    return true;
}

void GeneralPage::addCard() {
    constexpr Vec2 kBarsPlace{148, kCardTop - 4};
    card = uiAdd(this, FaceShowSprite::create(1, roster), {6, kCardTop}, kAtTopLeft);
    card->setScale(kCardScale);
    card->showCE(false);
    bars = uiAdd(this, HpMpInfoSprite::create(1, true, HpMpInfoSprite::kNarrowBars), kBarsPlace, kAtTopLeft);
    // Its rows leave the top of its box empty.
    capability = uiAdd(this, ArmyCapabilitySprite::create(1, false, false, ArmyCapabilitySprite::kSmallestRows),
                       kBarsPlace + Vec2(0, -36), kAtTopLeft);
}

void GeneralPage::addSideButtons() {
    constexpr float kEasierToHit = 20;
    const TextLook look{.size = 14, .color = {240, 240, 240}, .outline = Color4B(0, 0, 0, 60), .anchor = kAtRight};
    favouriteCaption = addLabel(this, LL("xihaoshezhi"), look, {276, kSideRowY});
    favouriteMark = uiPicture(kFavouriteOff);
    const Size mark = favouriteMark->getContentSize(), reach{mark.width + kEasierToHit, mark.height + kEasierToHit};
    favouriteButton = roster->addMenuButton(this, "collMenuItem", {.size = reach}, {296, kSideRowY},
                                            ActorListLayer::kFavouriteButton);
    addCentred(favouriteButton, favouriteMark);
    const ButtonLook bonus{.picture = "img_ui/actor_info/btn_huyou.png", .sound = kSilent};
    bonusButton = roster->addMenuButton(this, "apMenuItem", bonus, {269, 96}, ActorListLayer::kBonusButton);
    bonusButton->setLocalZOrder(1);

    if (!roster->rules().has(kCountsEntries)) return;
    entriesCaption = addLabel(this, Fmt("%s:", LL("keyong")), {.size = 14, .anchor = kAtLeft}, {12, 215});
    entries = addLabel(entriesCaption, "", {.size = 14, .anchor = kAtLeft}, {40, middleOf(entriesCaption).y});
}

void GeneralPage::addGearBox(Node* box) {
    const Size size = box->getContentSize();
    const float upper = size.height * 0.75f, lower = size.height * 0.25f;
    const ButtonLook look{
        .picture = "img_ui/button/button10.png", .caption = LL("kuaisuzhuengbei"), .text = {.size = 15}};
    quickButton = addButton(box, "discussMenuItem", look, {size.width - 45, upper}, [this] { openQuickEquipment(); });
    quickButton->setScale(0.75f);
    upperTitle = addPicture(box, "img_ui/text/text_texiao.png", {20, upper});
    lowerTitle = addPicture(box, "img_ui/text/text_zhiye.png", {20, lower});

    const auto& own = history->ownHeroIndexList;
    const HistoryActor* first = own.empty() ? nullptr : rosterGeneral(own.begin()->second + 1);
    for (int slot = 0; slot < std::ssize(gear); ++slot) {
        const Vec2 place(75 + 57 * (slot % kTreasureSlots), slot < kTreasureSlots ? upper : lower);
        GearSlotSprite* icon = gear[slot] = uiAdd(box, GearSlotSprite::create(wornBy(first, slot), kIconScale), place);
        icon->setName(Fmt("GoodsElem%d", slot));
        icon->setDelegate(roster);
        icon->rosterMode = roster->getMode();
        icon->setIsBattle(kOutsideBattle);
        icon->touchEnabled = false; // until it is some general's
    }
}

void GeneralPage::openQuickEquipment() {
    if (roster->refuseIfLocked("zsbsyjksbkggzb")) return;
    if (roster->getMode() == kTrialTowerRoster) return toast(Fmt(LL("dqmsbksy"), 1));
    HistoryActor* general = rosterGeneral(roster->getCurActorId());
    if (!general) return toast(LL("qingxuanzewujiang"));
    openScreen(QuicklyPrepareGoods::create(general, roster, roster->getMode()));
}

// --- showing --------------------------------------------------------------

void GeneralPage::show() {
    const int mode = roster->getMode(), heroId = roster->getCurActorId();
    for (Node* part : std::initializer_list<Node*>{favouriteCaption, favouriteButton, bonusButton})
        part->setVisible(mode != kRecruitRoster && mode != kEventBattleRoster);
    uiSetPicture(favouriteMark, roster->getFavourites().count(heroId) ? "img_ui/actor_info/icon9.png" : kFavouriteOff);

    // Who may be recruited is judged by his effects, everybody else by his gear.
    const bool showsEffects = mode == kRecruitRoster;
    uiSetPicture(upperTitle, showsEffects ? "img_ui/text/text_texiao.png" : "img_ui/text/text110.png");
    uiSetPicture(lowerTitle, showsEffects ? "img_ui/text/text_zhiye.png" : "img_ui/text/text111.png");
    quickButton->setVisible(!showsEffects);
    for (GearSlotSprite* icon : gear) icon->setVisible(!showsEffects);
    effects->setVisible(showsEffects);

    if (const HistoryActor* general = rosterGeneral(heroId)) {
        showCard();
        showsEffects ? effects->show(heroId) : showGear(*general);
        if (towerCards) towerCards->show(*general);
    }
    if (entries) showEntriesLeft();
    buttons->show();
}

void GeneralPage::showCard() {
    const int heroId = roster->getCurActorId();
    card->updateShowById(heroId);
    if (roster->getMode() == kEventBattleRoster || roster->getMode() == kTrialTowerRoster) card->canShowBall(false);
    bars->updateShow(heroId);
    capability->updateShow(heroId);
}

void GeneralPage::showGear(const HistoryActor& general) {
    const int mode = roster->getMode(), heroId = roster->getCurActorId();
    const bool mayChange =
        mode == kTrialTowerRoster ? general.ownFlag : mode == kEventBattleRoster || history->isOwnActor(heroId);
    for (int slot = 0; slot < std::ssize(gear); ++slot) {
        gear[slot]->rosterMode = mode;
        gear[slot]->updateSprite(wornBy(&general, slot), false);
        gear[slot]->touchEnabled = mayChange;
        gear[slot]->setAttribute(heroId, slot);
    }
}

void GeneralPage::showEntriesLeft() {
    const NetWarInfo* war = roster->getMode() == kStageRoster ? currentWar() : nullptr; // the others have no stage
    const bool isJourney = war && war->battleType == kJourneyBattle;
    const int most = isJourney ? kJourneyEntries : kEntriesElsewhere;
    const int used = entriesOf(roster->getCurActorId(), isJourney ? history->battleWarDifficulty + 1 : 0);
    entries->setString(Fmt("%d/%d", most - used, most));
    entriesCaption->setVisible(isJourney);
}
