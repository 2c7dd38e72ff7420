// The eight shops that AllShopLayer shows: how they differ, which of them the player may
// visit, and where their goods come from.
#pragma once

#include "screens/shops/AllShopGoodsData.h"

enum ShopType {
    kDayShop,
    kArenaShop,
    kGloriousShop,
    kCrystalShop,
    kCrossServerShop,
    kSilverShop,
    kCityShop,
    kGuildShop
};

inline constexpr int kGloryMedal = 5213; // the glorious shop's second currency

struct ShopKind {
    const char* getFunction; // null: the game knows the goods without asking
    const char* buyFunction;
    const char* buyTag;
    int currency; // goods id
    const char* title;
    const char* tileIcon; // the currency's, small
    const char* priceIcon;
};
// A type that only the shop list knows is a shop without goods or currency.
const ShopKind& shopKind(int shopType);

// What the player can pay these goods with; null for the shop's own currency.
int shopBalance(int shopType, const AllShopGoodsData* goods);
std::string balanceText(int balance);

enum class CoinSize { tile, price };
void showCurrency(Sprite* icon, int shopType, const AllShopGoodsData* goods, CoinSize size);

// --- the shop list --------------------------------------------------------------
inline constexpr int kShopsOnPage = 5;

struct AllShopListData {
    int shopType() const { return id - 1; }

    int id = 0;
    int page = 0;
    std::string name;
};
// The shops that the player may visit now, in the order of their tabs.
std::vector<AllShopListData> listOpenShops();

// --- goods ----------------------------------------------------------------------
// In the order in which they are shown. The result is that of the shop's get function, or null.
ShopGoodsList loadShopGoods(int shopType, const Json::Value& result);
// Takes over what the result of a purchase says of the limits.
void countPurchase(int shopType, ShopGoodsList& list, const AllShopGoodsData& bought, int count,
                   const Json::Value& result);
// The items of a "getCrystalShop" result, whether it holds them by name or in the lists of tabs.
std::vector<Json::Value> crystalShopItems(const Json::Value& result);
// In the bag or worn; false for what is no outfit.
bool ownsOutfit(int goodsId);
// The general of a card that was bought or won joins and is shown.
void onGetHero(int cardId);
// The generals whose cards a "buyCrystalShop" result names join and are shown; false when it names none.
bool welcomeBoughtGenerals(const Json::Value& result);
