/*
 * Sends the request that opens a chest and turns the reply's goods into a screen of cards. The
 * reply is booked before the cards open, and the caller's callback runs last.
 */
#include "screens/shops/ChestOpening.h"

#include "ui/goods/LotteryLayer.h"

void showCardsOf(const Json::Value& result) {
    // Keyed by position and not by goods id, so two records of the same goods stay two cards: 2
    // and then 5 of goods 7 give {0: {7: 2}, 1: {7: 5}}.
    std::map<int, std::map<int, int>> cards;
    const Json::Value& goods = jsonMember(result, "goods");
    if (goods.isArray())
        for (const Json::Value& given : goods)
            if (const int count = jsonCount(given, "count"); count > 0)
                cards.emplace(static_cast<int>(cards.size()), std::map<int, int>{{jsonInt(given, "goodID"), count}});
    if (!cards.empty()) openScreen(LotteryLayer::create(cards));
}

void openTreasureChest(Node* screen, const NetForm& form, const std::map<int, int>& untoldPrice,
                       std::function<void()> whenOpened) {
    const auto opened = [untoldPrice, whenOpened = std::move(whenOpened)](const Json::Value& result) {
        history->onHttpGoodsAdd(result, true, false, false);
        showCardsOf(result);
        for (const auto& [goodsId, count] : untoldPrice) history->packGoodsReduce(goodsId, "", count);
        if (!jsonMember(result, "isGift").isNull() && !jsonMember(result, "gifttype").isNull())
            history->playerInfo->setGift(jsonInt(result, "isGift"), jsonInt(result, "gifttype"));
        if (whenOpened) whenOpened();
    };
    ITools::getInstance()->call("openTreasure", form, screen, opened, {.tag = "OPEN_TREASURE"});
}
