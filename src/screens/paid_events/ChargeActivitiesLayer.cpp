/*
 * Builds the dialog of top-up rewards: three tabs over three pages, all fed from one server reply.
 * The layer switches the pages and, when a payment has been booked, fetches the reply again and
 * hands it to the pages. A page keeps its own copy of the reply and builds its widgets anew from
 * it after new data, a claim or a purchase. What has been paid is read from that copy, while the
 * claims of the two later pages stand in the player's record. A claim goes to the server first,
 * and its reply marks the record.
 */
#include "screens/paid_events/ChargeActivitiesLayer.h"

#include "data/FunctionConst.h"
#include "model/PassInfoTool.h"
#include "net/GetNetDateTool.h"
#include "platform/PaymentTool.h"
#include "screens/campaign/WarSelectLayer.h"
#include "screens/shops/MallOffers.h"
#include "screens/shops/ShoppingMallData.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/LayoutParts.h"

namespace {

constexpr int kActivity = 1; // by which the server and the player's record know these rewards
// Keys into the reply's goods. Whatever comes from 3 on is a stage, so the server has to number
// the rows from 1 without a gap.
constexpr int kPackRow = 1, kSixtyEightRow = 2, kFirstStageRow = 3;
// These two only cap and caption the shown sum. Whether it is enough is decided by the price in
// the reply's row.
constexpr int kLeastTopUps = 68, kMostTopUps = 128; // in yuan, as the tabs name them
constexpr Color4B kChosenTab{255, 255, 255, 255}, kOtherTab{142, 141, 149, 255};
constexpr Vec2 kIconPlace{33, 33}, kCaptionPlace{5, 5}, kNamePlace{42, 15};
constexpr Size kTopUpsArea{200, 18};

std::string nameOf(int goodsId) {
    const GoodsItem* item = vxData->m_mGoodsItem[goodsId];
    return item ? item->name : "";
}

void showIcon(Node* cell, const Json::Value& goods) {
    const int goodsId = jsonInt(goods, "goodID");
    uiAdd(cellPart<Node>(cell, "btn_node"),
          HumbleGoodsSprite::create(goodsId, jsonInt(goods, "count"), 1, false, false), kIconPlace);
    cellPart<Text>(cell, "itemName")->setString(nameOf(goodsId));
}

// In place of a button that has nothing to do any more.
void stampOver(Node* button, const char* picture, float scale = 1) {
    // The button stays in the tree, hidden, and the picture goes into the same parent, so the
    // button's position fits it unchanged.
    button->setVisible(false);
    addPicture(button->getParent(), picture, button->getPosition())->setScale(scale);
}

} // namespace

bool ChargeActivitiesLayer::init(Json::Value result) {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create(kDialogVeil));
    initCsbNodeAndAction("RechargeLayer.csb");
    if (!csbRoot) return false;
    cellPart<Widget>(this, "btn_close")->addClickEventListener([this](Ref*) { removeFromParent(); });
    // The order of the names ties things together: the first is tab 0, which has the text key
    // "charge1" and a page of kind 1.
    for (const char* name : {"btn_first", "btn_second", "btn_third"}) {
        const int tab = static_cast<int>(tabs.size());
        auto* button = cellPart<Button>(this, name);
        cellPart<Text>(button, "Text")->setString(LL(Fmt("charge%d", tab + 1).c_str()));
        button->addClickEventListener([this, tab](Ref*) { switchActivities(tab); });
        tabs.push_back(button);
        pages.push_back(uiAdd(this, ChargeActivityNode::create(tab + 1, result), uiScreenCentre()));
    }
    // Has to follow the loop, as it indexes both vectors up to the number of tabs. Without it the
    // three pages would lie visible on top of each other.
    switchActivities(0);
    NotificationCenter::getInstance()->addObserver(
        this, [this](Ref*) { askAnew(); }, kPaymentBooked);
    return true;
}

// The observer's handler holds a bare pointer to this layer, so it has to be taken out before the
// layer is gone.
ChargeActivitiesLayer::~ChargeActivitiesLayer() { NotificationCenter::getInstance()->removeAllObservers(this); }

void ChargeActivitiesLayer::askAnew() {
    ITools::getInstance()->call("getFirstRecode", NetForm::ofPlayer(), this, [this](const Json::Value& result) {
        // The hidden pages get the reply too, so a later change of tab needs no request.
        for (ChargeActivityNode* page : pages) page->take(result);
    });
}

void ChargeActivitiesLayer::switchActivities(int chosen) {
    for (int tab = 0; tab < static_cast<int>(tabs.size()); ++tab) {
        // The chosen tab wears the button's dull picture. It can still be tapped, which merely
        // sets the same state again.
        tabs[tab]->setBright(tab != chosen);
        cellPart<Text>(tabs[tab], "Text")->setTextColor(tab == chosen ? kChosenTab : kOtherTab);
        pages[tab]->setVisible(tab == chosen);
    }
}

