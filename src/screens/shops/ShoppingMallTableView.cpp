/*
 * Shows the goods of the mall's present tab as tiles. A tile builds its nodes once, and show()
 * then sets them for the offer at its index, so whatever one kind of offer changes has to be set
 * back for another. A tap goes from the tile to the list, which notes the position, asks whether
 * the offer may be opened and then opens the pop-up with the mall as its listener. The list keeps
 * only a pointer to the goods, so they must stay alive until updateTbvShow() brings others.
 */
#include "screens/shops/ShoppingMallTableView.h"

#include "core/Calendar.h"
#include "screens/shops/CommodityDetailsLayer.h"
#include "ui/guide/GuidePopLayer.h"

namespace {

using Offer = ShoppingMallData;

constexpr Size kCell{254, 188};
constexpr Color3B kTitleYellow{244, 207, 57}, kLimitRed{255, 96, 80};
// The line on which a tile is divided: the button hangs down from it and the strips stand on it,
// so a new value moves both.
constexpr float kButtonHeight = 38;
constexpr int kOfferGuide = 2;

// Doubles as the list of limits that a package may have. A kind missing here shows no strip, and
// unless it is kUnlimited, clickBuyMenu() ignores taps on it.
const std::map<int, const char*> kLimitKeys = {{Offer::kOnce, "xgyici"},
                                               {Offer::kMonthly, "yxgcishu"},
                                               {Offer::kDaily, "rxgcishu"},
                                               {Offer::kInAll, "xgcishu"},
                                               {Offer::kWeekly, "zxgcishu"}};

// The tile of one offer.
class ShoppingMallCell : public ListCell {
public:
    using Node::init;
    bool init(ShoppingMallTableView* list) {
        listView = list;
        initShowElem();
        return Node::init();
    }
    void show(int index) override;

private:
    void initShowElem();
    void addStrips();
    void addBuyButton();
    void showAmount(const Offer& offer);
    void showLimit(const Offer& offer);
    void showPrice(const Offer& offer);
    void showCardEnd(const Offer& offer);
    void clickBuyMenu();
    void callbackGuide();

