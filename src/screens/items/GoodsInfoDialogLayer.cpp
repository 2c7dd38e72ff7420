// What the dialog shows, and its touches.
#include "screens/items/GoodsInfoDialogLayer.h"

#include "core/ChessApplication.h"
#include "data/ChessData.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "screens/general_growth/ActorStrengGoodsOrLvLayer.h"
#include "screens/items/GoodsAttachPanels.h"
#include "screens/items/GoodsSheet.h"
#include "ui/generals/SeidElemDialogNewLayer.h"
#include "ui/goods/GoodsElemSprite.h"
#include "ui/goods/ItemIconParts.h"

namespace {

constexpr float kSheetHeight = 240;
constexpr float kButtonBand = 48; // the sheet has it too where there are no buttons
constexpr float kBadgeStep = 45;
constexpr int kLastPeakRank = 5;

// The shops whose goods say where they are from.
struct Source {
    // shop and note are keys for LL(), not texts. A null note leaves the second label empty, as
    // for box 4040.
    int boxId;
    const char* shop;
    const char* note;
};
constexpr Source kSources[] = {{4045, "sjsdhd", "xhlm"}, {4046, "sjsdhd", "xsjm"}, {4040, "dfsdhd", nullptr}};

Label* named(const char* name, Label* label) {
    label->setName(name);
    return label;
}

} // namespace

GoodsInfoDialogLayer* GoodsInfoDialogLayer::create(HistoryGoods* goods, int actorId, EventDelegate* opener,
                                                   int viewKind) {
    return createRef<GoodsInfoDialogLayer>(
        Opening{.mode = kInSlot, .goods = goods, .opener = opener, .actorId = actorId, .viewKind = viewKind});
}

GoodsInfoDialogLayer* GoodsInfoDialogLayer::create(HistoryGoods* goods, EventDelegate* opener, int holderId) {
    return create(goods, kBesideList, holderId, opener);
}

GoodsInfoDialogLayer* GoodsInfoDialogLayer::create(HistoryGoods* goods, int mode) {
    return createRef<GoodsInfoDialogLayer>(Opening{.mode = mode, .goods = goods});
}

GoodsInfoDialogLayer* GoodsInfoDialogLayer::create(HistoryGoods* goods, int mode, int holderId, EventDelegate* opener) {
    return createRef<GoodsInfoDialogLayer>(
        Opening{.mode = mode, .goods = goods, .opener = opener, .holderId = holderId});
}

GoodsInfoDialogLayer* GoodsInfoDialogLayer::create(HistoryGoods* goods, EventDelegate* opener, int holderId,
                                                   bool toSelect, bool selectEnabled) {
    return createRef<GoodsInfoDialogLayer>(Opening{.mode = toSelect ? kToSelect : kToDeselect,
                                                   .goods = goods,
                                                   .opener = opener,
                                                   .holderId = holderId,
                                                   .selectEnabled = selectEnabled});
}

// For an item known only by its id. `goods` stays null, so the head and the sheet draw on the item
// table, and no badges appear.
GoodsInfoDialogLayer* GoodsInfoDialogLayer::create(int goodsId, EventDelegate* opener, bool toSelect) {
    return createRef<GoodsInfoDialogLayer>(
        Opening{.mode = toSelect ? kToSelect : kToDeselect, .goodsId = goodsId, .opener = opener});
}

bool GoodsInfoDialogLayer::init(const Opening& opening) {
    showMode = opening.mode;
    goods = opening.goods;
    goodsId = opening.goodsId;
    opener = opening.opener;
    actorId = opening.actorId;
    holderId = opening.holderId;
    viewKind = opening.viewKind;
    selectEnabled = opening.selectEnabled;
    // record() reads `goods` and `goodsId`, so this check has to follow the assignments above. The
    // building steps below use its result without testing it again.
    if (!record()) {
        log("nothing to tell of the unknown goods %d", goods ? goods->getGoodsId() : goodsId);
        return false;
    }
    if (!YxLayer::init()) return false;
    // These two modes work on a copy that lives as long as the dialog. The handbook's arrows turn
    // `goods` into other items, which must not happen to the caller's object. In the other modes
    // the pointer remains the caller's and has to outlive the dialog or be replaced through
    // updateAllShow().
    if (goods && (showMode == kViewOnly || showMode == kInHandbook)) {
        ownCopy = *goods;
        goods = &ownCopy;
    }
    initShowElem();
    return true;
}

