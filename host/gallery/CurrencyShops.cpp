/*
 * Builds the gallery pages for the currency shops, a grid of marked goods, the two gold-buying
 * layers and the guild shop. Shops named with a server function open in two steps: the state sends
 * the request, and the reply then builds AllShopLayer. The rest are built straight from their type
 * or from goods written here. The pages are namespace constants, so they are made during static
 * initialisation, while the server requests sit in lambdas handed to the states.
 */
#include "gallery/Gallery.h"

#include "core/ChessApplication.h"
#include "data/GameIds.h"
#include "model/History.h"
#include "net/ITools.h"
#include "net/ServerTool.h"
#include "screens/guild/GuildShopLayer.h"
#include "screens/shops/AllShopLayer.h"
#include "screens/shops/AllShopTableView.h"
#include "screens/shops/BuyGoldLayer.h"
#include "server/SamplePlayers.h"

namespace {

// The function is the one that brings the goods; null where the tables have them.
Gallery::State shop(const char* caption, int type, const char* function) {
    // Without a function there is no reply to wait for, so the layer is made from the type alone.
    // The cross-server and city shops take this way.
    if (!function) return Gallery::screen(caption, [type] { return AllShopLayer::create(type); });
    return Gallery::action(caption, [=] {
        // Runs when the reply arrives, after the enclosing call has returned, so the type is
        // captured by value.
        const auto open = [type](const Json::Value& result) {
            // Both preparations come before the layer is created, so that it can find them in
            // place. The guild level is written to the shared history and is not put back
            // afterwards.
            if (type == kSilverShop) ServerTool::getInstance()->loadConsumeShopListData(result);
            if (type == kGuildShop) history->setGuildLv(kVeteranGuildLevel);
            openScreen(AllShopLayer::create(result, type));
        };
        ITools::getInstance()->call(function, NetForm::ofPlayer(), Director::getInstance()->getRunningScene(), open);
    });
}

const Gallery::Page shops("AllShopLayer",
                          {shop("每日", kDayShop, "dayGetShop"), shop("竞技", kArenaShop, "arenaGetShop"),
                           shop("荣耀", kGloriousShop, "gloriousGetShop"), shop("水晶", kCrystalShop, "getCrystalShop"),
                           shop("跨服", kCrossServerShop, nullptr), shop("银两", kSilverShop, "getShopOne"),
                           shop("国战", kCityShop, nullptr), shop("军团", kGuildShop, "getGuildShop")});

Layer* markedGoods() {
    // The rows differ in the fields they set, and a field left out keeps its default. The third,
    // for example, has one bought of one allowed, and the last is closed with a needed level of
    // 10.
    const ShopGoodsList goods = {
        {.goodId = 514, .count = 5, .iConsume = 128000, .th = 1},
        {.goodId = 5098, .iConsume = 20},
        {.goodId = 5013, .iConsume = 20, .restrictedBuy = 1, .alreadyBuy = 1},
        {.goodId = 301, .iConsume = 980, .special = 1, .th = 1},
        {.goodId = 842, .currency = kGuildCoin, .iConsume = 2000, .needLv = 10, .enableOpen = false},
    };
    Layer* grid = AllShopTableView::create(nullptr, goods, kDayShop);
    // A negative z-order draws the black layer behind the grid's own content.
    grid->addChild(LayerColor::create(Color4B::BLACK), -1);
    return grid;
}

const Gallery::Page grid("AllShopTableView", {Gallery::screen("各种标记", markedGoods)});

const Gallery::Page entry("BuyGoldLayer", {Gallery::screen("入口", BuyGoldLayer::create)});

const Gallery::Page methods("BuyGoldPayLayer", {Gallery::screen("支付方式", BuyGoldPayLayer::create)});

const Gallery::Page guildShop("GuildShopLayer",
                              {Gallery::screen("三级军团", [] { return GuildShopLayer::create(3); })});

} // namespace
