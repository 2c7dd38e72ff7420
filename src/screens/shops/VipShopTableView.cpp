/*
 * Shows the merged offers of the VIP shop as tiles, three in a row. A tile's nodes are made once
 * and set by show() for the offer at its index: a lock for what a higher level opens, or a sign
 * for a limit that changes there. A tap on the buy button goes to the list, which opens the pop-up
 * at once or after the real-name answer, with the shop as its listener.
 */
#include "screens/shops/VipShopTableView.h"

#include "screens/shops/ShoppingMallData.h"
#include "screens/shops/VipShopDetailLayer.h"

namespace {

constexpr Color3B kSignWhite{255, 255, 253}, kSignYellow{255, 236, 19};

TextLook signText(float size, Color3B color, Vec2 anchor) {
    return {.size = size, .color = color, .outline = Color4B(95, 37, 4, 255), .anchor = anchor};
}

// The tile of one offer.
class VipShopCell : public ListCell {
public:
    using Node::init;
    bool init(VipShopTableView* view) {
        ownerView = view;
        initShowElem();
        return Node::init();
    }
    void show(int index) override;

private:
    void initShowElem();
    void addNextLimitSign(Node* tile);
    void showNextLimit(const VipShopElemData& offer);

    VipShopTableView* ownerView = nullptr;
    Sprite *iconSp = nullptr, *limitBgSp = nullptr, *maskBgSp = nullptr, *maskSp = nullptr, *nextLimitSp = nullptr;
    Label *limitLab = nullptr, *nextLimitLv = nullptr, *nextLimitNum = nullptr, *nextLimitNumL = nullptr;
    PictureButton* buyMenu = nullptr;
};

// Layers are fixed by z-order: the mask at 5 covers the offer with its button, and the sign for
// the next limit at 6 lies above the mask.
void VipShopCell::initShowElem() {
    Sprite* tile = addVipTile(this, {110, 86}); // the sign above it stays inside the list
    const Vec2 middle = middleOf(tile);
    iconSp = addCentred(tile, Sprite::create());
    limitBgSp = addPicture(tile, "img_ui/vipshop/vip_cont1.png", {middle.x, 46});
    limitLab = addLabel(limitBgSp, "", {.size = 14, .color = kOfferWhite}, {115, middleOf(limitBgSp).y});
    const ButtonLook buy{
        .picture = "img_ui/vipshop/vip_btn_buy.png", .text = {.size = 16, .color = kOfferWhite}, .press = Press::tint};
    buyMenu = addButton(tile, "", buy, {middle.x, 20}, [this] { ownerView->clickBuyMenuByIndex(getIndex()); });
    maskBgSp = addPicture(tile, "img_ui/vipshop/frame_mask.png", middle);
    maskBgSp->setLocalZOrder(5);
    Sprite* lock =
        addPicture(maskBgSp, "img_ui/vipshop/sign_1.png", {0, maskBgSp->getContentSize().height}, kAtTopLeft);
    maskSp = addCentred(lock, Sprite::create());
    addNextLimitSign(tile);
}

// Everything is placed around the sign's middle. On the upper line the caption ends 1 to the right
// of it and the level begins at 3, which leaves a gap of 2 however long either text is. The lower
// line hangs from the middle, centred.
void VipShopCell::addNextLimitSign(Node* tile) {
    nextLimitSp = addPicture(tile, "img_ui/vipshop/sign_2.png", {-6, tile->getContentSize().height + 6}, kAtTopLeft);
    nextLimitSp->setLocalZOrder(6);
    const Vec2 middle = middleOf(nextLimitSp);
    // Fixed text, so it needs no member; the three labels below are filled by showNextLimit().
    addLabel(nextLimitSp, LL("dacheng"), signText(12, kSignWhite, kAtBottomRight), middle + Vec2(1, 1));
    nextLimitLv = addLabel(nextLimitSp, "", signText(12, kSignYellow, kAtBottomLeft), middle + Vec2(3, 1));
    nextLimitNumL = addLabel(nextLimitSp, "", signText(12, kSignWhite, kAtTop), middle - Vec2(0, 1));
    nextLimitNum = addLabel(nextLimitSp, "", signText(14, kSignYellow, kAtTop), middle);
}

void VipShopCell::show(int index) {
    const VipShopElemData& offer = *ownerView->getElemByIndex(index);
    uiSetPicture(iconSp, offer.picture());
    maskBgSp->setVisible(offer.isLocked());
    // Set only for a locked offer, since the level is part of the file name: an offer that opens
    // at level 7 takes "text_vip7.png". Otherwise vipLevelLimit may be 0.
    if (offer.isLocked()) uiSetPicture(maskSp, Fmt("img_ui/vipshop/text_vip%d.png", offer.vipLevelLimit));

    // A limit of 0 means none, so the strip is hidden. With 1 bought of 3, it reads "1/3".
    limitBgSp->setVisible(offer.vipLimit > 0);
    const bool isForEver = offer.vipHmType == ShoppingMallData::kInAll;
    uiSetPicture(limitBgSp, isForEver ? "img_ui/vipshop/vip_cont2.png" : "img_ui/vipshop/vip_cont1.png");
    limitLab->setString(Fmt("%d/%d", offer.hasBuy, offer.vipLimit));

    buyMenu->setName("buy_" + offer.payName);
    // A money price is looked up by the product's name, with the offer's own price passed along;
    // another price is shown as the bare number.
    buyMenu->setCaption(offer.hasMoneyPrice() ? productPriceText(offer.payName, offer.price, "")
                                              : std::to_string(offer.price));
    // Set both ways, because the same tile may show a locked offer and later an open one.
    buyMenu->setEnabled(!offer.isLocked());
    showNextLimit(offer);
}

// The number stands in a gap in the middle of its word.
void VipShopCell::showNextLimit(const VipShopElemData& offer) {
    // With vipLevelLimit 5 and vipNextLimit 4, the sign reads "V5" and "4" in the limit's caption.
    // A next limit of 0 empties the number and changes the caption and its colour. A locked offer
    // has -1 here, which is not seen because the sign is hidden.
    const bool isLimited = offer.vipNextLimit != 0;
    nextLimitSp->setVisible(!offer.isLocked() && offer.vipLevelLimit != 0);
    nextLimitLv->setString(Fmt("V%d", offer.vipLevelLimit));
    nextLimitNum->setString(isLimited ? std::to_string(offer.vipNextLimit) : "");
    nextLimitNumL->setString(LL(isLimited ? "xianzhicishu" : "wuxianzhi"));
    nextLimitNumL->setTextColor(Color4B(isLimited ? kSignWhite : kSignYellow));
}

} // namespace

