/*
 * Shows a pack for new players with its goods, price and remaining time, and sells it. init copies
 * what it needs from the model before it builds the layout, and loadDataToShow reads just those
 * copies and the item and price tables. RunFunction merely announces the outcome of a payment; the
 * layer closes when the booking is notified and the purchase record holds its key.
 */
#include "screens/paid_events/NewPlayerPopGiftLayer.h"

#include "model/PayActivityDataModel.h"
#include "platform/PaymentTool.h"
#include "screens/shops/MallOffers.h"
#include "ui/goods/GoodsElemSprite.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/LayoutParts.h"

namespace {

constexpr float kIconScale = 0.8f;
constexpr Vec2 kIconPlace{20, 20};

} // namespace

bool NewPlayerPopGiftLayer::init(int type) {
    // The cast gives null both when nothing of this type is on offer and when the data are of
    // another class; either way init fails before anything is built.
    const auto* gift = dynamic_cast<NewPlayerPopGiftData*>(
        PayActivityDataModel::getInstance()->getAcSpDataByType(static_cast<PayActivityType>(type)));
    if (!gift || !YxLayer::init()) return false;
    key = gift->key;
    goods = gift->goods;
    endTime = gift->endTime;
    addBlackBackground();
    initCsbNodeAndAction("NewPlayerWarPopGiftNode.csb");
    if (!csbRoot) return false;
    addBtnEvent(cellPart<Widget>(this, "btn_buy"), [this] { onClickBuyBtn(); });
    addBtnEvent(cellPart<Widget>(this, "btn_close"), [this] { runFadeOutAction(this, true); });
    loadDataToShow();
    const auto paid = [this](Ref*) {
        // The notification does not say what was booked, so a purchase of something else must
        // leave this pack open.
        if (history->playerInfo->purchaseRecord.contains(key)) runFadeOutAction(this, true);
    };
    NotificationCenter::getInstance()->addObserver(this, paid, kPaymentBooked);
    return true;
}

// The observer holds a bare pointer to this layer and must not outlast it.
NewPlayerPopGiftLayer::~NewPlayerPopGiftLayer() { NotificationCenter::getInstance()->removeAllObservers(this); }

void NewPlayerPopGiftLayer::onEnter() {
    YxLayer::onEnter();
    runFadeInAction(this);
}

void NewPlayerPopGiftLayer::loadDataToShow() {
    const PurchaseData* product = vxData->m_mVxPayData[key];
    cellPart<Text>(this, "text_buy")->setString(product ? product->getGiftPriceStr() : "");
    const ModelRows rows(cellPart<ListView>(this, "itemList"), cellPart<Widget>(this, "cell"));
    rows.fill(goods.size(), [this](Node* row, int index) {
        // The row's index serves as the key of the goods, so the keys must run without gaps: three
        // goods need 0, 1 and 2, since at() fails on a missing key.
        const ItemDataCount& content = goods.at(index);
        GoodsElemSprite* icon = GoodsElemSprite::create(content.goodID, content.count, kIconScale, false);
        icon->updateSprite(content.goodID, content.count, 0);
        uiAdd(cellPart<Node>(row, "itemNode"), icon, kIconPlace);
        const GoodsItem* item = vxData->m_mGoodsItem[content.goodID];
        cellPart<Text>(row, "itemName")->setString(item ? item->name : "");
    });
    Countdown::on(cellPart<Text>(this, "text_lastTime"), timeLeftText)->runUntil(endTime);
}

void NewPlayerPopGiftLayer::onClickBuyBtn() {
    const PurchaseData* product = vxData->m_mVxPayData[key];
    PaymentTool::getInstance()->startPay(key, product ? product->subject : "", this, 0);
}

void NewPlayerPopGiftLayer::RunFunction(int payOutcome) {
    // Any outcome other than a booked payment is announced as not paid.
    announcePayment(payOutcome == kPaidAndBooked ? kPaidAndBooked : kNotPaid);
}
