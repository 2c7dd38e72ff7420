/*
 * Lets the player pick one treasure, from a chest given by its goods id or by stars and peak
 * grade. The two init methods differ in the table they create; window, details and buttons come
 * from initShowElem. updateShow takes a goods id, remembers it and fills the right side. The
 * confirm button passes that id to a further dialog, SelectTreasureNoticeLayer, along with the
 * opener and this layer.
 */
#include "screens/items/SelectTreasureLayer.h"

#include "model/HistoryGoods.h"
#include "screens/items/GoodsSheet.h"
#include "screens/items/PickerWindow.h"
#include "screens/items/SelectTreasureNoticeLayer.h"
#include "screens/items/SelectTreasureTableView.h"
#include "ui/goods/ItemIconParts.h"

namespace {

constexpr float kMargin = 15, kFactsHeight = 240;
constexpr TextLook kLine{.size = 14, .anchor = kAtLeft};
constexpr TextLook kName{.size = 16, .color = {9, 182, 9}, .anchor = kAtLeft};

} // namespace

bool SelectTreasureLayer::init(int chestGoodsId, EventDelegate* delegate) {
    // Must come first, since it creates the frame that the table is added to.
    if (!initShowElem(delegate)) return false;
    frame->addChild(SelectTreasureTableView::create(chestGoodsId, this));
    return true;
}

bool SelectTreasureLayer::init(int star, int peak, EventDelegate* delegate) {
    if (!initShowElem(delegate)) return false;
    frame->addChild(SelectTreasureTableView::create(star, peak, this));
    return true;
}

bool SelectTreasureLayer::initShowElem(EventDelegate* delegate) {
    if (!YxLayer::init()) return false;
    opener = delegate;
    frame = addPickerWindow(this, "img_ui/text/text46.png");
    addCentred(frame, uiPicture("img_ui/bg/bg_light1.png"));
    Sprite* panel = addPicture(frame, "img_ui/actor_info/bg19.png", {frame->getContentSize().width, 0}, kAtBottomRight);

    // An empty node to hold the icon and texts, so that showHead can throw them away together.
    head = uiAdd(panel, Node::create(), {});
    // Reaches from 65 up to 305, which leaves the space above for the head, whose texts start at
    // 353.
    facts = uiAdd(panel, GoodsSheet::create({panel->getContentSize().width, kFactsHeight}), {0, 65}, kAtBottomLeft);

    confirmButton = addButton(frame, "menuSp", {.picture = "img_ui/periphery/btn3.png", .press = Press::tint},
                              {596, 32}, [this] { clickConfirmMenu(); });
    addPickerClose(frame, kSilent, [this] { removeFromParent(); });
    return true;
}

void SelectTreasureLayer::updateShow(int goodsId) {
    const GoodsItem* item = vxData->m_mGoodsItem[goodsId];
    // An unknown id changes nothing: the earlier selection and its details stay.
    if (!item) return;
    selectedGoodsId = goodsId;
    showHead(*item);
    // Made from the id alone, so it describes the goods as such and not a piece the player owns.
    // For consumables the sheet gets null instead.
    const HistoryGoods asNew(goodsId);
    facts->show(*item, asNew.isConsume() ? nullptr : &asNew, 0);
}

void SelectTreasureLayer::showHead(const GoodsItem& item) {
    head->removeAllChildren();
    Sprite* ground = addPicture(head, plainIconFrame(IconSize::LARGE).ground, {kMargin, 365}, kAtLeft);
    addCentred(ground, itemSprite(item.good_id));
    showStars(addPicture(ground, starPicture(1), {middleOf(ground).x, 12}), item);
    // The icon's ground starts at 15, so this leaves a gap of 10 after it: a ground 90 wide ends
    // at 105 and the texts begin at 115.
    const float x = ground->getContentSize().width + 25;
    addLabel(head, item.name, kName, {x, 377})->setName("myNameLab");
    addLabel(head, Fmt("%s:", LL("zhonglei")), kLine, {x, 353});
    addLabel(head, item.GetAttributeInfo(), kLine, {x + 40, 353})->setName("myGoodTypeLab");
}

void SelectTreasureLayer::clickConfirmMenu() {
    // Nothing happens while the id is negative or once the opener is gone.
    if (selectedGoodsId >= 0 && opener)
        openScreen(SelectTreasureNoticeLayer::create(opener.get(), selectedGoodsId, this));
}
