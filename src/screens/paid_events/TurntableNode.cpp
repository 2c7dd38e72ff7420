/*
 * Runs the jackpot page: it shows the pool, sends draws to the server and writes the answer back
 * into the pool. refresh() must come first, because it stores the hub's entry that the display
 * methods read through activity. After that, each answer goes through onDrawn(), which updates the
 * entry in place and redraws the page with refreshElemShow(). getBtnStatus() decides from the pool
 * alone which buttons can be used and whether the hub is told that something can be claimed.
 */
#include "screens/paid_events/TurntableNode.h"

#include "screens/paid_events/TurntableTableView.h"
#include "ui/dialogs/HelpLayer.h"
#include "ui/goods/GoodsElemSprite.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/Kit.h"
#include "ui/kit/LayoutParts.h"

namespace {

const SignsInPanel<TurntableNode> kPanel("TurntableNode", {{kActivityHub, ActivityType::jackpot, kNoRequest}});

constexpr int kPointStone = 5189, kLimitedStone = 5199;
// Sent to the server as pushTimes. 99 asks for the rest of the pool, whatever its real size.
constexpr int kOneDraw = 1, kFiveDraws = 5, kAllThatIsLeft = 99;
constexpr Vec2 kIconPlace{20, 20};
constexpr float kIconScale = 0.8f;

// isBig is left as it is, so it belongs to the place in the pool and not to the prize written
// there.
void takePrize(ActiveTurntableData& prize, const Json::Value& told) {
    prize.id = jsonInt(told, "id");
    prize.goodID = jsonInt(told, "goodID");
    prize.count = jsonCount(told, "count");
    prize.isReceive = jsonBool(told, "isReceive");
}

} // namespace

bool TurntableNode::init() {
    if (!YxNode::init()) return false;
    initCsbNodeAndAction("TurntableNode.csb");
    Node* list = nullptr;
    if (!initBigPrizes() || !initTexts() || !initButtons() || !assignUINode(list, "ListView")) return false;
    poolTable = TurntableTableView::create();
    // The layout's ListView only gives the table its place and its parent.
    poolTable->setPosition(list->getPosition());
    list->getParent()->addChild(poolTable);
    return true;
}

bool TurntableNode::initBigPrizes() {
    Node* slots = nullptr;
    if (!assignUINode(slots, "Layout_big")) return false;
    // The number of children sets the number of slots, so they must be named IconNode_0 upwards
    // without a gap.
    for (int slot = 0; slot < static_cast<int>(slots->getChildren().size()); ++slot) {
        Node* cell = cellPart(slots, Fmt("IconNode_%d", slot).c_str());
        auto* icon = uiAdd(cellPart(cell, "Node"), GoodsElemSprite::create(0, 1, kIconScale, false), kIconPlace);
        bigSlots.push_back({icon, cellPart(cell, "img_mask")});
    }
    return true;
}

bool TurntableNode::initTexts() {
    Text* timeText = nullptr;
    if (!assignUINode(poolNumText, "Text_jiangchiNum") || !assignUINode(roundText, "Text_chongzhiNum") ||
        !assignUINode(timeText, "Text_time") || !assignUINode(limitedText, "text_limited") ||
        !assignUINode(stoneText, "text_stone") || !assignUINode(limitedImage, "img_limited") ||
        !assignUINode(stoneImage, "img_stone"))
        return false;
    countdown = Countdown::on(timeText, evenDaysText);
    return true;
}

bool TurntableNode::initButtons() {
    Widget *exchangeButton = nullptr, *oddsButton = nullptr;
    if (!assignUINode(exchangeButton, "Image_duihuan") || !assignUINode(oddsButton, "Image_gailv") ||
        !assignUINode(receiveAllButton, "Image_ReceiveAll") || !assignUINode(drawOneButton, "Image_draw1") ||
        !assignUINode(drawFiveButton, "Image_draw5"))
        return false;
    addBtnEvent(exchangeButton, [this] { onClickDuihuanBtn(); });
    addBtnEvent(oddsButton, [] { openScreen(HelpLayer::createImg("activity_turn_help", "")); });
    addBtnEvent(receiveAllButton, [this] { sendDrawNetRequest(kAllThatIsLeft); });
    addBtnEvent(drawOneButton, [this] { sendDrawNetRequest(kOneDraw); });
    addBtnEvent(drawFiveButton, [this] { sendDrawNetRequest(kFiveDraws); });
    return true;
}

void TurntableNode::refresh(ActiveElemData& entry, const HubState&) {
    activity = &entry;
    countdown->runUntil(entry.endTime);
    refreshElemShow();
}

void TurntableNode::refreshElemShow() {
    refreshBigPrizesShow();
    loadStrShow();
    refreshBtn();
    poolTable->show(activity->prizes);
}

