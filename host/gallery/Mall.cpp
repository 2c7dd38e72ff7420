/*
 * Opens the shops and their detail windows on what the server really offers. The mall and the VIP
 * shop go through the requests of GetNetDateTool. The detail windows fetch the offers themselves
 * through ask, pick one from the answer and open only when it has arrived, so nothing appears
 * before the server has replied.
 */
#include "gallery/Gallery.h"
#include "net/GetNetDateTool.h"
#include "screens/shops/CommodityDetailsLayer.h"
#include "screens/shops/ShoppingMallData.h"
#include "screens/shops/VipShopDetailLayer.h"
#include "screens/shops/VipShopElemData.h"

namespace {

Gallery::State mallAt(const char* caption, int tab) {
    return Gallery::action(caption, [tab] { GetNetDateTool::getInstance()->sendShoppingMallRequest(tab, nullptr); });
}

// The running scene is looked up when the request is made, so it is the one on show at that
// moment.
void ask(const char* function, ITools::ResultHandler answered) {
    ITools::getInstance()->call(function, NetForm::ofPlayer(), Director::getInstance()->getRunningScene(),
                                std::move(answered));
}

// The member names the group of offers within the answer, while the tab tells the loaded offer
// where it belongs, so the two must match.
Gallery::State offerOf(const char* caption, const char* member, int tab, size_t position) {
    return Gallery::action(caption, [=] {
        ask("getShopTwo", [=](const Json::Value& result) {
            ShoppingMallData offer;
            // The position counts from 0 in the sorted offers, so 11 needs a group of at least
            // twelve.
            offer.loadJson(offersInOrder(result["shopTwo"][member]).at(position), 0, tab);
            openScreen(CommodityDetailsLayer::create(&offer, nullptr));
        });
    });
}

void openVipOffer() {
    ask("getVipShop", [](const Json::Value& result) {
        // Needs at least one offer left after the merging, as front() has no meaning on an empty
        // list.
        openScreen(VipShopDetailLayer::create(&mergeVipLevels(readVipShop(result), 1).front(), nullptr));
    });
}

const Gallery::Page mall("ShoppingMallLayer",
                         {mallAt("充值", kTopUpTab), mallAt("礼包", kPackageTab), mallAt("银两", kGoldGoodsTab),
                          mallAt("宝箱", kChestTab), mallAt("月卡", kCardTab), mallAt("转盘", kWheelTab)});

const Gallery::Page details("CommodityDetailsLayer",
                            {offerOf("充值", "gold", kTopUpTab, 6), offerOf("礼包", "package", kPackageTab, 11),
                             offerOf("兑换", "chest", kChestTab, 3)});

const Gallery::Page vipShop("VipShopLayer",
                            {Gallery::action("贵族商店", [] { GetNetDateTool::getInstance()->sendVipShopRequest(); })});

const Gallery::Page vipDetails("VipShopDetailLayer", {Gallery::action("礼包", openVipOffer)});

} // namespace
