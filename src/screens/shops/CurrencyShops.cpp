/*
 * Answers what the shop screens ask about money: which currency a shop takes, how much of it the
 * player has, how to write and picture it, and which shops are open. Most answers come from one
 * table indexed by shop type. Offers priced in an item or in medals depart from it, and the
 * balance and the icon use the same two tests to find them.
 */
#include "screens/shops/CurrencyShops.h"

#include "data/ChessData.h"
#include "model/History.h"
#include "model/PlayerInfo.h"
#include "ui/goods/ItemIconParts.h"

namespace {

constexpr int kCrystal = 5021;
// Up to 100000 a balance is written in full; above that it is cut to whole ten thousands, so
// 123456 gives 12 and the unit.
constexpr int kLongestPlainBalance = 100000, kTenThousand = 10000;
constexpr float kItemAsCoinScale = 0.5f;

// Above these levels, or from that of the function in the opening table.
constexpr int kArenaShopLevel = 30, kArenaShopFunction = 3;
constexpr int kCityShopLevel = 60, kCityShopFunction = 6;

// A row's position is its shop type, as shopKind indexes by it, so rows cannot be reordered or
// left out.
constexpr ShopKind kKinds[] = {
    {"dayGetShop", "dayShopBuy", "DAYNEWSHOP_BUY_TAG", kGold, "img_ui/shangdian/text_6.png",
     "img_ui/city_battle/icon_gold.png", "img_ui/shangdian/icon_1_4.png"},
    {"arenaGetShop", "arenaBuyOne", "PVPNEWSHOP_BUY_TAG", kArenaCoin, "img_ui/pvp/sub_interface/shop/text_1.png",
     "img_ui/pvp/sub_interface/shop/icon_1.png", "img_ui/pvp/sub_interface/red_coin.png"},
    {"gloriousGetShop", "gloriousBuyOne", "GLORIOUSBUYONE", kGlory, "img_ui/pvp/text_10.png", "img_ui/pvp/icon4_20.png",
     "img_ui/pvp/icon4_26.png"},
    {"getCrystalShop", "buyCrystalShop", "BUYCRYSTALSHOP_TAG", kCrystal, "img_ui/shop/shop_text13.png",
     "img_ui/shop/icon_5_2.png", "img_ui/shop/icon_5_1.png"},
    {nullptr, "highShopBuy", "HIGHSHOP_BUY_TAG", kGold, "img_ui/pvp/text_12.png", "img_ui/city_battle/icon_gold.png",
     "img_ui/shangdian/icon_1_4.png"},
    {nullptr, "buyShopOne", "SHOP_BUY_TAG", kSilver, "img_ui/periphery/text1.png", "img_ui/city_battle/icon_silver.png",
     "img_ui/main/icon3.png"},
    {nullptr, "cityBuyOne", "CITYBUYONE_TAG", kCountryCoin, "img_ui/city_battle/text_7.png",
     "img_ui/city_battle/icon_guogong2.png", "img_ui/city_battle/icon_guogong1.png"},
    {"getGuildShop", "buyGuildShopOne", "GUILDSHOP_BUY_TAG", kGuildCoin, "img_ui/guild/shop/text_16.png",
     "img_ui/guild/shop/icon_1.png", "img_ui/periphery/icon12.png"},
};
// For types outside the table: no functions to call, currency 0, and the pictures of the silver
// shop.
constexpr ShopKind kUnknownKind{nullptr,
                                nullptr,
                                nullptr,
                                0,
                                "img_ui/periphery/text1.png",
                                "img_ui/city_battle/icon_silver.png",
                                "img_ui/main/icon3.png"};

bool isPricedInItem(const AllShopGoodsData* goods) {
    // False for null goods, which an empty shop passes, and for a currency that is not in the
    // goods table.
    return goods && goods->currency > 0 && vxData->m_mGoodsItem[goods->currency];
}

bool isPricedInMedals(int shopType, const AllShopGoodsData* goods) {
    return shopType == kGloriousShop && goods && goods->currency == kGloryMedal;
}

bool hasReached(int function) {
    const IntMap& places = vxData->m_mOpenLevelIndex;
    // A function missing from the opening table counts as not reached; the count is tested first
    // because the rest looks the entry up and dereferences it.
    return places.count(function) && vxData->m_mOpenLevelList[places[function]]->openlevel <= history->getMasterLv();
}

// The table's "open" decides only for shops that the game has no rule for.
bool isOffered(const ShopListData& shop) {
    // Ids in the table are one above the shop types: id 1 is type 0.
    switch (shop.id - 1) {
    case kDayShop: return true;
    case kArenaShop: return history->getMasterLv() > kArenaShopLevel || hasReached(kArenaShopFunction);
    // Shares the arena's function but not its level rule, so a level above 30 is not enough by
    // itself.
    case kCrossServerShop: return hasReached(kArenaShopFunction) && history->playerInfo->getisHighOpen();
    case kCityShop: return history->getMasterLv() > kCityShopLevel || hasReached(kCityShopFunction);
    case kGuildShop: return history->getGuildBadge() > 0;
    // These three are left out of the list whatever the table says.
    case kGloriousShop:
    case kCrystalShop:
    case kSilverShop: return false;
    default: return shop.open > 0;
    }
}

} // namespace

const ShopKind& shopKind(int shopType) {
    return shopType >= 0 && shopType < std::ssize(kKinds) ? kKinds[shopType] : kUnknownKind;
}

int shopBalance(int shopType, const AllShopGoodsData* goods) {
    const bool takesAnyCurrency = shopType == kCrystalShop || shopType == kCrossServerShop;
    // True only when goods is not null, as both tests check it; the next line relies on that to
    // read its currency.
    const bool hasOwnCurrency = isPricedInMedals(shopType, goods) || (takesAnyCurrency && isPricedInItem(goods));
    return history->getGoodsCount(hasOwnCurrency ? goods->currency : shopKind(shopType).currency);
}

std::string balanceText(int balance) {
    if (balance > kLongestPlainBalance) return Fmt("%d%s", balance / kTenThousand, LL("cnwan"));
    return std::to_string(std::max(balance, 0));
}

void showCurrency(Sprite* icon, int shopType, const AllShopGoodsData* goods, CoinSize size) {
    const bool onTile = size == CoinSize::tile;
    // Set at each call, because the same sprite may have shown an item at half size before.
    icon->setScale(isPricedInItem(goods) ? kItemAsCoinScale : 1);
    if (isPricedInItem(goods))
        showItem(icon, goods->currency);
    else if (isPricedInMedals(shopType, goods))
        uiSetPicture(icon, onTile ? "img_ui/pvp/icon5_20.png" : "img_ui/pvp/icon5_26.png");
    else
        uiSetPicture(icon, onTile ? shopKind(shopType).tileIcon : shopKind(shopType).priceIcon);
}

std::vector<AllShopListData> listOpenShops() {
    // Pages are counted over the shops already taken, so a closed shop leaves no gap: the first
    // kShopsOnPage open ones are on page 0, the next on page 1.
    std::vector<AllShopListData> shops;
    for (const auto& [position, shop] : vxData->m_mShopList)
        if (isOffered(*shop)) shops.push_back({shop->id, static_cast<int>(shops.size()) / kShopsOnPage, shop->name});
    return shops;
}
