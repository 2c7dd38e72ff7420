/*
 * Opens the screen of the currency shops and keeps its stock in step with the day. init notes the
 * shop's type, lists the shops, builds the parts, stores the goods that came with the opening and
 * then shows them; the later steps read what the earlier ones have set. The tabs, arrows and
 * refresh button hold no logic of their own and call back into the screen's methods.
 */
#include "screens/shops/AllShopLayer.h"

#include "core/ChessSound.h"
#include "ui/goods/ItemIconParts.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/NewDay.h"
#include "ui/kit/TitleShowSprite.h"

namespace {

constexpr float kTabsX = 77, kTabStep = 113;
constexpr float kArrowScale = 0.5f, kRefreshScale = 0.9f;

} // namespace

bool AllShopLayer::init(const Json::Value& result, int type) {
    if (!YxLayer::init()) return false;
    shopType = type;
    // This must come before the building, since the arrows' visibility is set there once, from
    // lastMenuPage.
    initLocalData();
    initShowElem();
    loadShopData(type, result);
    showShop(type);
    onNewDay(this, [this] {
        // The other shops' goods are dropped, not fetched: visit asks for them anew when their tab
        // is tapped. Only the shop on show is loaded at once.
        std::erase_if(goodsMap, [this](const auto& shop) { return shop.first != shopType; });
        fetchShop(shopType);
    });
    return true;
}

void AllShopLayer::initShowElem() {
    const Room room = addRoom();
    titleBar = room.title;
    Sprite* strip =
        addPicture(room.ground, "img_ui/actor_info/shop_menubg.png",
                   {0, room.ground->getContentSize().height - titleBar->getContentSize().height}, kAtTopLeft);
    const float lowerLine = middleOf(strip).y - 22;
    addTabs(strip);
    addCoinBox(strip, lowerLine);
    addRefreshArea(strip, lowerLine);

    addGoodsPane(room.pane);
    addGoodsTable(room.ground);
}

void AllShopLayer::addTabs(Node* strip) {
    const float top = strip->getContentSize().height;
    const auto addArrow = [&](const char* name, float x, int pages) {
        PictureButton* arrow = addButton(strip, name, {.picture = "img_ui/qianlixing/new/btn_left.png"}, {x, top - 32},
                                         [this, pages] { callBackMenuUpDown(pages); });
        arrow->setScale(kArrowScale);
        arrow->setVisible(lastMenuPage > 0);
        return arrow;
    };
    addArrow("nextShops", 22, 1);
    addArrow("formerShops", 53, -1)->getFace()->setFlippedX(true);

    const ButtonLook tab{.picture = "img_ui/actor_info/shop_menu1.png",
                         .text = {.size = 20},
                         .press = Press::none,
                         .anchor = kAtTopLeft};
    for (int slot = 0; slot < kShopsOnPage; ++slot)
        tabs[slot] = addButton(strip, Fmt("shopMenu%d", slot), tab, {kTabsX + kTabStep * slot, top - 5},
                               [this, slot] { callBackChoose(slot); });
}

void AllShopLayer::addRefreshArea(Node* strip, float y) {
    // The note hangs on the strip and not in refreshArea, as the two are shown for different
    // shops.
    guildNote = addLabel(strip, LL("meiyueshuaixin"), {.color = {101, 186, 44}, .anchor = kAtLeft}, {31, y});
    refreshArea = addPart(strip, Node::create(), {});
    refreshesLabel = addLabel(refreshArea, "", {.color = {163, 201, 249}, .anchor = kAtLeft}, {10, y});
    dayTimer = Countdown::on(addLabel(refreshArea, "", {.size = 16, .anchor = kAtLeft}, {220, y}), hoursText);
    refreshButton = addButton(refreshArea, "refreshItem",
                              {.picture = "img_ui/city_battle/btn_2.png", .caption = LL("shuaxin"), .anchor = kAtLeft},
                              {295, y}, [this] { askToRefresh(); });
    refreshButton->setScale(kRefreshScale);
}
