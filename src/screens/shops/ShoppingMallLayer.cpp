/*
 * Runs the mall: sorts the offers into tabs, builds the screen and carries out what the player
 * chooses in an offer's pop-up. The order in init matters, since the tab buttons are made from the
 * loaded offers, and switchShow needs both the buttons and the table. switchShow changes tabs and
 * also redraws the current one after a purchase. Choices arrive in updateRTDate and go on by the
 * offer's type to the payment, a gold request or a chest. Each success sets hasBought, by which
 * clickCloseBack decides whether to update the layer beneath.
 */
#include "screens/shops/ShoppingMallLayer.h"

#include "net/GetNetDateTool.h"
#include "platform/PaymentTool.h"
#include "screens/general_growth/PopShowInfoLayer.h"
#include "screens/paid_events/VipLayer.h"
#include "screens/shops/AllShopLayer.h"
#include "screens/shops/ChestOpening.h"
#include "screens/shops/LotteryWheel.h"
#include "screens/shops/MallFrame.h"
#include "screens/shops/MallOffers.h"
#include "screens/shops/ShoppingMallTableView.h"
#include "ui/dialogs/Question.h"
#include "ui/kit/NewDay.h"
#include "ui/kit/TabBar.h"

namespace {

// Also fixes the order of the tab buttons, as the map is walked by rising tab number. The wheel
// has no offers and so no entry here.
const std::map<int, const char*> kTabMembers = {{kTopUpTab, "gold"},
                                                {kPackageTab, "package"},
                                                {kGoldGoodsTab, "goldGoods"},
                                                {kChestTab, "chest"},
                                                {kCardTab, "card"}};

// Each kind of chest has two open types: for gold, then for tokens.
int openTypeOf(int chestType, bool withTokens) {
    // Kind 1 gives 1 and 2, kind 2 gives 3 and 4; another kind gives 0, which openChest takes as
    // having no token cost.
    if (chestType != 1 && chestType != 2) return 0;
    return 2 * chestType - (withTokens ? 0 : 1);
}

void addVipButton(Node* parent, const char* name, const char* caption, float x, std::function<void()> onTap) {
    const ButtonLook look{.picture = "img_ui/shop/shop_btn1.png",
                          .captionPicture = caption,
                          .captionShift = {0, 1},
                          .anchor = kAtBottomLeft};
    addButton(parent, name, look, {x, 40}, std::move(onTap));
}

std::string digitPicture(int digit) { return Fmt("img_ui/num/vip2_%d.png", digit); }

} // namespace

bool ShoppingMallLayer::init(Json::Value result, int tab) {
    if (!YxLayer::init()) return false;
    initShoppingData(result);
    initShowElem();
    switchShow(tab);
    // curTab is read when the new day comes, so the request names the tab open at that time.
    reopenOnNewDay(this, [this] { GetNetDateTool::getInstance()->sendShoppingMallRequest(curTab, activeLayer); });
    return true;
}

void ShoppingMallLayer::initShoppingData(const Json::Value& result) {
    for (const auto& [tab, member] : kTabMembers) {
        int position = 0;
        for (const Json::Value& offer : offersInOrder(jsonMember(jsonMember(result, "shopTwo"), member))) {
            // The server's ids serve for the order alone: ids 3, 7 and 12 become positions 0, 1
            // and 2. Map entries keep their address, which lets paidOffer and the gold request
            // point at them.
            goodsMap[tab][position].loadJson(offer, position, tab);
            ++position;
        }
        // A tab without offers gets no button.
        if (position > 0) buttonTabs.push_back(tab);
    }
}

// --- the screen ---------------------------------------------------------------

void ShoppingMallLayer::initShowElem() {
    bgSp = addMallFrame(this, "img_ui/shop/new/text_1.png", [this] { clickCloseBack(); });
    addTabs();
    addVipArea();
    addPicture(bgSp, "img_ui/shop/new/shadow.png", {3, bgSp->getContentSize().height}, kAtTopLeft);
    shoppingTbv = ShoppingMallTableView::create(nullptr, this);
    bgSp->addChild(shoppingTbv);
}

void ShoppingMallLayer::addTabs() {
    // A button's number is its place in buttonTabs, not a tab number: if there are no packages,
    // button 1 is the tab of gold goods, number 3. A tap on the current tab does nothing.
    tabBar = addMallTabs(bgSp, [this](int button) {
        if (buttonTabs[button] != curTab) switchShow(buttonTabs[button]);
    });
    for (const int tab : buttonTabs)
        tabBar->addPictureTab(Fmt("switchMenu%d", tab), Fmt("img_ui/shop/shop_text%d_1.png", tab),
                              Fmt("img_ui/shop/shop_text%d_2.png", tab));
}