// --- a page -----------------------------------------------------------------------

bool ChargeActivityNode::init(int pageKind, Json::Value rewards) {
    if (!YxNode::init()) return false;
    // The kind has to be set before take(), which builds the page by it. With the initial 0 the
    // page would stay empty.
    kind = pageKind;
    take(std::move(rewards));
    return true;
}

void ChargeActivityNode::take(Json::Value rewards) {
    data = std::move(rewards);
    updateShow();
}

void ChargeActivityNode::updateShow() {
    // The old layout goes first, because load() puts in a fresh one; otherwise each claim or
    // payment would stack another page on top. Pointers to widgets of the page do not outlive this
    // call.
    removeAllChildren();
    if (kind == kFirstPack) initFirst();
    if (kind == kSixtyEight) initSixtyEight();
    if (kind == kOneHundred) initOneHundred();
}

bool ChargeActivityNode::load(const char* layout) {
    initCsbNodeAndAction(layout);
    return csbRoot != nullptr;
}

const Json::Value& ChargeActivityNode::row(int gid) const {
    // The goods are keyed by the id as text, so row(3) looks up "3". The result is a reference
    // into data and must not be kept beyond the next take().
    return jsonMember(jsonMember(jsonMember(data, "activities"), "goods"), std::to_string(gid).c_str());
}

// showTopUps() shows the total in yuan, so the prices of the rows asked about here have to be in
// yuan as well, unlike that of the pack, which initFirst() divides by 100. With a total of 70 and
// a price of 68 the row counts as paid for.
bool ChargeActivityNode::isPaidFor(int gid) const { return jsonInt(data, "allMoney") >= jsonInt(row(gid), "price"); }

bool ChargeActivityNode::isReceived(int gid) const {
    return history->playerInfo->activityCounters[kActivity][gid] == 1;
}

// The city's button goes with the last one.
void ChargeActivityNode::markReceived(int gid) {
    // The record is marked before the event and the rebuild, since updateShow() reads it through
    // isReceived() to choose between button and stamp.
    history->playerInfo->activityCounters[kActivity][gid] = 1;
    history->playerInfo->firstRechargeTiers[kActivity][gid] = 1;
    Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("GameMainPage_updatePosition");
    updateShow();
}

void ChargeActivityNode::showTopUps(int most) {
    auto* text = cellPart<Text>(this, "current_charge");
    // The sum is capped at the goal: 200 yuan paid show as 68/68 on the second page and as 128/128
    // on the third.
    text->setString(
        Fmt("%s%d/%d %s", LL("dangqianchongzhi"), std::min(jsonInt(data, "allMoney"), most), most, LL("yuan")));
    // The text needs a fixed area, for in a box that shrinks to its content the alignment to the
    // right would have no effect.
    text->ignoreContentAdaptWithSize(false);
    text->setTextAreaSize(kTopUpsArea);
    text->setTextHorizontalAlignment(TextHAlignment::RIGHT);
    text->setVisible(!funConst->GoogleChannel);
}

void ChargeActivityNode::showGoods(const Json::Value& goods) {
    const ModelRows rows(cellPart<ListView>(this, "itemList"), cellPart<Widget>(this, "cell"));
    rows.fill(goods.size(), [&goods](Node* cell, int index) {
        showIcon(cell, goods[index]);
        // Done here and not in showIcon(), because the stage rows share that function and keep the
        // name where the layout has it.
        auto* name = cellPart<Text>(cell, "itemName");
        name->setAnchorPoint(kAtCentre);
        name->setPosition(kNamePlace);
    });
}

void ChargeActivityNode::initFirst() {
    if (!load("ChargeFirstNode.csb")) return;
    const Json::Value& pack = row(kPackRow);
    showGoods(jsonMember(pack, "goods"));
    auto* button = cellPart<Widget>(this, "btn_receive");
    // The pack's state comes from the reply's status and not from the player's record. Returning
    // here leaves the hidden button without a purchase handler.
    if (jsonInt(pack, "status") == 1) return stampOver(button, "img_ui/recharge/text_9.png");
    // A copy for the handler, as pack refers into data, which take() replaces.
    const std::string product = jsonText(pack, "key");
    const int price = jsonInt(pack, "price");
    // The price is in hundredths. On the Google channel 499 becomes 4.99; elsewhere the division
    // is one of whole numbers, so 600 becomes 6 and a remainder is dropped.
    addLabel(cellPart<Node>(button, "node"),
             funConst->GoogleChannel ? Fmt(LL("dollargiftbuy"), price / 100.0) : Fmt(LL("rmbgiftbuy"), price / 100),
             {.size = 20}, kCaptionPlace);
    addBtnEvent(button, [this, product] { PaymentTool::getInstance()->startPay(product, "", this, 0); });
}

