/*
 * Shows a shop's goods as a scrolling table of tiles and reports which one is selected. The table
 * owns the list, and its cells keep only a pointer to the table, reading their goods by index
 * whenever they are shown. A new list therefore has to be in place before the cells are reloaded.
 * Selection is an index too, and the delegate is told both that and the goods id.
 */
#include "screens/shops/AllShopTableView.h"

#include "data/ChessData.h"
#include "screens/shops/CurrencyShops.h"
#include "ui/goods/ItemIconParts.h"

namespace {

// The item's frame and the glow share this place, so that the glow lies over the picture.
constexpr Vec2 kItemPlace{49, 41};
constexpr float kNameWidth = 110;
constexpr Color4B kCountStripColor{0, 0, 0, 150};
constexpr float kCountStripShare = 0.25f; // of the picture's height

constexpr const char* kBoughtMark = "img_ui/shop/icon_4_1.png";
constexpr const char* kSoldOutMark = "img_ui/shop/icon_4_2.png";
constexpr const char* kExchangedMark = "img_ui/shop/icon_4_3.png";
constexpr const char* kBargainMark = "img_ui/shop/icon_th.png";

// Null for goods without one.
const char* cornerMarkOf(const AllShopGoodsData& goods, int shopType) {
    if (!goods.enableOpen) return nullptr;
    if (shopType == kDayShop) return goods.isSoldOut() ? kBoughtMark : goods.th == 0 ? kBargainMark : nullptr;
    if (!goods.isSoldOut()) return nullptr;
    return shopType == kCrystalShop || goods.currency == kGloryMedal ? kExchangedMark : kSoldOutMark;
}

} // namespace

bool AllShopTableView::init(EventDelegate* screen, ShopGoodsList list, int type, float height) {
    if (!ListLayer::init()) return false;
    // The delegate is set before the first reload, which already selects a tile and reports it.
    delegate = screen;
    // Three cells of 209 take 627 of the 630 in width; at the usual height of 379 four rows of 87
    // fit, and 31 of a fifth shows.
    addList(this, {.view = {630, height}, .cell = {209, 87}, .columns = 3, .selects = true}, {10, 6});
    reloadData(std::move(list), type);
    return true;
}

void AllShopTableView::reloadData(ShopGoodsList list, int type) {
    // The old selection is cleared while its list is still there; selectionChanged passes over
    // kNoItem, so the delegate hears only of the new one.
    select(kNoItem);
    goods = std::move(list);
    shopType = type;
    reloadFromStart();
    select(0);
}

// As the selection is kept by index, the new list must have the same goods in the same order.
void AllShopTableView::updateGoods(ShopGoodsList list) {
    goods = std::move(list);
    reloadKeepingPlace();
}

ListCell* AllShopTableView::makeCell() { return createRef<AllShopTableViewCell>(this); }

void AllShopTableView::selectionChanged() {
    const int index = selectedIndex();
    if (delegate && index != kNoItem) delegate->updateShow(goods[index].goodId, index);
}

// --- a tile ---------------------------------------------------------------------

bool AllShopTableViewCell::init(const AllShopTableView* owner) {
    if (!ListCell::init()) return false;
    view = owner;
    tile = addPicture(this, "img_ui/guild/shop/cont_3.png", {104, 41});
    const Vec2 middle = middleOf(tile);
    // Rounded down to whole units: a tile 82 high gives 27, which puts the name at 59 and the
    // price at 22.
    const float height = tile->getContentSize().height, third = std::trunc(height / 3);
    addItemFrame();
    nameLabel =
        addLabel(tile, "", {.size = 16, .color = {150, 255, 40}, .outline = Color4B(13, 25, 0, 255), .anchor = kAtLeft},
                 {85, 2 * third + 5});
    coin = uiAdd(tile, Sprite::create(), {100, third - 5});
    priceLabel = addLabel(tile, "", {.size = 16, .color = {242, 242, 242}, .anchor = kAtLeft}, {120, third - 5});
    // Added after the name and price so as to cover them; the shadow, selection and glow follow
    // and lie above it.
    lock = addPicture(tile, "img_ui/guild/shop/cont_2.png", middle);
    levelSign = addPicture(lock, "img_ui/guild/shop/text_1.png", {116, height - 47}, kAtTopLeft);
    addPicture(tile, "img_ui/guild/shop/cont_3_shadow.png", middle);
    selection = addPicture(tile, "img_ui/guild/shop/selected.png", middle);
    glow = addPart(tile, makeStrengthenLight(1), kItemPlace);
    glow->getAnimation()->play("purple");
    return true;
}

void AllShopTableViewCell::addItemFrame() {
    Sprite* frame = addPicture(tile, "img_ui/bg_frame/eq_frame60.png", kItemPlace);
    picture = addCentred(frame, itemSprite(1));
    const Size size = picture->getContentSize();
    // The strip covers the lowest quarter of the picture: 20 of a height of 80.
    countStrip = addPart(picture, LayerColor::create(kCountStripColor, size.width, size.height * kCountStripShare), {});
    countLabel = addLabel(countStrip, "", {.size = 12}, middleOf(countStrip));
    cornerMark = addPicture(frame, kBoughtMark, {2, frame->getContentSize().height - 3}, kAtTopLeft);
}

// Each part that can be hidden is set both ways, so a cell that showed other goods before keeps
// nothing of them.
void AllShopTableViewCell::show(int index) {
    const AllShopGoodsData& goods = view->goods[index];
    tile->setName(Fmt("shopGoods%d", index));
    showItem(picture, goods.goodId);
    countStrip->setVisible(goods.count > 1);
    countLabel->setString(Fmt("x%d", goods.count));
    glow->setVisible(goods.special == 1);
    nameLabel->setString(vxData->m_mGoodsItem[goods.goodId]->name);
    shrinkToWidth(nameLabel, kNameWidth);
    showCurrency(coin, view->shopType, &goods, CoinSize::tile);
    priceLabel->setString(std::to_string(goods.iConsume));

    const char* mark = cornerMarkOf(goods, view->shopType);
    cornerMark->setVisible(mark != nullptr);
    if (mark) uiSetPicture(cornerMark, mark);
    lock->setVisible(!goods.enableOpen);
    // The level is part of the picture's name, so level 3 takes text_3.png. The sign hangs on the
    // lock and is hidden with it.
    if (!goods.enableOpen) uiSetPicture(levelSign, Fmt("img_ui/guild/shop/text_%d.png", goods.needLv));
}

// Only the tile itself counts, not the gap around it in the cell.
bool AllShopTableViewCell::takesTap(const Touch* touch) const { return isTouched(tile, touch); }