bool VipShopTableView::init(const VipGoods* goods, EventDelegate* shop) {
    if (!YxLayer::init()) return false;
    goodsList = goods;
    delegate = shop;
    addList(this, {.view = {610, 325}, .cell = {198, 176}, .columns = 3});
    return true;
}

ListCell* VipShopTableView::makeCell() { return createRef<VipShopCell>(this); }

// Keeps the scroll position even for a new list, as the shop passes the same address each time and
// changes what lies behind it.
void VipShopTableView::updateTbvShow(const VipGoods* goods) {
    goodsList = goods;
    reloadKeepingPlace();
}

// Gives null outside the list. The pointer leads into the vector, so it must not be kept once the
// shop has assigned a new list.
const VipShopElemData* VipShopTableView::getElemByIndex(int index) const {
    return index >= 0 && index < itemCount() ? &(*goodsList)[index] : nullptr;
}

void VipShopTableView::clickBuyMenuByIndex(int index) {
    const VipShopElemData* offer = getElemByIndex(index);
    if (!offer) return;
    // Stored before the check, as the answer that reaches connectingCallBack() does not name the
    // offer.
    buyIndex = index;
    if (mayOpenOffer(offer->isForMoney(), this)) openDetails();
}

void VipShopTableView::connectingCallBack(int status) {
    if (status == 1) openDetails();
}

// Looks the offer up again by index instead of keeping a pointer from the tap, since the list may
// have been replaced in between. If the index no longer exists, the pop-up gets null and its
// init() fails.
void VipShopTableView::openDetails() {
    openScreen(VipShopDetailLayer::create(getElemByIndex(buyIndex), delegate.get()));
}