    ShoppingMallTableView* listView = nullptr;
    Sprite *bgSp = nullptr, *iconSp = nullptr, *firstReSp = nullptr, *sqSpr = nullptr, *sqSprIcon = nullptr;
    Sprite *itemBgSp = nullptr, *itemBg2Sp = nullptr, *currIconSp = nullptr, *priceIcon = nullptr;
    Label *titleLab = nullptr, *numLab = nullptr, *timeLab = nullptr, *priceLab = nullptr;
    Label *amountLab = nullptr, *plusLab = nullptr, *bonusLab = nullptr;
    PictureButton *menuItem = nullptr, *guideItem = nullptr;
};

// The order counts twice. The guide button is placed by the size of itemBg2Sp, so addStrips() must
// have run. The sold-out shade and its mark come after the icon, strips and button in order to be
// drawn over them, while the first top-up sign stays above through its z-order of 2.
void ShoppingMallCell::initShowElem() {
    bgSp = addPicture(this, "img_ui/shop/new/cont_2.png", {0, kCell.height}, kAtTopLeft);
    const Size size = bgSp->getContentSize();
    const Vec2 middle = middleOf(bgSp);
    firstReSp = addPicture(bgSp, "img_ui/shop/shop_double.png", {2, size.height - 33}, kAtTopLeft);
    firstReSp->setLocalZOrder(2);
    titleLab =
        addLabel(bgSp, "", {.size = 16, .color = kTitleYellow, .outline = Color4B(127, 72, 7, 100), .anchor = kAtTop},
                 {middle.x, size.height - 8});
    iconSp = uiAdd(bgSp, Sprite::create(), {middle.x, 0}, kAtBottom);
    addStrips();
    addBuyButton();
    const Size strip = itemBg2Sp->getContentSize();
    guideItem = addButton(bgSp, "guideItem", {.picture = "img_ui/guide/shop_explain_sign.png", .press = Press::none},
                          {strip.width - 13, strip.height + 137}, [this] { callbackGuide(); });
    sqSpr = addPicture(bgSp, "img_ui/bg/bg33.png", {-7, -10}, kAtBottomLeft);
    sqSpr->setOpacity(120);
    sqSpr->setScaleX(size.width / sqSpr->getContentSize().width + 0.022f);
    sqSpr->setScaleY(size.height / sqSpr->getContentSize().height + 0.07f);
    sqSprIcon = addPicture(bgSp, "img_ui/shop/shop_sq.png", middle);
    timeLab = addLabel(bgSp, "", {.color = {224, 17, 11}}, {middle.x, 20});
}

// Both strips stand in the same place, and show() lets at most one be seen: itemBgSp for a cost in
// tokens, itemBg2Sp for an amount or a purchase limit.
void ShoppingMallCell::addStrips() {
    const Vec2 place(middleOf(bgSp).x, kButtonHeight);
    itemBgSp = addPicture(bgSp, kAmountStrip, place, kAtBottom);
    numLab = addExchangeCost(itemBgSp, 0);
    itemBg2Sp = addPicture(bgSp, kAmountStrip, place, kAtBottom);
    const Vec2 middle = middleOf(itemBg2Sp);
    currIconSp = addPicture(itemBg2Sp, kGoldPicture, {16, middle.y});
    amountLab = addLabel(itemBg2Sp, "", {}, middle);
    plusLab = addLabel(itemBg2Sp, "+", {}, middle + Vec2(4, 0));
    bonusLab = addLabel(itemBg2Sp, "", {.anchor = kAtLeft}, middle + Vec2(14, 0));
}

void ShoppingMallCell::addBuyButton() {
    menuItem = addButton(bgSp, "", {.picture = "img_ui/shop/new/btn_2.png", .press = Press::tint, .anchor = kAtTopLeft},
                         {-1, kButtonHeight}, [this] { clickBuyMenu(); });
    priceIcon = addPicture(menuItem, kGoldPicture, {40, middleOf(menuItem).y});
    priceLab = addLabel(menuItem, "", {.size = 22, .color = kOfferWhite, .outline = Color4B(135, 92, 9, 100)},
                        middleOf(menuItem));
}

// Expects a valid index, since the offer is used without a null check.
void ShoppingMallCell::show(int index) {
    const Offer& offer = *listView->getElemByIndex(index);
    titleLab->setString(offer.title);
    uiSetPicture(iconSp, offer.picture());
    firstReSp->setVisible(offer.isFirstTopUp());
    guideItem->setVisible(offer.shopType == kCardTab);
    menuItem->setName("buy_" + offer.payName);

    const bool costsTokens = offer.typeStr == Offer::kTokenCost;
    itemBgSp->setVisible(costsTokens);
    // Must come before showLimit(), which hides this strip again for a package without a known
    // limit.
    itemBg2Sp->setVisible(!costsTokens);
    if (costsTokens)
        numLab->setString(std::to_string(offer.num));
    else if (offer.shopType == kPackageTab)
        showLimit(offer);
    else
        showAmount(offer);
    // An offer that costs tokens never gets the sold-out mark, whatever isSoldOut() says.
    for (Sprite* mark : {sqSpr, sqSprIcon}) mark->setVisible(!costsTokens && offer.isSoldOut());
    showPrice(offer);
    showCardEnd(offer);
}

// Undoes what showLimit() may have left on the tile: the hidden icon, the red text and the shifted
// label. With a bonus, the amount ends 10 before the centre of the plus sign and the bonus starts
// 10 after it. Without one, the amount is centred where the plus sign would be.
void ShoppingMallCell::showAmount(const Offer& offer) {
    const bool hasBonus = offer.bonus() > 0;
    currIconSp->setVisible(true);
    uiSetPicture(currIconSp, offer.amountIcon());
    amountLab->setString(std::to_string(offer.num));
    amountLab->setTextColor(Color4B::WHITE);
    amountLab->setAnchorPoint(hasBonus ? kAtRight : kAtCentre);
    amountLab->setPositionX(plusLab->getPositionX() - (hasBonus ? 10 : 0));
    plusLab->setVisible(hasBonus);
    bonusLab->setString(hasBonus ? std::to_string(offer.bonus()) : "");
    bonusLab->setTextColor(Color4B(kBonusYellow));
}

// Uses the labels of the amount for the limit. A counted limit moves its caption 20 to the left
// and puts the count in the bonus label: 2 bought of 5 gives "2/5". A kOnce limit has no count, so
// its caption takes the middle.
void ShoppingMallCell::showLimit(const Offer& offer) {
    const auto key = kLimitKeys.find(offer.buyType);
    itemBg2Sp->setVisible(key != kLimitKeys.end());
    if (key == kLimitKeys.end()) return;
    const bool isCounted = offer.buyType != Offer::kOnce;
    currIconSp->setVisible(false);
    plusLab->setVisible(false);
    amountLab->setString(LL(key->second));
    amountLab->setTextColor(Color4B(kLimitRed));
    amountLab->setAnchorPoint(kAtCentre);
    amountLab->setPositionX(plusLab->getPositionX() - (isCounted ? 20 : 0));
    bonusLab->setString(isCounted ? Fmt("%d/%d", offer.buyNum, offer.restrictionsNum) : "");
    bonusLab->setTextColor(Color4B::WHITE);
}

// A price in money is text from the offer and needs no gold icon. Otherwise the button shows the
// icon and the number, or, once the offer is exchanged, a caption alone.
void ShoppingMallCell::showPrice(const Offer& offer) {
    const bool isMoney = offer.typeBtn == Offer::kMoneyPrice;
    priceIcon->setVisible(!isMoney && !offer.isExchanged());
    if (isMoney)
        priceLab->setString(offer.getPriceStr());
    else
        priceLab->setString(offer.isExchanged() ? LL("jiaokkhuan") : std::to_string(offer.price));
}

// In the card tab, a bIsCard other than 1 takes the buy button away and puts the card's end date
// in its place. If cardTimes has no entry for the offer, neither is shown.
void ShoppingMallCell::showCardEnd(const Offer& offer) {
    const bool isRunning = offer.shopType == kCardTab && offer.bIsCard != 1;
    const auto& ends = history->playerInfo->cardTimes;
    const auto end = ends.find(offer.payName);
    menuItem->setVisible(!isRunning);
    timeLab->setVisible(isRunning && end != ends.end());
    if (!timeLab->isVisible()) return;
    // The stored time is divided by 1000 first: 1700000000000 is passed on as 1700000000.
    const std::string date = dateText(end->second / 1000, "%Y/%m/%d", true);
    timeLab->setString(Fmt("%s %s", date, LL("daoqi")));
}

// The button stays visible on a sold-out package, so the tap is refused here. Offers of other tabs
// and unlimited packages go straight on to the list.
void ShoppingMallCell::clickBuyMenu() {
    const Offer& offer = *listView->getElemByIndex(getIndex());
    const bool isLimited = offer.shopType == kPackageTab && offer.buyType != Offer::kUnlimited;
    if (isLimited && (!kLimitKeys.contains(offer.buyType) || offer.isSoldOut())) return;
    listView->clickBuyMenuByIndex(getIndex());
}

void ShoppingMallCell::callbackGuide() {
    GuidePopLayer* guide = GuidePopLayer::create(kOfferGuide);
    guide->setTitle(titleLab->getString(), kTitleYellow);
    // The text is chosen by the tile's place, not by the offer: the first card, at index 0, takes
    // "shopguide0". Reordering the cards therefore calls for reordering these texts.
    guide->setInfo(LL(Fmt("shopguide%d", getIndex()).c_str()), 16);
    openScreen(guide);
}

} // namespace