// The pool begins with them.
void TurntableNode::refreshBigPrizesShow() {
    for (size_t slot = 0; slot < bigSlots.size(); ++slot) {
        // The size is tested before the element is read. A slot without a big prize is given a
        // default entry, so it doesn't keep what it showed before.
        const bool isFilled = slot < activity->prizes.size() && activity->prizes[slot].isBig;
        const ActiveTurntableData prize = isFilled ? activity->prizes[slot] : ActiveTurntableData();
        bigSlots[slot].icon->updateSprite(prize.goodID, prize.count, 0);
        bigSlots[slot].mask->setVisible(prize.isReceive);
    }
}

void TurntableNode::loadStrShow() {
    const auto left = std::ranges::count(activity->prizes, false, &ActiveTurntableData::isReceive);
    poolNumText->setString(std::to_string(left));
    roundText->setString(std::to_string(std::max(activity->turnRestRound, 0)));
}

// --- the buttons --------------------------------------------------------------

void TurntableNode::loadBtnNumShow() {
    limitedImage->loadTexture(vxData->getItemImgTexture(kLimitedStone));
    limitedText->setString(std::to_string(history->getConsumeNum(kLimitedStone)));
    stoneImage->loadTexture(vxData->getItemImgTexture(kPointStone));
    stoneText->setString(std::to_string(history->getConsumeNum(kPointStone)));
    showPrice(drawOneButton, kOneDraw);
    showPrice(drawFiveButton, kFiveDraws);
}

// In limited stones when he has enough for all of the draws.
void TurntableNode::showPrice(Widget* button, int draws) {
    // Decided for each button alone. At a cost of 2 limited stones a draw, a player with 9 sees
    // one draw priced in limited stones, but five draws need 10, so that button shows the point
    // stones.
    const bool isLimited = history->getConsumeNum(kLimitedStone) >= activity->costMap[kLimitedStone] * draws;
    const int stone = isLimited ? kLimitedStone : kPointStone;
    auto* text = cellPart<Text>(button, "Text_num");
    text->setString(std::to_string(activity->costMap[stone] * draws));
    addTextShadow(text);
    cellPart<ImageView>(button, "icon")->loadTexture(vxData->getItemImgTexture(stone));
}

// The order of the tests matters. An empty pool has no big prize either, so it must be ruled out
// before takeTheRest. With 4 prizes left, one of them big, the answer is onlyOneDraw; once the big
// one is drawn, the other 3 give takeTheRest.
TurntableNode::Buttons TurntableNode::getBtnStatus(const std::vector<ActiveTurntableData>& pool) {
    const auto left = std::ranges::count(pool, false, &ActiveTurntableData::isReceive);
    const bool hasBig = std::ranges::any_of(pool, [](const auto& prize) { return prize.isBig && !prize.isReceive; });
    if (left == 0) return Buttons::none;
    if (!hasBig) return Buttons::takeTheRest;
    return left < kFiveDraws ? Buttons::onlyOneDraw : Buttons::all;
}

void TurntableNode::refreshBtn() {
    loadBtnNumShow();
    const Buttons state = getBtnStatus(activity->prizes);
    const bool takesRest = state == Buttons::takeTheRest;
    receiveAllButton->setVisible(takesRest);
    // The list type is spelled out because the pointers are of different classes.
    for (Node* node :
         std::initializer_list<Node*>{drawOneButton, drawFiveButton, limitedImage, limitedText, stoneImage, stoneText})
        node->setVisible(!takesRest);
    // An empty pool leaves the draw buttons in view but unusable.
    setUsable(drawOneButton, state != Buttons::none);
    setUsable(drawFiveButton, state == Buttons::all);
}

void TurntableNode::onClickDuihuanBtn() {
    if (!host->showEntry(ActivityType::discountShop)) toast(LL("mbsdwkq"));
}

// --- draws ------------------------------------------------------------------

void TurntableNode::sendDrawNetRequest(int times) {
    ITools::getInstance()->call("preasureRandomGet", NetForm::ofPlayer().add("pushTimes", times), this,
                                [this](const Json::Value& result) { onDrawn(result); });
}

void TurntableNode::onDrawn(const Json::Value& result) {
    // The stones are taken off first, because refreshElemShow() reads their number from history.
    history->onHttpConsumeReduce(result);
    showRewards(result);
    activity->turnRestRound = jsonInt(result, "round");
    // The answer is written over the pool from its start, big prizes first, since
    // refreshBigPrizesShow() looks for them there. Entries beyond the end of the pool are ignored,
    // and places the answer doesn't reach keep their old prize.
    auto prize = activity->prizes.begin();
    for (const char* kind : {"bigPrize", "normalGoods"})
        for (const Json::Value& told : jsonMember(result, kind))
            if (prize != activity->prizes.end()) takePrize(*prize++, told);
    refreshElemShow();
    // Draws that cost stones don't count as claimable.
    host->setClaimable(getBtnStatus(activity->prizes) == Buttons::takeTheRest);
}