void ShoppingMallLayer::addVipArea() {
    constexpr float kDigitScale = 0.6f;
    vipArea = uiAdd(bgSp, Node::create(), {0, bgSp->getContentSize().height - 100});
    Sprite* trough = addPicture(vipArea, "img_ui/shop/bar_bg1.png", {18, 54}, kAtLeft);
    vipExpBarSp = addPicture(trough, "img_ui/shop/bar_1.png", {2, 8}, kAtLeft);
    vipExpTextLab =
        addLabel(trough, "", {.size = 12, .color = kOfferWhite, .outline = Color4B::BLACK}, middleOf(trough));
    const Sprite* title = addPicture(vipArea, "img_ui/shop/new/text_4.png", {41, 68}, kAtBottomLeft);
    // Both digits begin as 0 to have a size for the layout; showVipLevel sets the real ones.
    vipTextNumSp = addPicture(vipArea, digitPicture(0), {51 + title->getContentSize().width, 68}, kAtBottomLeft);
    vipTextNumSp->setScale(kDigitScale);
    // The bounding box includes the scale, so the first digit has to be scaled before the second
    // is placed at its right edge.
    vipTextNumSp2 = addPicture(vipArea, digitPicture(0), {vipTextNumSp->getBoundingBox().getMaxX(), 68}, kAtBottomLeft);
    vipTextNumSp2->setScale(kDigitScale);
    addVipButton(vipArea, "vipMenu1", "img_ui/shop/new/text_2.png", 158, [] { openScreen(VipLayer::create()); });
    addChestInfo();
    // Fills the bar, its text and the digits, so it has to follow their creation.
    showVipLevel();
}

void ShoppingMallLayer::addChestInfo() {
    // One node holds the whole chest part, so that it can be shown and hidden at once.
    chestInfo = uiAdd(vipArea, Node::create(), {});
    addVipButton(chestInfo, "vipMenu2", "img_ui/shop/new/text_3.png", 280,
                 [] { openScreen(PopShowInfoLayer::create("img_ui/shop/chest_info.png")); });
    Sprite* ground = addPicture(chestInfo, "img_ui/shop/shop_bg4.png", {773, 70}, kAtRight);
    const TextLook count{.size = 14, .color = kOfferWhite, .outline = Color4B(17, 17, 17, 100), .anchor = kAtRight};
    exchangeNumLab = addLabel(ground, "", count, {ground->getContentSize().width - 8, middleOf(ground).y});
}

void ShoppingMallLayer::showVipLevel() {
    const int level = history->playerInfo->getVIP(), exp = history->playerInfo->getVIPExp();
    const VipData *reached = vxData->m_mVipData[level], *next = vxData->m_mVipData[level + 1];
    // The difference between two levels' totals: with 100 for this level and 300 for the next, 50
    // points show as 50/200 and fill a quarter of the bar. If a record is missing or the
    // difference is not positive, the bar is full and reads MAX.
    const int needed = reached && next ? next->exp - reached->exp : 0;
    vipExpTextLab->setString(needed > 0 ? Fmt("%d/%d", exp, needed) : "MAX");
    vipExpBarSp->setScaleX(needed > 0 ? static_cast<float>(exp) / static_cast<float>(needed) : 1);
    // Level 12 gives the digits 1 and 2; level 7 puts its 7 in the first picture and hides the
    // second.
    uiSetPicture(vipTextNumSp, digitPicture(level < 10 ? level : level / 10));
    uiSetPicture(vipTextNumSp2, digitPicture(level % 10));
    vipTextNumSp2->setVisible(level >= 10);
}

void ShoppingMallLayer::updataVipInfoShow() {
    chestInfo->setVisible(curTab == kChestTab);
    exchangeNumLab->setString(std::to_string(history->getConsumeNum(kExchangeToken)));
}