const GoodsItem* GoodsInfoDialogLayer::record() const {
    // A given item goes before the id, so after a step in the handbook this answers the new
    // member's record.
    return goods ? goods->getGoodAttr() : vxData->m_mGoodsItem[goodsId];
}

// No guide begins with this dialog, but a running one may point into it.
void GoodsInfoDialogLayer::onEnter() {
    Layer::onEnter();
    history->updateGuide();
}

// --- building -------------------------------------------------------------

void GoodsInfoDialogLayer::initShowElem() {
    // The panel comes first because the head and the sheet are attached to it and measure from its
    // size.
    addPanel();
    addHead();
    addAttachButton();
    addSheet();
    addBottomButtons();
    attachPanels = GoodsAttachPanels::create();
    addChild(attachPanels);
    initBattltShow();
    if (viewKind == kPlainView) setGoodAttachVisible(false);
    addForgeButton();
    if (showMode == kInHandbook) addHandbookSection();
}

void GoodsInfoDialogLayer::addPanel() {
    const char* picture = showMode == kInBackpack   ? "img_ui/bag/sub_interface/cont_1.png"
                          : viewKind == kBattleView ? "img_ui/war_ui/war_hero_bg4.png"
                                                    : "img_ui/actor_info/bg19.png";
    if (isDocked()) {
        panelSprite = addPicture(this, picture, {}, kAtBottomLeft);
        return;
    }
    addChild(LayerColor::create(kDialogVeil));
    // A second copy of the picture is stretched behind the panel, since scaling the panel itself
    // would stretch its children too. For a panel 300 wide it reaches 22.5 beyond each side, which
    // puts a ground under the arrows 10 outside the edges.
    if (showMode == kInHandbook) {
        wideBackdrop = addPicture(this, picture, uiScreenCentre());
        wideBackdrop->setScaleX(1.15f);
    }
    panelSprite = addPicture(this, picture, uiScreenCentre());
    if (showMode != kInBackpack) addCentred(panelSprite, uiPicture("img_ui/bg/bg_frame.png"));
}

void GoodsInfoDialogLayer::addHead() {
    const Size size = panelSprite->getContentSize();
    icon = goods ? GoodsElemSprite::create(goods, 1.0f) : GoodsElemSprite::create(goodsId, 1, 0.8f, false);
    icon->setName("ptrGoodsSp");
    uiAdd(panelSprite, icon, {11, size.height - 11}, kAtTopLeft);

    const Vec2 namePlace = icon->getPosition() + Vec2(icon->getContentSize().width + 9, -10);
    const TextLook name{.size = 16, .color = {150, 255, 40}, .outline = Color4B(13, 25, 0, 255), .anchor = kAtTopLeft};
    // The labels start empty; showHead() fills them, here and again whenever the item changes.
    nameLabel = named("nameLab", addLabel(panelSprite, "", name, namePlace));
    typeLabel =
        named("typeLab", addLabel(panelSprite, "", {.size = 14, .anchor = kAtTopLeft}, namePlace - Vec2(0, 22)));

    const Vec2 corner(size.width - 10, size.height - 21);
    const TextLook source{.size = 14, .outline = Color4B::BLACK, .anchor = kAtTopRight};
    const TextLook note{.size = 12, .color = Color3B::RED, .outline = Color4B::BLACK, .anchor = kAtTopRight};
    sourceLabel = named("comeLab", addLabel(panelSprite, "", source, corner));
    sourceNote = named("comeLab1", addLabel(panelSprite, "", note, corner - Vec2(0, 18)));

    const TextLook badge{.size = 14, .color = {84, 153, 255}, .anchor = kAtTopLeft};
    // The order must match `applies` in showBadges(), which pairs the two by index.
    badges = {named("composeEnable", addLabel(panelSprite, LL("khc"), badge, {})),
              named("lianhuaEnable", addLabel(panelSprite, LL("klh"), badge, {})),
              named("starUpEnable", addLabel(panelSprite, LL("ksx"), badge, {}))};
    showHead();
    // Follows the creation of the badges, as it hides them through showBadges().
    if (belongsToRival()) setResetNumVisible(false);
}

