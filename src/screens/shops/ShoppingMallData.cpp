/*
 * Fills one offer from the server's JSON and answers what its tile needs to know. loadJson has to
 * run first or the fields be set by hand, because the answers depend on the tab and the limit
 * stored there.
 */
#include "screens/shops/ShoppingMallData.h"

#include "screens/shops/MallOffers.h"

void ShoppingMallData::loadJson(const Json::Value& value, int goodsId, int tab) {
    id = goodsId;
    shopType = tab;
    // The field's present value is the fallback here and in the like lines below, so a missing
    // member keeps the default.
    num = jsonInt(value, "num", num);
    typeBtn = jsonInt(value, "typeBtn", typeBtn);
    payName = jsonText(value, "name");
    type = jsonInt(value, "type", type);
    title = jsonText(value, "title");
    typeStr = jsonInt(value, "typeStr", typeStr);
    addNum = jsonInt(value, "addNum", addNum);
    price = jsonInt(value, "price", price);
    img = jsonText(value, "img");
    chestType = jsonInt(value, "chestType", chestType);
    for (const Json::Value& content : jsonMember(value, "goods"))
        goods[jsonInt(content, "goodID")] = jsonCount(content, "count");
    buyNum = jsonInt(value, "buyNum");
    restrictionsNum = jsonInt(value, "restrictionsNum");
    buyType = jsonInt(value, "buyType", kUnlimited);
    const Json::Value& canBuy = jsonMember(value, "canBuy");
    // Only an explicit false gives 0; a missing or non-boolean member counts as true.
    bIsCard = !canBuy.isBool() || canBuy.asBool();
}

std::string ShoppingMallData::getPriceStr() const { return productPriceText(payName, price, " "); }

bool ShoppingMallData::isFirstTopUp() const {
    return shopType == kTopUpTab && !history->playerInfo->purchaseRecord.contains(payName);
}

bool ShoppingMallData::isSoldOut() const {
    // The range covers the limits from kOnce to kWeekly and leaves out kUnlimited. With a limit of
    // 3, the third purchase sells the package out.
    return shopType == kPackageTab && buyType >= kOnce && buyType <= kWeekly && buyNum >= restrictionsNum;
}

std::string ShoppingMallData::picture() const { return Fmt("img_ui/shop/shop_pic%s.png", img); }

const char* ShoppingMallData::amountIcon() const { return typeStr == kSilverAmount ? kSilverPicture : kGoldPicture; }
