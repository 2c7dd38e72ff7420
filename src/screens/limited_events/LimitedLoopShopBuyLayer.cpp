/*
 * Lets the player pick a count for one item of the event shop and sends the purchase. The item and
 * the count live in the shared AcShopData: LimitedLoopShopLayer sets selectedIndex before it
 * creates this pop-up, and buyNum is kept there while the count changes. After the reply the
 * record is updated first, then the shop is told to redraw its list, and the pop-up goes away.
 */
#include "screens/limited_events/LimitedLoopShopBuyLayer.h"

#include "core/SpriteGray.h"
#include "model/AcShopData.h"
#include "model/LimitedLoopDataModel.h"
#include "screens/campaign/StageParts.h"
#include "screens/limited_events/EventPictures.h"
#include "screens/limited_events/LimitedLoopShopLayer.h"
#include "ui/goods/GoodsElemSprite.h"
#include "ui/kit/Kit.h"
#include "ui/kit/LayoutParts.h"

namespace {

AcShopData* shop() { return LimitedLoopDataModel::getInstance()->getData<AcShopData>(AC_SHOP); }
const AcShopData::ShopItem& selected() { return shop()->shopItems[shop()->selectedIndex]; }

} // namespace

bool LimitedLoopShopBuyLayer::init() {
    // The record is checked first, since selected() and the steps after it use shop() without
    // asking.
    if (!shop() || !YxLayer::init() || !initElemShow()) return false;
    loadDataToShow();
    return true;
}

bool LimitedLoopShopBuyLayer::initElemShow() {
    initCsbNodeAndAction("LimitedLoopShopBuyNode.csb");
    Node* numPanel = nullptr;
    if (!assignUINode(bg, "bg") || !assignUINode(numPanel, "numPanel") || !assignUINode(buyButton, "btn_buy"))
        return false;
    numText = cellPart<Text>(numPanel, "buyNum");
    priceText = cellPart<Text>(buyButton, "text_num");
    const auto addSilentButton = [](Widget* button, std::function<void()> onClick) {
        scaleWhilePressed(button, button, 0.95f);
        button->addClickEventListener([onClick = std::move(onClick)](Ref*) { onClick(); });
    };
    addSilentButton(cellPart<Widget>(numPanel, "img_min"), [this] { onClickMinus(); });
    addSilentButton(cellPart<Widget>(numPanel, "img_add"), [this] { onClickAdd(); });
    addSilentButton(buyButton, [this] { sendBuyRequest(); });
    addSilentButton(cellPart<Widget>(bg, "btn_cancel"), [this] { removeFromParent(); });
    closeOnTapOutside(this, bg);
    return true;
}

void LimitedLoopShopBuyLayer::loadDataToShow() {
    const AcShopData::ShopItem& item = selected();
    const GoodsItem* design = vxData->m_mGoodsItem[item.goodsId];
    cellPart<Text>(bg, "text_title")->setString(design ? design->name : "");
    uiAdd(cellPart(bg, "itemNode"), GoodsElemSprite::create(0, 1, 1.0f, false), {20, 20})
        ->updateSprite(item.goodsId, 1, 0);
    cellPart<Text>(cellPart(bg, "buyNumBg"), "buyNum")
        ->setString(LF("xgdd", shop()->boughtCounts[shop()->selectedIndex], item.time));
    showItemPicture(cellPart<ImageView>(buyButton, "img_coin"), item.consume.goodsId);
    // The count is in the shared record, so one left from an earlier opening has to be reset
    // before the two updates read it.
    shop()->buyNum = 1;
    updateConsumeNum();
    updateBuyNum();
}

void LimitedLoopShopBuyLayer::changeNum(int step) {
    const int wanted = shop()->buyNum + step;
    // The upper limit is checked only on the way up, so it never stops a count from coming down.
    // With 3 left to buy, a step from 3 to 4 is ignored; one from 1 to 0 is accepted, and
    // updateConsumeNum then locks the buy button.
    if (wanted < 0 || (step > 0 && wanted > shop()->leftToBuy(shop()->selectedIndex))) return;
    shop()->buyNum = wanted;
    updateBuyNum();
    updateConsumeNum();
}

void LimitedLoopShopBuyLayer::updateBuyNum() { numText->setString(std::to_string(shop()->buyNum)); }

void LimitedLoopShopBuyLayer::updateConsumeNum() {
    // Widened before multiplying: a price of 50,000 times 50,000 pieces is 2,500,000,000, more
    // than a 32-bit int holds.
    priceText->setString(std::to_string(int64_t{selected().consume.count} * shop()->buyNum));
    const bool buysAny = shop()->buyNum > 0;
    buysAny ? removeSpriteGrayAndChild(buyButton, -1) : addSpriteGrayAndChild(buyButton, -1);
    buyButton->setTouchEnabled(buysAny);
}

void LimitedLoopShopBuyLayer::sendBuyRequest() {
    // The gid sent is one higher than the item's key in the record: index 4 goes out as 5.
    ITools::getInstance()->call("treasureShopExchange",
                                NetForm::ofPlayer()
                                    .add("aid", LimitedLoopDataModel::getInstance()->getAcId())
                                    .add("gid", shop()->selectedIndex + 1)
                                    .add("num", shop()->buyNum),
                                this, [this](const Json::Value& result) { onHttpRequestBuyCompleted(result); });
}

void LimitedLoopShopBuyLayer::onHttpRequestBuyCompleted(const Json::Value& result) {
    // Holds the layer until the function ends, as removeFromParent may drop the last other
    // reference to it.
    const RefPtr<Node> keep(this);
    if (shop()) shop()->loadBuyBackJson(result);
    showRewards(result);
    NotificationCenter::getInstance()->postNotification(LimitedLoopShopLayer::kPurchased);
    removeFromParent();
}
