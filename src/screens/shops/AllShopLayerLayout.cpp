/*
 * Builds the shop screen from its background to its buy button: a strip with tabs, balance and
 * refresh controls on top, a pane with the selected goods' details and quantity, and the table of
 * goods. Most labels and icons start blank and are kept in fields, so that showing a shop or
 * selecting goods only has to fill them. Taps are passed to the screen's own methods, and the
 * table reports its selection to the screen, which is its delegate.
 */
#include "screens/shops/AllShopLayer.h"

#include "core/ChessSound.h"
#include "screens/shops/AllShopTableView.h"
#include "ui/goods/ItemIconParts.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/Sliders.h"
#include "ui/kit/TitleShowSprite.h"

namespace {

// A tab's left edge is kTabsX + kTabStep * slot: slot 0 stands at 77, slot 3 at 77 + 339 = 416.
constexpr float kTabsX = 77, kTabStep = 113;
constexpr float kArrowScale = 0.5f, kRefreshScale = 0.9f;
// The quantity box, the slider and the buy button are centred on this line, with plus and minus 65
// to either side, at 225 and 95.
constexpr float kPaneMiddle = 160;
constexpr TextLook kDetailText{.size = 14, .anchor = kAtLeft};

} // namespace

void AllShopLayer::initShowElem() {
    addChild(LayerColor::create(Color4B::BLACK));
    Sprite* panel = addPicture(this, "img_ui/periphery/bg.png", uiScreenCentre());
    const Size size = panel->getContentSize();
    addPicture(panel, "img_ui/periphery/cont1.png", {0, 0}, kAtBottomLeft);
    Sprite* pane = addPicture(panel, "img_ui/periphery/cont9.png", {size.width, 0}, kAtBottomRight);
    titleBar =
        uiAdd(panel, TitleShowSprite::create(false, shopKind(shopType).title), {size.width, size.height}, kAtTopRight);
    // Raises the bar over the strip and the table, which are added to the panel after it.
    titleBar->setLocalZOrder(1);
    // It lies on the bar's face, and hides it.
    const ButtonLook back{
        .picture = "img_ui/event/_0009_button5.png", .press = Press::tint, .anchor = kAtTopLeft, .sound = kBackSound};
    addButton(panel, "close", back, {10, size.height - 4}, [this] { removeFromParent(); })->setLocalZOrder(2);

    Sprite* strip = addPicture(panel, "img_ui/actor_info/shop_menubg.png",
                               {0, size.height - titleBar->getContentSize().height}, kAtTopLeft);
    // The balance and the refresh controls share this line, 22 under the strip's middle, while the
    // tabs hang from its top edge.
    const float lowerLine = middleOf(strip).y - 22;
    addTabs(strip);
    addCoinBox(strip, lowerLine);
    addRefreshArea(strip, lowerLine);

    goodsPane = addPart(pane, Node::create(), {});
    addDetails(goodsPane);
    addQuantity(goodsPane);
    // The table starts with no goods; they come once the shop's data has been loaded.
    goodsTable = addPart(panel, AllShopTableView::create(this, {}, shopType), {});
}

void AllShopLayer::addTabs(Node* strip) {
    const float top = strip->getContentSize().height;
    const auto addArrow = [&](const char* name, float x, int pages) {
        PictureButton* arrow = addButton(strip, name, {.picture = "img_ui/qianlixing/new/btn_left.png"}, {x, top - 32},
                                         [this, pages] { callBackMenuUpDown(pages); });
        arrow->setScale(kArrowScale);
        // With a single page, lastMenuPage is 0 and there is nowhere to turn to, so both arrows
        // stay hidden.
        arrow->setVisible(lastMenuPage > 0);
        return arrow;
    };
    addArrow("nextShops", 22, 1);
    // Both arrows use the same picture; this one is mirrored, and steps a page back.
    addArrow("formerShops", 53, -1)->getFace()->setFlippedX(true);

    const ButtonLook tab{.picture = "img_ui/actor_info/shop_menu1.png",
                         .text = {.size = 20},
                         .press = Press::none,
                         .anchor = kAtTopLeft};
    for (int slot = 0; slot < kShopsOnPage; ++slot)
        tabs[slot] = addButton(strip, Fmt("shopMenu%d", slot), tab, {kTabsX + kTabStep * slot, top - 5},
                               [this, slot] { callBackChoose(slot); });
}

void AllShopLayer::addCoinBox(Node* strip, float y) {
    const float right = strip->getContentSize().width;
    Sprite* box = addPicture(strip, "img_ui/event/_0006_cont19.png", {right - 127, y}, kAtLeft);
    box->setName("coinBgSp");
    // The icon begins 15 to the left of the box and is added after it, so it lies over the box's
    // left end. On a strip 900 wide they begin at 758 and 773. Its picture depends on the shop's
    // currency and is set later.
    coinIcon = uiAdd(strip, Sprite::create(), {right - 142, y}, kAtLeft);
    balanceLabel = addLabel(box, "", {.size = 16, .color = {240, 240, 240}}, middleOf(box));
}