void ShoppingMallLayer::switchShow(int tab) {
    const auto button = std::ranges::find(buttonTabs, tab);
    // A tab without a button falls back to the first one that has one, so the call repeats at most
    // once. The wheel is let through because it never has a button, and with no buttons at all the
    // tab is taken as it is.
    if (button == buttonTabs.end() && tab != kWheelTab && !buttonTabs.empty()) return switchShow(buttonTabs.front());
    // Set before the tab bar is told, so that its handler, if choose calls it, finds the tab
    // current and does not switch again.
    curTab = tab;
    if (button != buttonTabs.end()) tabBar->choose(static_cast<int>(button - buttonTabs.begin()));
    // For the wheel, or a tab without offers, this makes an empty list, which clears the table.
    // The table is given an address inside goodsMap.
    shoppingTbv->updateTbvShow(&goodsMap[tab]);
    updataVipInfoShow();
    vipArea->setVisible(tab != kWheelTab);
    if (tab == kWheelTab)
        showWheel();
    else if (wheel)
        wheel->setVisible(false);
}

void ShoppingMallLayer::showWheel() {
    // Made on the first visit and only hidden afterwards, so its prizes need not be asked for
    // again.
    if (!wheel) {
        // The number of missing points is ignored; a yes leads to the packages, or to the first
        // tab if there are none.
        const auto offerPackages = [this](int) {
            askQuestion(this, LL("jifenbuzugoumai"), [this] { switchShow(kPackageTab); });
        };
        wheel = LotteryWheel::create(bgSp->getContentSize(), {.chestLine = "img_ui/shop/cont_11.png",
                                                              .chestLineX = 417,
                                                              .chestStep = 105,
                                                              .lacksPoints = offerPackages,
                                                              .openCrystalShop = [this] { openCrystalShop(); }});
        bgSp->addChild(wheel);
    }
    wheel->show();
}

void ShoppingMallLayer::openCrystalShop() {
    ITools::getInstance()->call("getCrystalShop", NetForm::ofPlayer(), this, [](const Json::Value& result) {
        openScreen(AllShopLayer::create(result, kCrystalShop));
    });
}

void ShoppingMallLayer::clickCloseBack() {
    // Keeps the layer alive until the method ends, as removal can drop the last other reference.
    const RefPtr<Node> keep(this);
    if (activeLayer && hasBought) activeLayer->updateShow(1);
    removeFromParent();
}

// --- buying -------------------------------------------------------------------

void ShoppingMallLayer::updateRTDate(int position, int choice) {
    // The id a pop-up reports is the position that loadJson stored, so it finds the offer in the
    // tab shown.
    ShoppingMallData* goods = shoppingTbv->getElemByIndex(position);
    if (!goods) return;
    switch (goods->type) {
    case ShoppingMallData::kForMoney:
        if (choice != kBuyOffer) return;
        // Remembered before the payment starts, because RunFunction is told the outcome but not
        // the offer.
        paidOffer = goods;
        return PaymentTool::getInstance()->startPay(goods->payName, goods->title, this, 0);
    case ShoppingMallData::kForGold: return buyGoldGoods(*goods);
    case ShoppingMallData::kChest: return openChest(*goods, choice == kExchangeOffer);
    }
}

void ShoppingMallLayer::buyGoldGoods(ShoppingMallData& goods) {
    // Holds a reference into goodsMap, so entries must not be erased while the request runs.
    const auto bought = [this, &goods](const Json::Value& result) {
        showRewards(result);
        hasBought = true;
        // The mall is not loaded again after a purchase; the count is raised here and the tab
        // redrawn from it.
        ++goods.buyNum;
        switchShow(curTab);
    };
    ITools::getInstance()->call("buyShopTwoGoldGoods", NetForm::ofPlayer().add("name", goods.payName), this, bought,
                                {.tag = "SHOPPING_MALL_GOLD_GOODS"});
}

void ShoppingMallLayer::openChest(const ShoppingMallData& chest, bool withTokens) {
    const int openType = openTypeOf(chest.chestType, withTokens);
    // A chest of kind 2 priced at 10 tokens is sent as type 4 with a cost of 10; for gold it is
    // type 3 and the token cost is 0.
    const int tokenCost = withTokens && openType > 0 ? chest.num : 0;
    openTreasureChest(this, NetForm::ofPlayer().add("type", openType), {{kExchangeToken, tokenCost}}, [this] {
        hasBought = true;
        // The offers do not change with a chest, so refreshing the token count is enough.
        updataVipInfoShow();
    });
}

void ShoppingMallLayer::RunFunction(int outcome) {
    if (!announcePayment(outcome)) return;
    hasBought = true;
    // Marks the card as running at once, without a new answer from the server.
    if (paidOffer && paidOffer->shopType == kCardTab) paidOffer->bIsCard = 0;
    if (paidOffer) ++paidOffer->buyNum;
    switchShow(curTab);
    // A payment can move the VIP level, and switchShow does not redraw that part.
    showVipLevel();
}
