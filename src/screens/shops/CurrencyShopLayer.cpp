// The pane of the selected goods, and their purchase.
#include "screens/shops/CurrencyShopLayer.h"

#include "screens/guild/GuildRoom.h"
#include "screens/shops/AllShopTableView.h"
#include "ui/dialogs/GuildPopLayer.h"
#include "ui/goods/ItemIconParts.h"
#include "ui/kit/Sliders.h"
#include "ui/kit/TitleShowSprite.h"

namespace {

// Types of items whose number in the store says nothing.
constexpr int kUncountedTypes[] = {993, 996};
constexpr float kNameWidth = 220, kTotalWidth = 76;
// The count box, the slider and the buy button are centred on this x; plus and minus stand 65 to
// either side.
constexpr float kPaneMiddle = 160;
constexpr TextLook kDetailText{.size = 14, .anchor = kAtLeft};

// What booking the goods does not take off: the arena's coins, and prices in items.
void bookPrice(int shopType, const Json::Value& result) {
    // The present number of coins is the default, so a reply without "arenaCoin" leaves the
    // balance as it was.
    if (shopType == kArenaShop) history->setPvpCoin(jsonCount(result, "arenaCoin", history->getPvpCoin()));
    if (shopType == kCrystalShop) history->onHttpConsumeReduce(result);
    for (const auto& [goodsId, count] : jsonIds(jsonMember(result, "consumeGoodObj")))
        history->packGoodsReduce(goodsId, "", count);
}

} // namespace

// onExit undoes this, so the history knows the screen only while it is on stage.
void CurrencyShopLayer::onEnter() {
    history->addMoneyShow(this);
    YxLayer::onEnter();
}

void CurrencyShopLayer::onExit() {
    history->removeMonyShow(this);
    YxLayer::onExit();
}

// Needs the coin box, the goods pane and the table to be built, and goodsMap to hold this type,
// since getGoods throws for a missing key. An empty shop hides the pane but still shows its
// balance.
void CurrencyShopLayer::showGoods(int type) {
    shopType = type;
    selectedIndex = 0;
    goodsPane->setVisible(!getGoods().empty());
    showBalance();
    goodsTable->reloadData(getGoods(), shopType);
}

// --- building -------------------------------------------------------------------

CurrencyShopLayer::Room CurrencyShopLayer::addRoom() {
    addBlurBackground();
    Sprite* ground = addPicture(this, "img_ui/periphery/bg.png", uiScreenCentre());
    const Size size = ground->getContentSize();
    addPicture(ground, "img_ui/periphery/cont1.png", {}, kAtBottomLeft);
    Sprite* pane = addPicture(ground, "img_ui/periphery/cont9.png", {size.width, 0}, kAtBottomRight);
    // The title follows shopType as it stands now, so a screen for another shop than the day shop
    // must set it before it builds the room.
    TitleShowSprite* title =
        uiAdd(ground, TitleShowSprite::create(false, shopKind(shopType).title), {size.width, size.height}, kAtTopRight);
    title->setLocalZOrder(1);
    // It lies on the bar's face, and hides it.
    const ButtonLook back{
        .picture = "img_ui/event/_0009_button5.png", .press = Press::tint, .anchor = kAtTopLeft, .sound = kBackSound};
    addButton(ground, "close", back, {10, size.height - 4}, [this] { removeFromParent(); })->setLocalZOrder(2);
    return {ground, pane, title};
}

Sprite* CurrencyShopLayer::addCoinBox(Node* strip, float y) {
    const float right = strip->getContentSize().width;
    Sprite* box = addPicture(strip, "img_ui/event/_0006_cont19.png", {right - 127, y}, kAtLeft);
    box->setName("coinBgSp");
    // Without a picture until showBalance sets one, which needs this icon and the label below.
    coinIcon = uiAdd(strip, Sprite::create(), {right - 142, y}, kAtLeft);
    balanceLabel = addLabel(box, "", {.size = 16, .color = {240, 240, 240}}, middleOf(box));
    return box;
}

void CurrencyShopLayer::addGoodsPane(Node* pane) {
    // One node holds all the parts, so showGoods can hide them together when the shop is empty.
    goodsPane = addPart(pane, Node::create(), {});
    addDetails(goodsPane);
    addQuantity(goodsPane);
}

void CurrencyShopLayer::addGoodsTable(Node* panel, float height) {
    // Starts with no goods; showGoods hands over the list.
    goodsTable = addPart(panel, AllShopTableView::create(this, {}, shopType, height), {});
}