void GoodsInfoDialogLayer::addSheet() {
    // Views without the lower buttons give that band to the sheet. It then spans 24 to 24 + 288 =
    // 312, against 74 to 314 with buttons, so the upper edge hardly moves.
    const bool isTall = viewKind == kBattleView || showMode == kDocked || showMode == kViewOnly;
    const float y = isTall ? 24 : showMode == kInBackpack ? 7 : 74;
    sheet = GoodsSheet::create({panelSprite->getContentSize().width, kSheetHeight + (isTall ? kButtonBand : 0)});
    uiAdd(panelSprite, sheet, {0, y}, kAtBottomLeft);
    sheet->show(*record(), goods, holderId);
}

// --- what it shows --------------------------------------------------------

void GoodsInfoDialogLayer::showHead() {
    if (goods)
        icon->updateSprite(goods, false);
    else
        icon->updateSprite(goodsId, 1, 0);
    nameLabel->setString(goods ? goods->GetGoodsName(0) : record()->name);
    typeLabel->setString(goods ? goods->GetAttributeInfo() : record()->GetAttributeInfo());
    showSource();
    showBadges();
}

void GoodsInfoDialogLayer::showSource() {
    // Without an item the box is 0, which matches no source. Both labels are then cleared, so that
    // nothing remains from an item shown before.
    const int boxId = goods ? goods->getBoxId() : 0;
    const Source* source =
        std::find_if(std::begin(kSources), std::end(kSources), [boxId](const Source& s) { return s.boxId == boxId; });
    const bool isKnown = source != std::end(kSources);
    sourceLabel->setString(isKnown ? LL(source->shop) : "");
    sourceNote->setString(isKnown && source->note ? LL(source->note) : "");
    // The source label is anchored at its right and the name at its left, so this is the gap
    // between them. With the source at 290 and 60 wide and the name at 80, it is 290 - 60 - 80 =
    // 150, and the name may take 146. Both texts must be set before this.
    const float room = sourceLabel->getPositionX() - sourceLabel->getContentSize().width - nameLabel->getPositionX();
    shrinkToWidth(nameLabel, room - 4);
}

void GoodsInfoDialogLayer::showBadges() {
    const GoodsItem& item = *record();
    // In the order of `badges`. A `dianfeng` of 4 still earns the second badge, 5 no longer does.
    const bool applies[] = {item.compose != 0, item.dianfeng != 0 && item.dianfeng < kLastPeakRank,
                            item.nextgood3 != 0};
    Vec2 place = typeLabel->getPosition() - Vec2(0, 18);
    for (size_t i = 0; i < badges.size(); ++i) {
        badges[i]->setVisible(goods && showsBadges && applies[i]);
        badges[i]->setPosition(place);
        // Hidden badges take no room: if only the first and the third apply, the third stands 45
        // to the right of the first, not 90.
        if (badges[i]->isVisible()) place.x += kBadgeStep;
    }
}

bool GoodsInfoDialogLayer::belongsToRival() const {
    const int type = history->battleType;
    if (type != kArenaBattle && type != kGloriousBattle && type != kCrossServerBattle) return false;
    // The map's keys are one below the dialog's actorId. An id without an entry counts as no
    // rival, and that test has to come before `second` is read.
    const auto general = history->actorMap.find(actorId - 1);
    return history->activeScreenId == kBattleScene && general != history->actorMap.end() &&
           general->second->camp == kEnemyCamp;
}

void GoodsInfoDialogLayer::setResetNumVisible(bool) {
    // The flag outlasts this call, because updateAllShow() runs showBadges() again for the next
    // item and the badges must stay hidden then.
    showsBadges = false;
    showBadges();
}

void GoodsInfoDialogLayer::updateAllShow(HistoryGoods* item, int wearerId) {
    // A null or empty item leaves the dialog as it was. Otherwise the pointer is kept, not a copy,
    // so the item has to live on while it is shown.
    if (!item || !item->isGoods()) return;
    goods = item;
    showHead();
    // The wearer counts only beside a list, where each selected item may have a different one.
    sheet->show(*record(), goods, showMode == kBesideList ? wearerId : 0);
    if (obtainLabel) obtainLabel->setString(vxData->m_mAtlasInfo[goods->getGoodsId()]);
}

