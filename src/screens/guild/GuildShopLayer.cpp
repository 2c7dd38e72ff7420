/*
 * Builds the shop while it is still hidden, then asks the server for the goods and shows them once
 * they have arrived. The table, panes and goods lists are those of CurrencyShopLayer; this class
 * sets their fields, adds the strip with the guild's level and locks goods by that level. A failed
 * request removes the screen.
 */
#include "screens/guild/GuildShopLayer.h"

#include "ui/kit/Kit.h"
#include "ui/kit/TitleShowSprite.h"

bool GuildShopLayer::init(int level) {
    if (!YxLayer::init()) return false;
    guildLevel = level;
    shopType = kGuildShop;
    currencyName = "juntuanbi";
    limitName = "zuidagoumai";
    tellsOwned = true;
    // An empty list stands in for the goods while the table is built, before any answer has come.
    goodsMap[kGuildShop] = {};
    initShowElem();
    setVisible(false);
    // As long as the layer is unseen it must not swallow touches, or the screen below would seem
    // dead.
    setSwallow(false);
    ITools::getInstance()->call("getGuildShop", NetForm::ofPlayer(), this,
                                [this](const Json::Value& result) {
                                    loadGuildData(result);
                                    showGoods(kGuildShop);
                                    setVisible(true);
                                    setSwallow(true);
                                },
                                {.tag = "GUILD_SHOP_DATA", .onFailure = [this] { removeFromParent(); }});
    return true;
}

void GuildShopLayer::loadGuildData(const Json::Value& result) {
    goodsMap[kGuildShop] = loadShopGoods(kGuildShop, result);
    // The level needed is enough by itself: a guild of level 3 opens goods that need 3, but not
    // those that need 4.
    for (AllShopGoodsData& goods : goodsMap[kGuildShop]) goods.enableOpen = guildLevel >= goods.needLv;
}

void GuildShopLayer::initShowElem() {
    constexpr float kListHeight = 430;
    const Room room = addRoom();
    Sprite* strip =
        addPicture(room.ground, "img_ui/guild/shop/cont_1.png",
                   {0, room.ground->getContentSize().height - room.title->getContentSize().height}, kAtTopLeft);
    addLabel(strip, std::to_string(guildLevel), {.color = {240, 240, 240}, .anchor = kAtLeft},
             {108, middleOf(strip).y});
    addCoinBox(strip, middleOf(strip).y);
    addGoodsPane(room.pane);
    addGoodsTable(room.ground, kListHeight);
}
