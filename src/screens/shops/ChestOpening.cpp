#include "screens/shops/ChestOpening.h"

#include "ui/goods/LotteryLayer.h"

namespace {

std::map<int, std::map<int, int>> cardsOf(const Json::Value& goods) {
    std::map<int, std::map<int, int>> cards;
    int card = 0;
    for (const Json::Value& given : goods) cards[card++] = {{jsonInt(given, "goodID"), jsonCount(given, "count")}};
    return cards;
}

} // namespace

void openTreasureChest(Node* screen, const NetForm& form, const std::map<int, int>& untoldPrice,
                       std::function<void()> whenOpened) {
    const auto opened = [untoldPrice, whenOpened = std::move(whenOpened)](const Json::Value& result) {
        history->onHttpGoodsAdd(result, true, false, false);
        openScreen(LotteryLayer::create(cardsOf(jsonMember(result, "goods"))));
        for (const auto& [goodsId, count] : untoldPrice) history->packGoodsReduce(goodsId, "", count);
        if (!jsonMember(result, "isGift").isNull() && !jsonMember(result, "gifttype").isNull())
            history->playerInfo->setGift(jsonInt(result, "isGift"), jsonInt(result, "gifttype"));
        if (whenOpened) whenOpened();
    };
    ITools::getInstance()->call("openTreasure", form, screen, opened, {.tag = "OPEN_TREASURE"});
}