// For the same item with changed values. The level-up screen is refreshed only if it is still
// open: the cast gives null for a missing node or one of another type.
void GoodsInfoDialogLayer::updateShow() {
    if (auto* levelUp = dynamic_cast<ActorStrengGoodsOrLvLayer*>(childNode.get())) levelUp->updateShow();
    if (goods) icon->updateSprite(goods, false); // its bar shows the experience
    updateAbilityShow();
}

void GoodsInfoDialogLayer::updateAbilityShow() { sheet->showAbilities(goods); }

// --- the handbook ---------------------------------------------------------

void GoodsInfoDialogLayer::addHandbookSection() {
    const int id = record()->good_id;
    named("getleTextLab", addLabel(panelSprite, LL("huoqufangshi"), kItemHeading, {14, 72}));
    const TextLook obtain{.size = 14, .outline = kItemHeading.outline, .anchor = kAtTopLeft, .width = 260};
    obtainLabel = named("huoqufsLab", addLabel(panelSprite, vxData->m_mAtlasInfo[id], obtain, {14, 52}));

    const IntMap& stars = vxData->m_mAtlasTypeByGoods[id];
    if (!goods || stars.empty()) return;
    handbookStar = stars.begin()->first;
    // Members that the item table lacks are left out, since stepping to one would leave record()
    // without an answer.
    for (const auto& [star, member] : vxData->m_mAtlasData[stars.begin()->second])
        if (vxData->m_mGoodsItem.count(member->good_id)) family[star] = member->good_id;
    // Arrows need a second member to go to and the current star among the keys, because
    // stepHandbook() starts from find(handbookStar) without testing the result.
    if (family.size() < 2 || !family.count(handbookStar)) return;
    const float y = middleOf(panelSprite).y;
    leftArrowItem = addButton(panelSprite, "leftArrow", {.picture = "img_ui/book_ui/left.png", .press = Press::none},
                              {-10, y}, [this] { stepHandbook(-1); });
    rightArrowItem = addButton(panelSprite, "rightArrow", {.picture = "img_ui/book_ui/right.png", .press = Press::none},
                               {panelSprite->getContentSize().width + 10, y}, [this] { stepHandbook(1); });
    showArrows();
}

// An arrow is disabled at its end of the family, so there is always a member to step to.
void GoodsInfoDialogLayer::stepHandbook(int step) {
    // Steps by neighbours in the family, not by star number: with members at 1, 3 and 5, a step
    // forward from 3 reaches 5.
    const auto reached = std::next(family.find(handbookStar), step);
    handbookStar = reached->first;
    // Changes the dialog's own copy, which init() made for this mode.
    goods->setGoods(reached->second);
    updateAllShow(goods, 0);
    showArrows();
}

void GoodsInfoDialogLayer::showArrows() {
    leftArrowItem->setEnabled(family.begin()->first < handbookStar);
    rightArrowItem->setEnabled(family.rbegin()->first > handbookStar);
}

// --- touches --------------------------------------------------------------

bool GoodsInfoDialogLayer::onTouchBegan(Touch* touch, Event*) {
    // Asked first, because the side panels lie outside the main panel and a tap on an enchantment
    // would otherwise close the dialog.
    tappedSeid = viewKind != kPlainView ? attachPanels->enchantAt(touch) : std::nullopt;
    // In the handbook the wider backdrop is the border, so a touch near a disabled arrow does not
    // close the dialog. A docked dialog is not closed by touches at all.
    closeOnRelease = !tappedSeid && !isDocked() && !isTouched(wideBackdrop ? wideBackdrop : panelSprite, touch);
    return true;
}

void GoodsInfoDialogLayer::onTouchMoved(Touch* touch, Event*) {
    // Small movements of the finger still count as a tap; a real drag cancels both the effect's
    // details and the closing.
    if (!isDragged(touch)) return;
    tappedSeid.reset();
    closeOnRelease = false;
}

void GoodsInfoDialogLayer::onTouchEnded(Touch*, Event*) {
    if (tappedSeid) openScreen(SeidElemDialogNewLayer::create(*tappedSeid));
    if (!closeOnRelease) return;
    PlayEffect(kCloseSound);
    // Stays the last statement, as the removal may free the dialog.
    removeFromParent();
}
