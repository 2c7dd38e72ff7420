#include "screens/shops/AllShopLayer.h"

#include "model/History.h"
#include "model/JsonFields.h"
#include "net/ITools.h"
#include "screens/shops/AllShopTableView.h"
#include "ui/kit/Kit.h"

namespace {

NetForm purchaseForm(int shopType, const AllShopGoodsData& goods, int count) {
    NetForm form = NetForm::ofPlayer();
    switch (shopType) {
    case kDayShop: return form.add("id", goods.iId);
    case kCrystalShop: return form.add("id", goods.iId).add("num", count, kBodyOnly);
    case kCrossServerShop: return form.add("goodID", goods.goodId).add("count", count);
    case kSilverShop: return form.add("num", count).add("gid", goods.type);
    default: return form.add("gid", goods.goodId).add("num", count);
    }
}

// What booking the goods does not take off: the arena's coins, and prices in items.
void bookPrice(int shopType, const Json::Value& result) {
    if (shopType == kArenaShop) history->setPvpCoin(jsonCount(result, "arenaCoin", history->getPvpCoin()));
    if (shopType == kCrystalShop) history->onHttpConsumeReduce(result);
    for (const auto& [goodsId, count] : jsonIds(jsonMember(result, "consumeGoodObj")))
        history->packGoodsReduce(goodsId, "", count);
}

} // namespace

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
        history->onHttpGoodsAdd(result, true, false, false);
        loadShopData(kDayShop, result);
        showShop(kDayShop);
    };
    ITools::getInstance()->call("dayShopRefresh", NetForm::ofPlayer(), this, show, {.tag = "DAYSHOPREFRESH"});
}

void AllShopLayer::RunFunction(int) {
    const Order order = std::exchange(pendingOrder, {});
    if (order.count == 0) return;
    const ShopKind& kind = shopKind(order.shopType);
    ITools::getInstance()->call(kind.buyFunction, purchaseForm(order.shopType, order.goods, order.count), this,
                                [this, order](const Json::Value& result) { takePurchase(order, result); },
                                {.tag = kind.buyTag});
}

void AllShopLayer::takePurchase(const Order& order, const Json::Value& result) {
    bookPrice(order.shopType, result);
    if (order.shopType != kCrystalShop || !welcomeBoughtGenerals(result)) showRewards(result);
    if (jsonMember(result, "nextRefreshTime").isInt()) runDayTimer(jsonInt(result, "nextRefreshTime"));

    if (goodsMap.contains(order.shopType))
        countPurchase(order.shopType, goodsMap[order.shopType], order.goods, order.count, result);
    goodsTable->updateGoods(getGoods());
    if (const AllShopGoodsData* goods = selectedGoods()) updateShow(goods->goodId, selectedIndex);
    toast(Fmt("%s%s", LL("goumai"), LL("chenggong")), News::good);
}
