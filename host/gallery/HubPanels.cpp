/*
 * Builds the gallery pages for further panels of the two hubs, several of them once in each hub.
 * Panels that the hubs list are reached through hubAt(). The first top-up and the purchase dialog
 * are created directly, from a server table row and from a sample offer. Two states change the
 * player's data first: one clears the verification and leaves it so, the other empties the
 * purchase record and puts it back.
 */
#include "gallery/Hubs.h"
#include "model/LoginInfo.h"
#include "screens/activity_hub/DiscountShopBuyLayer.h"
#include "screens/activity_hub/OperateActiveFirstChargeLayer.h"
#include "server/Belongings.h"
#include "server/ServerTables.h"

namespace {

// The veteran has proved his name.
Gallery::State unverified() {
    return Gallery::action("未认证", [] {
        // Has to come before the hub is opened, so that the panel is built for an unverified
        // player.
        history->loginInfo->setVerification(false);
        openHubAt(kActivityHub, ActivityType::realName);
    });
}

// No list has it, so it is shown as the server has it.
Layer* firstCharge() {
    constexpr int kId = 299;
    const Json::Value& design = serverRow("server_activities", "id", kId);
    Json::Value record;
    record["activities"]["aid"] = kId;
    record["activities"]["titleIMG"] = 1;
    // Only the first row of the design is used: its goods text is parsed and turned into the
    // records that the layer is given.
    record["activities"]["goods"]["goods"] = goodsRecords(goodsOfText(jsonText(design["rows"][0], "goods")));
    return OperateActiveFirstChargeLayer::create(record);
}

// As whoever has never paid sees it.
Layer* unearnedFirstCharge() {
    auto& purchases = history->playerInfo->purchaseRecord;
    // Takes the record out and leaves an empty one behind while the page is created. It is put
    // back before returning, so the page sees the empty record only during its creation.
    const auto bought = std::exchange(purchases, {});
    Layer* page = firstCharge();
    purchases = bought;
    return page;
}

Layer* purchase() {
    ActiveElemGoodsData offer;
    offer.title = "初级强化石";
    offer.img = 5013;
    offer.time = 10;
    offer.consume = {{.goodID = 5001, .count = 24}};
    return DiscountShopBuyLayer::create(offer, 3, [](int) {});
}

const Gallery::Page box("OperateActiveUpLayer", {hubAt("活动", kActivityHub, ActivityType::box),
                                                 hubAt("福利", kWelfareHub, ActivityType::box)});
const Gallery::Page code("OperateActiveRedeemCodeLayer", {hubAt("活动", kActivityHub, ActivityType::giftCode),
                                                          hubAt("福利", kWelfareHub, ActivityType::giftCode)});
const Gallery::Page realName("RealNameActiveLayer", {hubAt("活动", kActivityHub, ActivityType::realName),
                                                     hubAt("福利", kWelfareHub, ActivityType::realName), unverified()});
const Gallery::Page first("OperateActiveFirstChargeLayer",
                          {Gallery::screen("已购买", firstCharge), Gallery::screen("未购买", unearnedFirstCharge)});
const Gallery::Page shop("DiscountShopLayer", {hubAt("折扣商店", kActivityHub, ActivityType::discountShop)});
const Gallery::Page buying("DiscountShopBuyLayer", {Gallery::screen("购买", purchase)});

} // namespace
