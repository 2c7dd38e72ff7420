/*
 * Lays out the pop-up for one VIP shop offer and closes it on a tap. The buttons depend on whether
 * the offer can also be had for tokens.
 */
#include "screens/shops/VipShopDetailLayer.h"

#include "screens/shops/ShoppingMallData.h"
#include "screens/shops/VipShopElemData.h"

Sprite* addVipTile(Node* parent, const Vec2& place, const Vec2& anchor) {
    Sprite* tile = addPicture(parent, "img_ui/vipshop/vip_frame1.png", place, anchor);
    addCentred(tile, uiPicture("img_ui/vipshop/vip_frame1_shadow.png"))->setLocalZOrder(1);
    return tile;
}

// Fails on a null record, before anything is built from it.
bool VipShopDetailLayer::init(const VipShopElemData* record, EventDelegate* opener) {
    if (!record || !YxLayer::init()) return false;
    addPanel(record->id, opener);
    addTitle(record->strTitle);
    addCentred(addVipTile(panel, {middleOf(panel).x, 342}, kAtTop), uiPicture(record->picture()));
    addQuestion(138);
    // No request buys for tokens what is sold for money.
    const bool offersExchange = record->typeStr == ShoppingMallData::kTokenCost && !record->isForMoney() &&
                                history->getConsumeNum(kExchangeToken) >= record->num;
    // A third button needs room: the three stand at 64, 214 and 390, the two at 151 and 317.
    addCloseButton(offersExchange ? 64 : 151);
    addBuyButton(offersExchange ? 390 : 317, record->payName, record->price, record->hasMoneyPrice());
    if (offersExchange) addExchangeButton(214, record->num);
    return true;
}

bool VipShopDetailLayer::onTouchBegan(Touch* touch, Event*) {
    // Only the start of the touch is tested, so a finger that slides off the panel still closes
    // it.
    touchInside = isTouched(panel, touch);
    return true;
}

void VipShopDetailLayer::onTouchEnded(Touch*, Event*) {
    if (touchInside) removeFromParent();
}
