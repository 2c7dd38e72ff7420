/*
 * Offers one pack for payment and sums up its group's luxury rewards. init refuses a group it
 * cannot sell, then fills the price and the two totals once. A tap hands the purchase to
 * PaymentTool with this layer as its receiver, and the result comes back through RunFunction.
 */
#include "screens/campaign/WarGetItemBuyLayer.h"

#include "platform/PaymentTool.h"
#include "screens/campaign/StageAwards.h"
#include "screens/campaign/StageParts.h"
#include "screens/shops/MallOffers.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Vec2 kIconPlace{10, 10};

} // namespace

bool WarGetItemBuyLayer::init(const WarGetItemStageData* offered) {
    stage = offered;
    const PurchaseData* pack = vxData->m_mVxPayData[stage->charge_id];
    if (!pack) log("the pack %s is not on sale", stage->charge_id.c_str());
    // An empty group has to fail here, because showTotals reads the first award without a check.
    if (!pack || stage->awards.empty() || !YxLayer::init()) return false;
    initCsbNodeAndAction("WarGetItemBuyNode.csb");
    if (!csbRoot) return false;
    initElemShow(*pack);
    showTotals();
    return true;
}

void WarGetItemBuyLayer::initElemShow(const PurchaseData& pack) {
    bg = csbRoot->getChildByName("bg");
    auto* button = bg->getChildByName<Widget>("btn");
    auto* price = button->getChildByName<Text>("Text_3");
    price->setString(pack.getGiftPriceStr());
    // The price lies over the button, and either takes the tap.
    for (Widget* part : std::initializer_list<Widget*>{button, price}) {
        addBtnEvent(part, ButtonClickEffect::NONE,
                    [this, &pack] { PaymentTool::getInstance()->startPay(stage->charge_id, pack.subject, this, 0); });
        scaleWhilePressed(part, price);
    }
    closeOnTapOutside(this, bg);
}

// Luxury counts of 100, 200 and 300 with the first two awards reached give 600 in all and 300 now.
// The first award's good stands for the whole sum, so a group's luxury rewards must share one
// good.
void WarGetItemBuyLayer::showTotals() {
    int all = 0, now = 0;
    for (const auto& [place, award] : stage->awards) {
        all += award->luxury_good->count;
        if (isAwardReached(*award)) now += award->luxury_good->count;
    }
    const int goodsId = stage->awards.begin()->second->luxury_good->good_id;
    const auto show = [goodsId](Node* holder, int count) {
        uiAdd(holder, HumbleGoodsSprite::create(goodsId, count, 1, false, false), kIconPlace)->setName("total");
    };
    show(bg->getChildByName("allNode"), all);
    show(bg->getChildByName("nowNode"), now);
}

void WarGetItemBuyLayer::RunFunction(int result) {
    // Any result but kPaidAndBooked is announced as kNotPaid.
    if (!announcePayment(result == kPaidAndBooked ? kPaidAndBooked : kNotPaid)) return;
    // The purchase is recorded before the notification, so that observers redraw from the new
    // record. Removal comes last, as it may destroy the layer.
    history->playerInfo->purchaseRecord[stage->charge_id] = 1;
    NotificationCenter::getInstance()->postNotification(kAwardsChanged, this);
    removeFromParent();
}
