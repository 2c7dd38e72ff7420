// Going from shop to shop, and the day shop's new stock.
#include "screens/shops/AllShopLayer.h"

#include "model/JsonFields.h"
#include "ui/dialogs/Question.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/Kit.h"
#include "ui/kit/TitleShowSprite.h"

namespace {

constexpr Color4B kTabColor{212, 184, 131, 255}, kChosenTabColor{255, 254, 254, 255};

} // namespace

// A shop that only a link leads to has no tab: the first page stands above it.
void AllShopLayer::initLocalData() {
    // The list is kept as long as the screen, and tabs find their shops in it by position.
    shopList = listOpenShops();
    for (const AllShopListData& shop : shopList) {
        if (shop.shopType() == shopType) menuPage = shop.page;
        // The last shop's page wins, so the list must be in the order of its pages.
        lastMenuPage = shop.page;
    }
}

void AllShopLayer::loadShopData(int type, const Json::Value& result) {
    goodsMap[type] = loadShopGoods(type, result);
    // Only the day shop's data carries refreshes and a timer; loading another shop leaves those as
    // they are.
    if (type != kDayShop) return;
    dayRefreshCount = jsonCount(result, "dayRefreshCount");
    refreshCosts.clear();
    // The index is dropped and the place in the vector stands for it, so the costs must come in
    // order and without gaps.
    for (const auto& [index, cost] : jsonIds(jsonMember(result, "consume"))) refreshCosts.push_back(cost);
    runDayTimer(jsonInt(result, "dayAutoTime"));
}

// --- tabs -----------------------------------------------------------------------

void AllShopLayer::updateMenuListShow() {
    for (int slot = 0; slot < kShopsOnPage; ++slot) {
        // callBackChoose does the same sum, so a visible tab always leads to the shop it names.
        // Slots past the end of the list are hidden, which keeps that lookup in range.
        const int position = menuPage * kShopsOnPage + slot;
        PictureButton* tab = tabs[slot];
        tab->setVisible(position < std::ssize(shopList));
        if (!tab->isVisible()) continue;
        const bool isChosen = shopList[position].shopType() == shopType;
        tab->setPicture(isChosen ? "img_ui/actor_info/shop_menu2.png" : "img_ui/actor_info/shop_menu1.png");
        tab->setCaption(shopList[position].name);
        tab->getCaption()->setTextColor(isChosen ? kChosenTabColor : kTabColor);
    }
}

void AllShopLayer::callBackChoose(int slot) { visit(shopList.at(menuPage * kShopsOnPage + slot).shopType()); }

void AllShopLayer::callBackMenuUpDown(int pages) {
    const int pageCount = lastMenuPage + 1;
    // Adding pageCount keeps the sum from going negative: of 3 pages, one back from page 0 is (0 -
    // 1 + 3) % 3 = 2, and one on from page 2 is 0.
    menuPage = (menuPage + pages + pageCount) % pageCount;
    // The tabs turn at once, since the visit that follows may have to wait for a reply.
    updateMenuListShow();
    callBackChoose(0);
}

void AllShopLayer::visit(int type) { goodsMap.contains(type) ? showShop(type) : fetchShop(type); }

// The former shop stays on show until the goods of the next have come, or for good when they don't.
void AllShopLayer::fetchShop(int type) {
    // A shop without a get function has nothing to ask the server for; its goods are loaded from
    // an empty result and shown straight away.
    if (shopKind(type).getFunction) return requestShop(type);
    loadShopData(type, Json::Value());
    showShop(type);
}

void AllShopLayer::showShop(int type) {
    showGoods(type);
    updateMenuListShow();
    showShopFrame();
}

void AllShopLayer::showShopFrame() {
    titleBar->changeTitleSp(shopKind(shopType).title);
    guildNote->setVisible(shopType == kGuildShop);
    refreshArea->setVisible(shopType == kDayShop);
    refreshesLabel->setString(Fmt(LL("jinrishengyushuaixincishu"), dayRefreshCount));
    refreshButton->setEnabled(canRefresh());
}

// --- the day shop ---------------------------------------------------------------

void AllShopLayer::runDayTimer(int seconds) {
    // A time of 0 or less stops the timer, so dayEnded is not called over and over by replies that
    // give no time.
    if (seconds > 0)
        dayTimer->runFor(seconds, [this] { dayEnded(); });
    else
        dayTimer->stop();
}

void AllShopLayer::dayEnded() {
    // When another shop is on show, forgetting the day shop's goods is enough: the next visit
    // finds none and fetches them.
    if (shopType == kDayShop)
        requestShop(kDayShop);
    else
        goodsMap.erase(kDayShop);
}

// The count left is also the index of the cost. With four costs, 1 to 3 refreshes left can be paid
// for; 4 has no cost, and askToRefresh's at() would throw, so the button is disabled.
bool AllShopLayer::canRefresh() const { return dayRefreshCount > 0 && dayRefreshCount < std::ssize(refreshCosts); }

void AllShopLayer::askToRefresh() {
    const int cost = refreshCosts.at(dayRefreshCount);
    askQuestion(this, Fmt("%s%d%s%s", LL("shoprefresh1"), cost, LL("jinbi"), LL("shoprefresh2")),
                [this] { requestRefresh(); });
}
