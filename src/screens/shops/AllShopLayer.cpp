// The screen's life, and the pane of the selected goods.
#include "screens/shops/AllShopLayer.h"

#include "core/ChessApplication.h"
#include "data/ChessData.h"
#include "model/History.h"
#include "model/HistoryGoods.h"
#include "ui/dialogs/GuildPopLayer.h"
#include "ui/goods/ItemIconParts.h"

namespace {

// Types of items whose number in the store says nothing.
constexpr int kUncountedTypes[] = {993, 996};
constexpr float kNameWidth = 220, kTotalWidth = 76;

} // namespace

bool AllShopLayer::init(const Json::Value& result, int type) {
    if (!YxLayer::init()) return false;
    shopType = type;
    initLocalData();
    initShowElem();
    loadShopData(type, result);
    showShop(type);
    return true;
}

void AllShopLayer::onEnter() {
    history->addMoneyShow(this);
    YxLayer::onEnter();
}

void AllShopLayer::onExit() {
    history->removeMonyShow(this);
    YxLayer::onExit();
}

const AllShopGoodsData* AllShopLayer::selectedGoods() const {
    const ShopGoodsList& list = getGoods();
    return selectedIndex < std::ssize(list) ? &list[selectedIndex] : nullptr;
}

AllShopLayer::Order AllShopLayer::currentOrder() const { return {shopType, *selectedGoods(), buyCount}; }

void AllShopLayer::updateShow(int goodsId, int index) {
    selectedIndex = index;
    const AllShopGoodsData& goods = *selectedGoods();
    const GoodsItem& item = *vxData->m_mGoodsItem[goodsId];
    showItem(goodsIcon, goodsId);
    nameLabel->setString(item.name);
    shrinkToWidth(nameLabel, kNameWidth);
    kindLabel->setString(item.GetAttributeInfo());
    infoLabel->setString(item.info);
    showStock(goods);
    showBalance();
    showCurrency(priceIcon, shopType, &goods, CoinSize::price);

    mostLabel->setString(std::to_string(goods.mostToBuy()));
    countSlider->setMaxPercent(std::max(goods.mostToBuy(), 1));
    countSlider->setEnabled(!goods.isSoldOut());
    setBuyCount(0);
}

void AllShopLayer::showStock(const AllShopGoodsData& goods) {
    if (goods.hasLimit()) {
        limitLabel->setString(Fmt("%d%s", goods.restrictedBuy, LL("ge")));
        ownedLabel->setString(Fmt("(%s%d%s)", LL("rmbgiftfinish"), goods.alreadyBuy, LL("ge")));
    } else {
        limitLabel->setString(LL("wuxianzhi"));
        ownedLabel->setString(Fmt("(%s%d%s)", LL("chiyou"), history->getGoodsCount(goods.goodId), LL("ge")));
    }
    const int itemType = vxData->m_mGoodsItem[goods.goodId]->type;
    ownedLabel->setVisible(goods.hasLimit() ||
                           !std::count(std::begin(kUncountedTypes), std::end(kUncountedTypes), itemType));
    periodLabel->setVisible(goods.clean != AllShopGoodsData::kNoPeriod);
    periodLabel->setString(goods.clean == AllShopGoodsData::kWeekly ? LL("mzsx") : LL("bksx"));
}

void AllShopLayer::showBalance() {
    balanceLabel->setString(balanceText(shopBalance(shopType, selectedGoods())));
    showCurrency(coinIcon, shopType, selectedGoods(), CoinSize::price);
}

void AllShopLayer::updateMoneyShow(std::string) {
    showBalance();
    if (selectedGoods()) showBuyButtons();
}

void AllShopLayer::setBuyCount(int count) {
    buyCount = std::clamp(count, 0, selectedGoods()->mostToBuy());
    countSlider->setPercent(buyCount);
    countLabel->setString(std::to_string(buyCount));
    totalLabel->setString(std::to_string(currentOrder().totalPrice()));
    shrinkToWidth(totalLabel, kTotalWidth);
    showBuyButtons();
}

// The guild shop's button obeys the guild's level, and says at a tap when coins are short.
void AllShopLayer::showBuyButtons() {
    const Order order = currentOrder();
    const int balance = shopBalance(shopType, &order.goods);
    plusButton->setEnabled(buyCount < order.goods.mostToBuy() && (buyCount > 0 || balance >= order.goods.iConsume));
    minusButton->setEnabled(buyCount > 0);
    const bool isPossible = shopType == kGuildShop ? order.goods.enableOpen : balance >= order.totalPrice();
    buyButton->setEnabled(buyCount > 0 && isPossible);
}

void AllShopLayer::openSelectedGoods() const {
    const int goodsId = selectedGoods()->goodId;
    if (!openGeneralOf(HistoryGoods(goodsId))) openGoodsInfo(goodsId);
}

void AllShopLayer::callBackBuy() {
    pendingOrder = currentOrder();
    if (pendingOrder.totalPrice() > shopBalance(shopType, &pendingOrder.goods))
        return toast(Fmt("%s%s", LL("xiaohaokucun"), LL("buzu")));
    openScreen(GuildPopLayer::create(this, ""));
}

void AllShopLayer::SetPopLayerElement(Sprite* background) {
    const float middle = middleOf(background).x, top = background->getContentSize().height;
    addLabel(background, LL("tishi"), {.size = 22, .anchor = kAtTop, .spacing = 14}, {middle + 7, top - 16});
    addLabel(background, LL("sfzfyxfy"), {.size = 20, .anchor = kAtTop}, {middle, top - 94});
    Sprite* box = addPicture(background, "img_ui/actor_info/cont12.png", {middle, top - 160}, kAtTop);
    showCurrency(uiAdd(box, Sprite::create(), {0, middleOf(box).y}), pendingOrder.shopType, &pendingOrder.goods,
                 CoinSize::price);
    addLabel(box, std::to_string(pendingOrder.totalPrice()), {.size = 16, .color = {240, 240, 240}}, middleOf(box));
}
