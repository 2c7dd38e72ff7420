/*
 * Keeps the offers of all levels from the reply and shows those merged for one level. A tile's
 * pop-up reports back through updateRTDate(), which starts the payment, and RunFunction() receives
 * its outcome. A change of VIP level merges the list anew.
 */
#include "screens/shops/VipShopLayer.h"

#include "net/GetNetDateTool.h"
#include "platform/PaymentTool.h"
#include "screens/shops/MallOffers.h"
#include "screens/shops/VipShopTableView.h"
#include "ui/kit/NewDay.h"

namespace {

constexpr int kFirstServedLevel = 5;

} // namespace

bool VipShopLayer::init(Json::Value result) {
    if (!YxLayer::init()) return false;
    vipGoodsMap = readVipShop(result);
    initControl();
    // Needs the table from initControl(). A player at VIP 0 is shown the offers of level 1.
    switchShow(std::max(1, history->playerInfo->getVIP()));
    reopenOnNewDay(this, [] { GetNetDateTool::getInstance()->sendVipShopRequest(); });
    return true;
}

void VipShopLayer::initControl() {
    addChild(LayerColor::create(kDialogVeil));
    Sprite* frame = addPicture(this, "img_ui/vipshop/vip_frame2.png", uiScreenCentre());
    const Size size = frame->getContentSize();
    addPicture(frame, "img_ui/vipshop/vip_text1.png", {size.width / 2, size.height - 60});
    addPicture(frame, "img_ui/vipshop/vip_text2.png", {294, size.height - 92}, kAtTopLeft);
    addButton(frame, "close", {.picture = "img_ui/vipshop/vipshop_btn_close.png", .sound = kCloseSound},
              {size.width - 64, size.height - 74}, [this] { removeFromParent(); });
    tableView = VipShopTableView::create(nullptr, this);
    tableView->setPosition({size.width / 2 - 223, 70});
    frame->addChild(tableView);
}

void VipShopLayer::switchShow(int level) {
    showVipLevel = level;
    // The table holds the address of this member, so the new list is assigned in place and the
    // table must then be told to reload.
    showGoodsMap = mergeVipLevels(vipGoodsMap, level);
    tableView->updateTbvShow(&showGoodsMap);
}

// Paired with onExit(), so that the shop hears of changes only while it is on the stage.
void VipShopLayer::onEnter() {
    YxLayer::onEnter();
    history->addMoneyShow(this);
}

void VipShopLayer::onExit() {
    YxLayer::onExit();
    history->removeMonyShow(this);
}

// Experience may change without a new level, so the list is rebuilt only if the level differs from
// the one shown. Below level 5 nothing happens: going from 3 to 4 keeps the old list, going from 5
// to 6 replaces it.
void VipShopLayer::updateMoneyShow(std::string key) {
    const int level = history->playerInfo->getVIP();
    if (key == "vipExp" && level >= kFirstServedLevel && level != showVipLevel) switchShow(level);
}

// Any choice but buying, and any offer not sold for money, is ignored.
void VipShopLayer::updateRTDate(int index, int choice) {
    const VipShopElemData* offer = tableView->getElemByIndex(index);
    if (offer && offer->isForMoney() && choice == kBuyOffer)
        PaymentTool::getInstance()->startPay(offer->payName, offer->strTitle, this, 0);
}

void VipShopLayer::RunFunction(int outcome) {
    // The event goes out only if announcePayment() returns true.
    if (!announcePayment(outcome, News::bad)) return;
    Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("OperateActiveFirstChargeLayer_updataMenuState",
                                                                       nullptr);
}