bool ShoppingMallTableView::init(MallGoods* goods, EventDelegate* mall) {
    if (!YxLayer::init()) return false;
    goodsByIndex = goods;
    opener = mall;
    addList(this, {.view = {758, 376}, .cell = kCell, .columns = 3}, {18, 12});
    return true;
}

ListCell* ShoppingMallTableView::makeCell() { return createRef<ShoppingMallCell>(this); }

// Compares the pointers, not the contents: the same map with changed offers is redrawn where the
// player had scrolled to, while another tab's map starts at the top.
void ShoppingMallTableView::updateTbvShow(MallGoods* goods) {
    if (std::exchange(goodsByIndex, goods) == goods)
        reloadKeepingPlace();
    else
        reloadFromStart();
}

// Gives null without goods or for a position that is not a key. As itemCount() is the size of the
// map, its keys must follow the list's indices without gaps.
ShoppingMallData* ShoppingMallTableView::getElemByIndex(int position) const {
    return goodsByIndex && goodsByIndex->contains(position) ? &goodsByIndex->at(position) : nullptr;
}

void ShoppingMallTableView::clickBuyMenuByIndex(int position) {
    const Offer* offer = getElemByIndex(position);
    if (!offer) return;
    // Noted before the check, because connectingCallBack() brings only an answer and openDetails()
    // has to find the offer by this index.
    curIndex = position;
    if (mayOpenOffer(offer->type == Offer::kForMoney, this)) openDetails();
}

// Takes up the tap that mayOpenOffer() held back. An answer other than 1 drops it.
void ShoppingMallTableView::connectingCallBack(int answer) {
    if (answer == 1) openDetails();
}

// The mall is passed as the listener, not this list, so the player's choice goes directly to the
// mall's updateRTDate().
void ShoppingMallTableView::openDetails() {
    openScreen(CommodityDetailsLayer::create(getCurElemByIndex(), opener.get()));
}