void CurrencyShopLayer::addDetails(Node* pane) {
    Sprite* frame = addPicture(pane, "img_ui/bg_frame/eq_frame60.png", {12, 443}, kAtLeft);
    // updateShow changes only the picture, so the tap listener set on this sprite goes on serving
    // whatever goods are selected.
    goodsIcon = addCentred(frame, itemSprite(1));
    goodsIcon->setName("goodsIcon");
    listenToTaps(goodsIcon, [this](Touch* touch) {
        // openSelectedGoods relies on this test, as it does not check for an empty shop itself.
        if (selectedGoods() && isTouched(goodsIcon, touch)) openSelectedGoods();
    });
    nameLabel =
        addLabel(pane, "", {.color = {150, 255, 40}, .outline = Color4B(13, 25, 0, 255), .anchor = kAtLeft}, {89, 462});
    addLabel(pane, Fmt("%s:", LL("zhonglei")), kDetailText, {89, 440});
    kindLabel = addLabel(pane, "", kDetailText, {130, 440});
    const Label* caption = addLabel(pane, Fmt("%s:", LL(limitName)), kDetailText, {89, 423});
    // The caption's width depends on limitName and the language, so the values are placed after
    // measuring it: a caption 40 wide puts the limit at 137 and the owned count at 192. limitName
    // must therefore be set before the pane is built.
    const float limitX = 97 + caption->getContentSize().width;
    limitLabel = addLabel(pane, "", kDetailText, {limitX, 423});
    ownedLabel = addLabel(pane, "", {.size = 14, .color = {105, 192, 238}, .anchor = kAtLeft}, {limitX + 55, 423});
    periodLabel = addLabel(pane, "", {.size = 14, .color = {238, 192, 105}, .anchor = kAtLeft}, {89, 406});
    // Shares the place of the period label; showStock moves it aside when both are to be seen.
    packLabel = addLabel(pane, "", kDetailText, periodLabel->getPosition());
    infoLabel = addLabel(pane, "", {.size = 14, .anchor = kAtTopLeft, .width = 252}, {25, 340});
}

void CurrencyShopLayer::addQuantity(Node* pane) {
    Sprite* box = addPicture(pane, "img_ui/periphery/cont7.png", {kPaneMiddle, 175});
    countLabel = addLabel(box, "", {.size = 14}, middleOf(box));
    // Neither button checks the range, because setBuyCount clamps what it is given.
    plusButton = addButton(pane, "plus", {.picture = "img_ui/actor_info/menu_btn101.png", .press = Press::tint},
                           {kPaneMiddle + 65, 175}, [this] { setBuyCount(buyCount + 1); });
    minusButton = addButton(pane, "minus", {.picture = "img_ui/actor_info/menu_btn102.png", .press = Press::tint},
                            {kPaneMiddle - 65, 175}, [this] { setBuyCount(buyCount - 1); });

    const SliderLook look{"img_ui/actor_info/bar_cont52.png", "img_ui/actor_info/bar_cont51.png",
                          "img_ui/actor_info/menu_btn103.png"};
    countSlider = addSlider(pane, "countSlider", look, {kPaneMiddle, 135}, [this](int count) {
        PlayEffect(kClickSound);
        // The slider can report a value while the shop is empty, and setBuyCount needs selected
        // goods.
        if (selectedGoods()) setBuyCount(count);
    });
    addLabel(pane, "0", {.size = 16}, {43, 110});
    mostLabel = addLabel(pane, "", {.size = 16}, {280, 110});

    // The caption is shifted to the left to leave room for the price icon and the total at the
    // right.
    buyButton = addButton(pane, "buy",
                          {.picture = "img_ui/periphery/btn1.png",
                           .captionPicture = "img_ui/periphery/text2.png",
                           .captionShift = {-64, 0},
                           .press = Press::tint},
                          {kPaneMiddle, 40}, [this] { callBackBuy(); });
    priceIcon = uiAdd(buyButton, Sprite::create(), {120, middleOf(buyButton).y});
    totalLabel = addLabel(pane, "", {}, {kPaneMiddle + 53, 40});
}

// --- the selected goods -----------------------------------------------------------

const AllShopGoodsData* CurrencyShopLayer::selectedGoods() const {
    const ShopGoodsList& list = getGoods();
    // The pointer leads into the list in goodsMap, so ask for it again after that list has
    // changed.
    return selectedIndex < std::ssize(list) ? &list[selectedIndex] : nullptr;
}

// Copies the goods, so an order outlives a change of the list. Not to be called in an empty shop.
CurrencyShopLayer::Order CurrencyShopLayer::currentOrder() const { return {shopType, *selectedGoods(), buyCount}; }