void ChargeActivityNode::initSixtyEight() {
    if (!load("ChargeSixtyEightNode.csb")) return;
    showGoods(jsonMember(row(kSixtyEightRow), "goods"));
    showTopUps(kLeastTopUps);
    auto* button = cellPart<Widget>(this, "btn_receive");
    // The order of the tests matters: a claimed reward is still paid for, so the claim has to be
    // looked at first. What remains after both is paid for and unclaimed.
    if (isReceived(kSixtyEightRow)) return stampOver(button, "img_ui/recharge/text_9.png");
    if (!isPaidFor(kSixtyEightRow)) return addTopUpButton();
    addPicture(cellPart<Node>(button, "node"), "img_ui/recharge/text_6.png", kCaptionPlace);
    button->addClickEventListener([this](Ref*) { SendNetRequest(kSixtyEightRow); });
}

void ChargeActivityNode::addTopUpButton() {
    auto* button = cellPart<Widget>(this, "btn_receive");
    addPicture(cellPart<Node>(button, "node"), "img_ui/recharge/text_1.png", kCaptionPlace);
    button->addClickEventListener(
        [this](Ref*) { GetNetDateTool::getInstance()->sendShoppingMallRequest(kTopUpTab, this); });
}

// Only the first of these rows tells how much is asked for all of them.
void ChargeActivityNode::initOneHundred() {
    if (!load("ChargeOneHundredNode.csb")) return;
    const ModelRows rows(cellPart<ListView>(this, "itemList"), cellPart<Widget>(this, "cell"));
    showTopUps(kMostTopUps);
    // The sum is asked of the first stage row on behalf of them all, and the page's one big button
    // serves only for topping up. The claims are made in the rows.
    if (isPaidFor(kFirstStageRow))
        stampOver(cellPart<Widget>(this, "btn_receive"), "img_ui/recharge/text_19.png");
    else
        addTopUpButton();
    const size_t all = jsonMember(jsonMember(data, "activities"), "goods").size();
    // Five goods give 5 + 1 - 3 = 3 rows, with the ids 3, 4 and 5. The size is unsigned, so a
    // count below 3 is caught first; a single one would otherwise wrap round to a huge number.
    rows.fill(all < kFirstStageRow ? 0 : all + 1 - kFirstStageRow,
              [this](Node* cell, int index) { showStage(cell, kFirstStageRow + index); });
}

void ChargeActivityNode::showStage(Node* cell, int gid) {
    const int warId = jsonInt(row(gid), "warID");
    const NetWarInfo* war = vxData->m_mNetWarInfo[warId];
    // A stage row has room for one icon, so just the first of its goods is shown.
    showIcon(cell, jsonMember(row(gid), "goods")[0]);
    auto* title = cellPart<Text>(cell, "title");
    title->setString(LL("tongguan") + (war ? war->name : std::string()));
    title->setFontSize(12);

    auto* button = cellPart<Button>(cell, "btn_receive");
    if (isReceived(gid)) return stampOver(button, "img_ui/sevenday/sign_1.png", 0.8f);
    // Two conditions meet here: the stage's own war must have been passed, and the common sum must
    // have been paid.
    const bool isDue = PassInfoTool::getInstance()->isFirstPass(warId) && isPaidFor(kFirstStageRow);
    const char* picture = isDue ? "img_ui/button/btn_clickable.png" : "img_ui/button/btn_clickable_2.png";
    button->loadTextures(picture, picture, "");
    button->setScale(0.7f);
    addLabel(cellPart<Node>(button, "node"), LL(isDue ? "lingqu" : "weidacheng"), {.size = 20}, kCaptionPlace);
    // The button can be tapped in both states: one claims, the other leads to the choice of wars.
    // The state is the one from when the row was built, and the next updateShow() settles it
    // afresh.
    button->addClickEventListener([this, isDue, gid](Ref*) {
        if (isDue) return SendNetRequest(gid);
        openScreen(WarSelectLayer::create(-1));
    });
}

void ChargeActivityNode::SendNetRequest(int gid) {
    // Runs on the server's reply. The goods are booked first, then markReceived() rebuilds the
    // page, and the tapped button goes with the old layout.
    const auto claimed = [this, gid](const Json::Value& result) {
        history->onHttpGoodsAdd(result, true, false, false);
        markReceived(gid);
    };
    ITools::getInstance()->call("activitiesItem", NetForm::ofPlayer().add("aid", kActivity).add("gid", gid), this,
                                claimed, {.tag = "RECEIVE_ACTIVE_GOODS"});
}

void ChargeActivityNode::RunFunction(int payOutcome) {
    if (!announcePayment(payOutcome)) return;
    // initFirst() goes by this status, so it has to be changed before markReceived() rebuilds the
    // page. With the old value the buy button would come back after the purchase.
    data["activities"]["goods"][std::to_string(kPackRow)]["status"] = 1;
    markReceived(kPackRow);
}
