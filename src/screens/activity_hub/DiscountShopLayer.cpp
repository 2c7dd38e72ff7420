/*
 * Shows the offers of the discount shop as a grid of tiles and starts their purchase. The hub
 * hands over an entry through refresh(), and the tiles read offers and counts back from the panel
 * by index, so the entry has to be set before the list loads. A tap on the icon shows the
 * contents; the buy button opens a dialog for the count, which goes to the host as a claim. The
 * reply comes back through claimed(), which updates the counts and redraws.
 */
#include "screens/activity_hub/DiscountShopLayer.h"

#include "core/NumberText.h"
#include "screens/activity_hub/DiscountShopBuyLayer.h"
#include "screens/items/ConsumeInfoLayer.h"
#include "screens/welfare/AccumulateShowReward.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/goods/ItemIconParts.h"

namespace {

constexpr Size kCell{148, 190}, kTile{140, 180}, kBuyButton{140, 34};

// The middle rectangle is the part that stretches; the borders outside it keep their size, so
// corners are not distorted.
Scale9Sprite* stretched(const char* picture, const Rect& middle, const Size& size) {
    Scale9Sprite* ground = Scale9Sprite::create(getRespath(picture, 0, 1), middle);
    ground->setContentSize(size);
    return ground;
}

class DiscountShopCell : public ListCell {
public:
    using ListCell::init;
    bool init(DiscountShopLayer* owner) {
        panel = owner;
        Node* tile = uiAdd(this, stretched("img_ui/shop/new/cont_2.png", {20, 40, 200, 50}, kTile), {74, 95});
        const float middle = kTile.width / 2;
        title = addLabel(tile, "", {.color = {244, 207, 57}, .outline = Color4B::BLACK}, {middle, kTile.height - 18});
        icon = uiAdd(tile, HumbleGoodsSprite::create(0, 1, 0.8f, false, true), {middle, kTile.height - 40}, kAtTop);
        // The index is asked for at the tap, not kept from init, because show() decides which
        // offer the tile stands for.
        icon->setCallback([this](Ref*) { panel->showContents(getIndex()); });
        Sprite* strip = addPicture(tile, "img_ui/shop/shop_border.png", {middle, 60});
        bought = addLabel(strip, "", {.size = 12}, middleOf(strip));
        addBuyButton(tile);
        // Added after the other parts, so that it is drawn over them.
        soldOut = addPicture(tile, "img_ui/shop/icon_4_2.png", {0, kTile.height}, kAtTopLeft);
        return true;
    }

    // Sets each changing part both ways, such as soldOut on and off, so nothing remains from an
    // offer shown before.
    void show(int index) override {
        const ActiveElemGoodsData& offer = panel->getOffer(index);
        setName(Fmt("offer%d", offer.gid));
        title->setString(offer.title);
        shrinkToWidth(title, kTile.width - 8);
        // A single good shows its own count, say 50; a package of three goods shows 1, as one
        // package.
        const int count = offer.goods.size() == 1 ? offer.goods.front().count : 1;
        icon->updataShow(offer.img, count);
        icon->getCountLab()->setString(IntToStringEx(count));
        const ActiveGoods cost = offer.consume.empty() ? ActiveGoods() : offer.consume.front();
        showItem(currency, cost.goodID);
        price->setString(std::to_string(cost.count));
        const int times = panel->timesBought(index);
        bought->setString(LF("goumaicishudd", times, offer.time));
        // With a limit of 3, the third purchase sells the offer out; the button is then disabled,
        // so buy() is not reached from this tile.
        const bool isSoldOut = times >= offer.time;
        soldOut->setVisible(isSoldOut);
        button->setEnabled(!isSoldOut);
    }

private:
    void addBuyButton(Node* tile) {
        button = addButton(tile, "realBuy", {.size = kBuyButton, .anchor = kAtBottom}, {kTile.width / 2, 5},
                           [this] { panel->buy(getIndex()); });
        const Vec2 centre = middleOf(button);
        // The ground goes in before currency and price, which would otherwise lie beneath it.
        uiAdd(button, stretched("img_ui/vipshop/vip_btn_buy.png", {20, 10, 100, 12}, kBuyButton), centre);
        currency = uiAdd(button, itemSprite(0), {50, centre.y});
        currency->setScale(0.5f);
        price = addLabel(button, "", {.size = 16}, {95, centre.y});
    }

    DiscountShopLayer* panel = nullptr;
    Label* title = nullptr;
    HumbleGoodsSprite* icon = nullptr;
    Label* bought = nullptr;
    PictureButton* button = nullptr;
    Sprite* currency = nullptr;
    Label* price = nullptr;
    Sprite* soldOut = nullptr;
};

const SignsInPanel<DiscountShopLayer> kPanel("DiscountShopLayer",
                                             {{kActivityHub, ActivityType::discountShop, kStatusRequest}});

} // namespace

bool DiscountShopLayer::init() {
    if (!ListLayer::init()) return false;
    header = addPanelHeader(this);
    addList(this, {.view = {592, 260}, .cell = kCell, .columns = 4}, {11, 8});
    return true;
}

ListCell* DiscountShopLayer::makeCell() { return createRef<DiscountShopCell>(this); }

void DiscountShopLayer::refresh(ActiveElemData& shown, const HubState& state) {
    // Points into the hub's own list and is not a copy. itemCount() and the tiles read through it,
    // so it is set before the reload below.
    entry = &shown;
    // The counts have to be taken before the list reloads, as the tiles compare them with the
    // limit.
    takeTimesClaimed(shown, state.progress);
    header.text->setString(shown.contentSTR);
    countToEnd(header.timeLeft, shown);
    state.keepsPlace ? reloadKeepingPlace() : reloadFromStart();
}

// Needs an entry from an earlier refresh(). The list keeps its place, so the player stays at the
// offer he has just bought.
void DiscountShopLayer::claimed(int, const Json::Value& result) {
    takeTimesClaimed(*entry, readActiveProgress(entry->type, result, false));
    reloadKeepingPlace();
}

void DiscountShopLayer::showContents(int index) const {
    std::map<int, int> contents;
    // Goods without an entry in the goods table are left out. The map is keyed by good, so one
    // that is listed twice appears once, with the later count.
    for (const ActiveGoods& each : getOffer(index).goods)
        if (vxData->m_mGoodsItem[each.goodID]) contents[each.goodID] = each.count;
    // One kind of good opens its own information, several open a list, and none opens nothing.
    if (contents.size() == 1) openScreen(ConsumeInfoLayer::create(contents.begin()->first, true));
    if (contents.size() > 1) openScreen(AccumulateShowReward::create(contents, false, false));
}

void DiscountShopLayer::buy(int index) {
    const ActiveElemGoodsData& offer = getOffer(index);
    const int first = offer.goods.empty() ? 0 : offer.goods.front().goodID;
    const GoodsItem* item = vxData->m_mGoodsItem[first];
    // A fashion item that the player already owns is refused here, before the dialog opens. The
    // check looks at the first good of the offer.
    if (item && item->shizhuang > 0 && history->isOwnFashionGood(first))
        return toast(Fmt("%s%s:%s", LL("yyy"), LL("shizhuang"), item->name));
    // The dialog may outlive the panel, so the callback holds it weakly and keeps a copy of the
    // gid instead of the offer.
    openScreen(DiscountShopBuyLayer::create(offer, timesBought(index),
                                            [panel = Weak<DiscountShopLayer>(this), gid = offer.gid](int count) {
                                                if (panel) panel->host->claim(gid, {.time = count});
                                            }));
}
