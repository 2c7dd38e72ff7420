/*
 * Shows one currency shop, and adds to the base class what the day shop needs: a stock of its own
 * that can be refreshed for gold a limited number of times. init() settles the shop type first,
 * since loading and layout depend on it, and loads the data before building, since the refresh
 * area shows count and price at once. A paid refresh and a purchase from an outdated stock both
 * end in showDailyShop(), which takes over the new stock and redraws. Purchases in the other shops
 * are left to CurrencyShopLayer.
 */
#include "screens/pvp/PvpShopLayer.h"

#include "ui/dialogs/Question.h"
#include "ui/kit/Kit.h"
#include "ui/kit/TitleShowSprite.h"

namespace {

// The order must match Kind: kDaily is 2 and finds kDayShop there.
constexpr int kShopTypes[] = {kArenaShop, kCityShop, kDayShop, kGloriousShop}; // by Kind
constexpr float kListHeight = 430;

} // namespace

bool PvpShopLayer::init(const Json::Value& result, int kind) {
    if (!YxLayer::init()) return false;
    // A kind outside 0 to 3 falls back to the arena's shop instead of reading past the array.
    shopType = kind >= 0 && kind < std::ssize(kShopTypes) ? kShopTypes[kind] : kArenaShop;
    loadPvpShopData(result);
    initShowElem();
    showGoods(shopType);
    return true;
}

// --- the goods ------------------------------------------------------------------

void PvpShopLayer::loadPvpShopData(const Json::Value& result) {
    if (shopType == kDayShop)
        loadDailyShop(result);
    else
        goodsMap[shopType] = loadShopGoods(shopType, result);
}

// Runs again for each new stock, so prices and goods are cleared first rather than added to.
void PvpShopLayer::loadDailyShop(const Json::Value& result) {
    lastTime = jsonText(result, "curTime");
    refreshesUsed = jsonCount(result, "curRefreshNum");
    refreshPrices.clear();
    // The map runs by ascending index, so the prices keep the order in which the refreshes are
    // used.
    for (const auto& [index, price] : jsonIds(jsonMember(result, "refreshGoldArray"))) refreshPrices.push_back(price);

    const std::map<int, int> bought = jsonIdSet(jsonMember(result, "dayGoods"));
    ShopGoodsList& list = goodsMap[kDayShop];
    list.clear();
    const Json::Value& goods = jsonMember(result, "goods");
    if (!goods.isArray()) return;
    for (const Json::Value& entry : goods) {
        const int goodsId = jsonInt(entry, "good_id");
        // Goods without a record in the client's table are left out of the list.
        if (!vxData->m_mGoodsItem[goodsId]) continue;
        // One of each may be bought: the limit is 1, and a goods id found in "dayGoods" counts as
        // 1 already bought.
        list.push_back({.iId = jsonInt(entry, "id"),
                        .goodId = goodsId,
                        .iConsume = jsonCount(entry, "prize"),
                        .restrictedBuy = 1,
                        .alreadyBuy = bought.contains(goodsId),
                        .th = 1});
    }
}

// --- building -------------------------------------------------------------------

void PvpShopLayer::initShowElem() {
    const Room room = addRoom();
    Sprite* strip =
        addPicture(room.ground, "img_ui/actor_info/menu_bg.png",
                   {0, room.ground->getContentSize().height - room.title->getContentSize().height}, kAtTopLeft);
    Sprite* coinBox = addCoinBox(strip, middleOf(strip).y);
    if (shopType == kDayShop) {
        coinBox->setVisible(false);
        addRefreshArea(strip);
    }
    addGoodsPane(room.pane);
    addGoodsTable(room.ground, kListHeight);
}

void PvpShopLayer::addRefreshArea(Node* strip) {
    const float y = middleOf(strip).y;
    refreshesLabel = addLabel(strip, "", {.color = {163, 201, 249}, .anchor = kAtLeft}, {10, y});
    // The coin icon is moved beside the price, and showRefreshes() hides the two together.
    coinIcon->setPosition({210, y});
    priceLabel = addLabel(strip, "", {.size = 16, .anchor = kAtLeft}, {240, y});
    refreshButton = addButton(strip, "refreshItem",
                              {.picture = "img_ui/city_battle/btn_2.png", .caption = LL("shuaxin"), .anchor = kAtLeft},
                              {296, y}, [this] { askToRefresh(); });
    refreshButton->setScale(0.9f);
    addLabel(strip, LL("meirilingchengshuaixin"), {.color = {101, 186, 44}, .anchor = kAtLeft}, {470, y});
    // Has to come last, because it writes to the labels and the button created above.
    showRefreshes();
}

void PvpShopLayer::showRefreshes() {
    // With three prices and one refresh used, two are left and the next costs refreshPrices[1].
    // The label does not go below 0 even if more were used than there are prices.
    const int left = static_cast<int>(refreshPrices.size()) - refreshesUsed;
    refreshesLabel->setString(Fmt(LL("jinrishengyushuaixincishu"), std::max(left, 0)));
    coinIcon->setVisible(canRefresh());
    priceLabel->setVisible(canRefresh());
    if (canRefresh()) priceLabel->setString(std::to_string(refreshPrices[refreshesUsed]));
    refreshButton->setEnabled(canRefresh());
}

// --- the day shop ---------------------------------------------------------------

void PvpShopLayer::askToRefresh() {
    const auto refresh = [this] {
        const auto show = [this](const Json::Value& result) {
            // A reply without "gold" leaves the player's gold as it is.
            history->setGold(jsonCount(result, "gold", history->getGold()));
            showDailyShop(result);
        };
        ITools::getInstance()->call("dayShopRefresh", NetForm::ofPlayer(), this, show, {.tag = "DAYSHOPREFRESH"});
    };
    askQuestion(this,
                Fmt("%s%d%s%s", LL("shoprefresh1"), refreshPrices[refreshesUsed], LL("jinbi"), LL("shoprefresh2")),
                refresh);
}

void PvpShopLayer::showDailyShop(const Json::Value& result) {
    // Loading comes first: the goods and the refresh figures drawn next are read from what it
    // stores.
    loadDailyShop(result);
    showGoods(kDayShop);
    showRefreshes();
}

// --- a purchase -----------------------------------------------------------------

NetForm PvpShopLayer::purchaseForm(const Order& order) const {
    if (order.shopType != kDayShop) return CurrencyShopLayer::purchaseForm(order);
    return NetForm::ofPlayer()
        .add("goodID", order.goods.goodId)
        .add("num", order.count)
        .add("lastTime", lastTime.empty() ? "0" : lastTime, kRawJson);
}

// Of a stock that has changed meanwhile nothing was bought.
void PvpShopLayer::takePurchase(const Order& order, const Json::Value& result) {
    // With "isUpdate" the reply carries a whole stock. It is shown in place of the old one, and
    // the base class is not told of a purchase.
    if (order.shopType == kDayShop && result.isMember("isUpdate")) return showDailyShop(result);
    // Kept for the next purchase, whose form sends it along.
    if (result.isMember("curTime")) lastTime = jsonText(result, "curTime");
    CurrencyShopLayer::takePurchase(order, result);
}