void CurrencyShopLayer::updateShow(int goodsId, int index) {
    // Set before anything else, since selectedGoods, and through it the balance and setBuyCount,
    // goes by this index. The index must lie inside the list, and goodsId must be that of the
    // goods there.
    selectedIndex = index;
    const AllShopGoodsData& goods = *selectedGoods();
    const GoodsItem& item = *vxData->m_mGoodsItem[goodsId];
    showItem(goodsIcon, goodsId);
    nameLabel->setString(item.name);
    shrinkToWidth(nameLabel, kNameWidth);
    kindLabel->setString(item.GetAttributeInfo());
    infoLabel->setString(item.info);
    showStock(goods);
    // Shown anew at each selection, because in some shops the currency depends on the goods.
    showBalance();
    showCurrency(priceIcon, shopType, &goods, CoinSize::price);

    mostLabel->setString(std::to_string(goods.mostToBuy()));
    // The range stays at least 1 even when nothing can be bought; setBuyCount still holds the
    // count at 0.
    countSlider->setMaxPercent(std::max(goods.mostToBuy(), 1));
    countSlider->setEnabled(!goods.isSoldOut());
    // Each selection starts from 0, which leaves the buy button disabled until the player picks a
    // number. The same happens after a purchase, which also ends up here.
    setBuyCount(0);
}

void CurrencyShopLayer::showStock(const AllShopGoodsData& goods) {
    // One label serves two purposes: how much of the limit is already bought, or how many the
    // player owns. The first needs a limit, and a screen can rule it out with tellsOwned.
    const bool tellsBought = goods.hasLimit() && !tellsOwned;
    limitLabel->setString(goods.hasLimit() ? Fmt("%d%s", goods.restrictedBuy, LL("ge")) : LL("wuxianzhi"));
    ownedLabel->setString(tellsBought ? Fmt("(%s%d%s)", LL("rmbgiftfinish"), goods.alreadyBuy, LL("ge"))
                                      : Fmt("(%s%d%s)", LL("chiyou"), history->getGoodsCount(goods.goodId), LL("ge")));
    const int itemType = vxData->m_mGoodsItem[goods.goodId]->type;
    // The bought count is shown for goods of any type; only the owned count is hidden for the
    // uncounted ones.
    ownedLabel->setVisible(tellsBought ||
                           !std::count(std::begin(kUncountedTypes), std::end(kUncountedTypes), itemType));
    periodLabel->setVisible(goods.clean != AllShopGoodsData::kNoPeriod);
    periodLabel->setString(goods.clean == AllShopGoodsData::kWeekly ? LL("mzsx") : LL("bksx"));
    packLabel->setString(goods.count > 1 ? LF("meifenshuliang", goods.count) : "");
    // Placed after the period's text is set, as it depends on that width: a period 60 wide puts it
    // at 89 + 60 + 10 = 159, and without a period it moves back to 89.
    packLabel->setPositionX(periodLabel->getPositionX() +
                            (periodLabel->isVisible() ? periodLabel->getContentSize().width + 10 : 0));
}

void CurrencyShopLayer::showBalance() {
    // In an empty shop selectedGoods is null, and the shop's own currency is shown.
    balanceLabel->setString(balanceText(shopBalance(shopType, selectedGoods())));
    showCurrency(coinIcon, shopType, selectedGoods(), CoinSize::price);
}

void CurrencyShopLayer::updateMoneyShow(std::string) {
    // Whichever balance changed, all is read afresh. The chosen count stays; only the buttons are
    // judged again.
    showBalance();
    if (selectedGoods()) showBuyButtons();
}

void CurrencyShopLayer::setBuyCount(int count) {
    // With at most 5 to buy, 6 becomes 5 and -1 becomes 0. mostToBuy must not be negative, since
    // std::clamp needs its bounds in order. All that follows reads the clamped count.
    buyCount = std::clamp(count, 0, selectedGoods()->mostToBuy());
    countSlider->setPercent(buyCount);
    countLabel->setString(std::to_string(buyCount));
    totalLabel->setString(std::to_string(currentOrder().totalPrice()));
    shrinkToWidth(totalLabel, kTotalWidth);
    showBuyButtons();
}

// The guild shop's button obeys the guild's level, and says at a tap when coins are short.
void CurrencyShopLayer::showBuyButtons() {
    const Order order = currentOrder();
    const int balance = shopBalance(shopType, &order.goods);
    // Only the first step up asks for the price of one; after that the limit alone stops it. With
    // a price of 30 and a balance of 50 the count can go on to 2, where the total of 60 disables
    // the buy button outside the guild shop.
    plusButton->setEnabled(buyCount < order.goods.mostToBuy() && (buyCount > 0 || balance >= order.goods.iConsume));
    minusButton->setEnabled(buyCount > 0);
    const bool isPossible = shopType == kGuildShop ? order.goods.enableOpen : balance >= order.totalPrice();
    buyButton->setEnabled(buyCount > 0 && isPossible);
}