void AllShopLayer::addRefreshArea(Node* strip, float y) {
    guildNote = addLabel(strip, LL("meiyueshuaixin"), {.color = {101, 186, 44}, .anchor = kAtLeft}, {31, y});
    // The node stands at the strip's origin, so its children use the strip's coordinates, and
    // hiding it hides them all.
    refreshArea = addPart(strip, Node::create(), {});
    refreshesLabel = addLabel(refreshArea, "", {.color = {163, 201, 249}, .anchor = kAtLeft}, {10, y});
    dayTimer = Countdown::on(addLabel(refreshArea, "", {.size = 16, .anchor = kAtLeft}, {220, y}), hoursText);
    refreshButton = addButton(refreshArea, "refreshItem",
                              {.picture = "img_ui/city_battle/btn_2.png", .caption = LL("shuaxin"), .anchor = kAtLeft},
                              {295, y}, [this] { askToRefresh(); });
    refreshButton->setScale(kRefreshScale);
}

void AllShopLayer::addDetails(Node* pane) {
    Sprite* frame = addPicture(pane, "img_ui/bg_frame/eq_frame60.png", {12, 443}, kAtLeft);
    // Item 1 only fills the place until goods are selected.
    goodsIcon = addCentred(frame, itemSprite(1));
    goodsIcon->setName("goodsIcon");
    listenToTaps(goodsIcon, [this](Touch* touch) {
        // Before any goods are selected there is nothing to open, so the tap is ignored.
        if (selectedGoods() && isTouched(goodsIcon, touch)) openSelectedGoods();
    });
    nameLabel =
        addLabel(pane, "", {.color = {150, 255, 40}, .outline = Color4B(13, 25, 0, 255), .anchor = kAtLeft}, {89, 462});
    addLabel(pane, Fmt("%s:", LL("zhonglei")), kDetailText, {89, 440});
    kindLabel = addLabel(pane, "", kDetailText, {130, 440});
    addLabel(pane, Fmt("%s:", LL("kucun")), kDetailText, {89, 423});
    limitLabel = addLabel(pane, "", kDetailText, {130, 423});
    ownedLabel = addLabel(pane, "", {.size = 14, .color = {105, 192, 238}, .anchor = kAtLeft}, {185, 423});
    periodLabel = addLabel(pane, "", {.size = 14, .color = {238, 192, 105}, .anchor = kAtLeft}, {89, 406});
    // Anchored by its top, the text grows downwards from y 340 and wraps at 252, which keeps it
    // between x 25 and 277.
    infoLabel = addLabel(pane, "", {.size = 14, .anchor = kAtTopLeft, .width = 252}, {25, 340});
}

void AllShopLayer::addQuantity(Node* pane) {
    Sprite* box = addPicture(pane, "img_ui/periphery/cont7.png", {kPaneMiddle, 175});
    countLabel = addLabel(box, "", {.size = 14}, middleOf(box));
    // Plus, minus and the slider all hand the wanted number to setBuyCount instead of changing the
    // label themselves, so that count, slider and total are handled in one place.
    plusButton = addButton(pane, "plus", {.picture = "img_ui/actor_info/menu_btn101.png", .press = Press::tint},
                           {kPaneMiddle + 65, 175}, [this] { setBuyCount(buyCount + 1); });
    minusButton = addButton(pane, "minus", {.picture = "img_ui/actor_info/menu_btn102.png", .press = Press::tint},
                            {kPaneMiddle - 65, 175}, [this] { setBuyCount(buyCount - 1); });

    const SliderLook look{"img_ui/actor_info/bar_cont52.png", "img_ui/actor_info/bar_cont51.png",
                          "img_ui/actor_info/menu_btn103.png"};
    countSlider = addSlider(pane, "countSlider", look, {kPaneMiddle, 135}, [this](int count) {
        PlayEffect(kClickSound);
        // The slider can be moved with nothing selected; the count is then left alone, though the
        // click still sounds.
        if (selectedGoods()) setBuyCount(count);
    });
    // These two mark the slider's ends; the right one is filled later, as the most that can be
    // bought differs by goods.
    addLabel(pane, "0", {.size = 16}, {43, 110});
    mostLabel = addLabel(pane, "", {.size = 16}, {280, 110});

    buyButton = addButton(pane, "buy",
                          {.picture = "img_ui/periphery/btn1.png",
                           .captionPicture = "img_ui/periphery/text2.png",
                           .captionShift = {-64, 0},
                           .press = Press::tint},
                          {kPaneMiddle, 40}, [this] { callBackBuy(); });
    // The coin is a child of the button, so its place is counted from the button's corner, while
    // the total is placed in the pane. The caption is moved 64 to the left to leave them room.
    priceIcon = uiAdd(buyButton, Sprite::create(), {120, middleOf(buyButton).y});
    totalLabel = addLabel(pane, "", {}, {kPaneMiddle + 53, 40});
}
