/*
 * Sends the shop screen's requests and feeds the replies back into it: loadShopData stores the new
 * goods before showShop reads them.
 */
#include "screens/shops/AllShopLayer.h"

#include "model/History.h"
#include "model/JsonFields.h"
#include "net/ITools.h"
#include "ui/kit/Kit.h"

void AllShopLayer::requestShop(int type) {
    const auto show = [this, type](const Json::Value& result) {
        loadShopData(type, result);
        showShop(type);
    };
    ITools::getInstance()->call(shopKind(type).getFunction, NetForm::ofPlayer(), this, show,
                                {.tag = "arenaGetShop_Request"});
}

void AllShopLayer::requestRefresh() {
    const auto show = [this](const Json::Value& result) {
        // The gold is updated first; the amount now held is passed as the fallback for a reply
        // that names none.
        history->setGold(jsonCount(result, "gold", history->getGold()));
        loadShopData(kDayShop, result);
        showShop(kDayShop);
    };
    ITools::getInstance()->call("dayShopRefresh", NetForm::ofPlayer(), this, show, {.tag = "DAYSHOPREFRESH"});
}

void AllShopLayer::takePurchase(const Order& order, const Json::Value& result) {
    CurrencyShopLayer::takePurchase(order, result);
    // Without a whole number here the running timer is left alone, while 0 stops it.
    if (jsonMember(result, "nextRefreshTime").isInt()) runDayTimer(jsonInt(result, "nextRefreshTime"));
}