void CurrencyShopLayer::openSelectedGoods() const {
    const int goodsId = selectedGoods()->goodId;
    // Goods that stand for a general open the general's screen; the plain goods info is for the
    // rest.
    if (!openGeneralOf(HistoryGoods(goodsId))) openGoodsInfo(goodsId);
}

void CurrencyShopLayer::callBackBuy() {
    // The order is fixed here, and the confirmation and the request use this copy, whatever is
    // selected or restocked in the meantime.
    pendingOrder = currentOrder();
    // Needed above all in the guild shop, whose button is enabled without a look at the balance.
    if (pendingOrder.totalPrice() > shopBalance(shopType, &pendingOrder.goods))
        return toast(Fmt("%s%s", LL(currencyName), LL("buzu")));
    openScreen(GuildPopLayer::create(this, ""));
}

void CurrencyShopLayer::SetPopLayerElement(Sprite* background) {
    const float middle = middleOf(background).x, top = background->getContentSize().height;
    addLabel(background, LL("tishi"), {.size = 22, .anchor = kAtTop, .spacing = 14}, {middle + 7, top - 16});
    addLabel(background, LL("sfzfyxfy"), {.size = 20, .anchor = kAtTop}, {middle, top - 94});
    Sprite* box = addPicture(background, "img_ui/actor_info/cont12.png", {middle, top - 160}, kAtTop);
    // Reads pendingOrder and not the selection, so the dialog shows the price of what will be
    // ordered.
    showCurrency(uiAdd(box, Sprite::create(), {0, middleOf(box).y}), pendingOrder.shopType, &pendingOrder.goods,
                 CoinSize::price);
    addLabel(box, std::to_string(pendingOrder.totalPrice()), {.size = 16, .color = {240, 240, 240}}, middleOf(box));
}

// --- the purchase -----------------------------------------------------------------

NetForm CurrencyShopLayer::purchaseForm(const Order& order) const {
    const AllShopGoodsData& goods = order.goods;
    NetForm form = NetForm::ofPlayer();
    // The shops name an offer in different ways: by iId in the day and crystal shops, by type in
    // the silver shop, by goodId in the others. The field for the number is "num" or "count"
    // accordingly.
    switch (order.shopType) {
    case kDayShop: return form.add("id", goods.iId);
    case kCrystalShop: return form.add("id", goods.iId).add("num", order.count, kBodyOnly);
    case kCrossServerShop: return form.add("goodID", goods.goodId).add("count", order.count);
    case kSilverShop: return form.add("num", order.count).add("gid", goods.type);
    default: return form.add("gid", goods.goodId).add("num", order.count);
    }
}

void CurrencyShopLayer::RunFunction(int) {
    // Emptying pendingOrder makes one confirmation send at most one request: a second call finds a
    // count of 0 and returns.
    const Order order = std::exchange(pendingOrder, {});
    if (order.count == 0) return;
    const ShopKind& kind = shopKind(order.shopType);
    const auto onRefused = [order] {
        if (order.shopType == kGuildShop) lookAtGuildAnew();
    };
    // The order travels with the callback by value, so the reply is booked for what was asked even
    // if the player has selected something else by then.
    ITools::getInstance()->call(kind.buyFunction, purchaseForm(order), this,
                                [this, order](const Json::Value& result) { takePurchase(order, result); },
                                {.tag = kind.buyTag, .onFailure = onRefused});
}

void CurrencyShopLayer::takePurchase(const Order& order, const Json::Value& result) {
    // Comes before the pane is refreshed below, so that the balance and the buttons reckon with
    // the price already paid.
    bookPrice(order.shopType, result);
    if (order.shopType != kCrystalShop || !welcomeBoughtGenerals(result)) showRewards(result);

    // The test keeps operator[] from adding an empty list for a shop that has none here.
    if (goodsMap.contains(order.shopType))
        countPurchase(order.shopType, goodsMap[order.shopType], order.goods, order.count, result);
    goodsTable->updateGoods(getGoods());
    // Refreshes whatever is selected now, which need not be what was bought, and does nothing if
    // the list no longer reaches that index.
    if (const AllShopGoodsData* goods = selectedGoods()) updateShow(goods->goodId, selectedIndex);
    toast(Fmt("%s%s", LL("goumai"), LL("chenggong")), News::good);
}
