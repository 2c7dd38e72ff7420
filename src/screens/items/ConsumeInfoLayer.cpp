/*
 * Shows a veiled pop-up with an item's icon, name, kind, description and, if wanted, the number
 * owned. init() builds everything, including a button that stays hidden until setIsCanUse() gives
 * it an action. A press on that button lets makeNextDialog() choose the follow-up dialog from the
 * stored action, preview flag and delegate; the pop-up then makes way for it. A touch that begins
 * beside the panel closes the pop-up on release.
 */
#include "screens/items/ConsumeInfoLayer.h"

#include "core/ChessApplication.h"
#include "data/ChessData.h"
#include "model/History.h"
#include "screens/items/BagUseItemLayer.h"
#include "screens/items/SelectNewTreasureLayer.h"
#include "screens/items/SelectTreasureLayer.h"
#include "ui/goods/GoodsElemSprite.h"
#include "ui/goods/ItemIconParts.h"

namespace {

constexpr int kSpecialFrameGoods = 5450;
constexpr float kMargin = 16, kHeadX = 93, kTextWidth = 242;

// A general is no goods once he is there, an outfit may be worn, and other gear lies in the bag piece by piece.
int ownedOf(const GoodsItem& item, int goodsId) {
    if (item.heroid != 0) return history->isOwnActor(item.heroid);
    if (item.shizhuang > 0) return history->isOwnFashionGood(goodsId);
    return item.consumable ? history->getGoodsCount(goodsId) : history->getGoodsNum(goodsId);
}

} // namespace

bool ConsumeInfoLayer::init(int id, bool showOwned) {
    const GoodsItem* item = vxData->m_mGoodsItem[id];
    // Checked before anything is built, so an unknown id makes init() fail and no half-filled
    // pop-up appears.
    if (!item) {
        log("nothing to tell of the unknown goods %d", id);
        return false;
    }
    if (!YxLayer::init()) return false;
    // addHead() reads this field for the icon and the owned count, so it is set first.
    goodsId = id;
    addChild(LayerColor::create(kDialogVeil));
    panelSprite = addPicture(this, "img_ui/treasure/bg_material.png", uiScreenCentre());
    addHead(*item, showOwned);
    addLabel(panelSprite, LL("shuoming"), kItemHeading, {kMargin, 160});
    addLabel(panelSprite, item->info, {.size = 14, .anchor = kAtTopLeft, .width = kTextWidth}, {kMargin, 136});
    const ButtonLook look{.picture = "img_ui/bag/sub_interface/btn_2.png",
                          .caption = LL("shiyong"),
                          .text = {.size = 20},
                          .anchor = kAtBottom};
    useMenuItem =
        addButton(panelSprite, "useMenuItem", look, {middleOf(panelSprite).x, 10}, [this] { clickMenuItem(); });
    useMenuItem->setVisible(false);
    return true;
}

void ConsumeInfoLayer::addHead(const GoodsItem& item, bool showOwned) {
    const float top = panelSprite->getContentSize().height - kMargin;
    GoodsElemSprite* icon =
        uiAdd(panelSprite, GoodsElemSprite::create(goodsId, 1, 1.0f, false), {kMargin, top}, kAtTopLeft);
    icon->closeTouchFun();
    icon->updateSprite(goodsId, 1, 0);
    if (goodsId == kSpecialFrameGoods) icon->setSpecialShow(true);

    const TextLook line{.size = 14, .anchor = kAtTopLeft};
    addLabel(panelSprite, item.name, {.size = 16, .color = {9, 182, 9}, .anchor = kAtTopLeft}, {kHeadX, top});
    addLabel(panelSprite, item.heroid != 0 ? LL("wujiang") : item.GetAttributeInfo(), line, {kHeadX, top - 25});
    if (!showOwned) return;
    addLabel(panelSprite, Fmt("%s: %d", LL("chiyou"), ownedOf(item, goodsId)), line, {kHeadX, top - 46});
}

// The preview flag changes only the caption and what the button opens. With kNoAction the button
// stays hidden even for a preview.
void ConsumeInfoLayer::setIsCanUse(int wanted, EventDelegate* delegate, bool preview) {
    action = wanted;
    useDelegate = delegate;
    previews = preview;
    useMenuItem->setVisible(action != kNoAction);
    useMenuItem->setCaption(LL(previews ? "yulan" : "shiyong"));
}

Layer* ConsumeInfoLayer::makeNextDialog() const {
    // A preview goes before any action and needs no delegate.
    if (previews) {
        SelectTreasureLayer* contents = SelectTreasureLayer::create(goodsId, nullptr);
        if (contents) contents->canUse(false);
        return contents;
    }
    // The delegate is held weakly. If it is gone by now, the answer is null, and clickMenuItem()
    // then leaves this pop-up open.
    if (action == kChooseFromChest && useDelegate.get()) return SelectNewTreasureLayer::create(goodsId, useDelegate);
    if (action == kUseOnTarget || action == kUseItem) return BagUseItemLayer::create(goodsId);
    return nullptr;
}

void ConsumeInfoLayer::clickMenuItem() {
    Layer* next = makeNextDialog();
    if (!next) return;
    // This pop-up may lie above the usual screens, and what it opens must be seen too.
    ChessApplication::getInstance()->AddFunctionLayer(next, getLocalZOrder());
    // Comes last, because the removal may free this layer, and its z-order is needed for the line
    // above.
    removeFromParent();
}

bool ConsumeInfoLayer::onTouchBegan(Touch* touch, Event*) {
    PlayEffect(kClickSound);
    // Only the place where the touch begins counts: a finger that goes down beside the panel and
    // slides onto it still closes the pop-up.
    closeOnRelease = panelSprite->isVisible() && !isTouched(panelSprite, touch);
    // Claims the touch; without that, onTouchEnded() would not be called.
    return true;
}

void ConsumeInfoLayer::onTouchEnded(Touch*, Event*) {
    if (closeOnRelease) removeFromParent();
}
