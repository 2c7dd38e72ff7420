/*
 * Exchanges a fully grown treasure for its successor at the price of two kinds of goods. choose
 * admits only a treasure that is full and has a price, and refreshShow derives the successor
 * before prices and attributes are drawn. The button leads to a question, the player's consent to
 * sendRequest, and the reply to the booking of goods and treasures, after which the pane starts
 * empty.
 */
#include "screens/treasure_making/TreasureEquUpStarNode.h"

#include "screens/treasure_making/ExpItemTableView.h"
#include "screens/treasure_making/Workshop.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/goods/TreasureBoxSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kResultSlot = 2;
constexpr float kIconScale = 0.8f;
constexpr int kQuestionFontSize = 18;

// Null without a treasure, and for one that the table has no price for.
const EquUpStarConsumeData* costOf(const HistoryGoods* treasure) {
    if (!treasure) return nullptr;
    const GoodsItem& item = *treasure->getGoodAttr();
    // Goods marked dianfeng share the row kPeakCostStar whatever their star; the others are priced
    // by star and type.
    return vxData->m_mEquUpStarConsume[item.dianfeng ? kPeakCostStar : item.star][item.type];
}

enum class Count { onIcon, belowIcon };

// Answers whether the player has enough.
bool showPrice(Node* holder, int goodsId, int amount, Count place) {
    // The holder is filled anew at each refresh, so the old icon and count have to go first.
    holder->removeAllChildren();
    HumbleGoodsSprite* icon = addCentred(holder, HumbleGoodsSprite::create(goodsId, 1, kIconScale, false, false));
    // Goods number 0 stands for no price yet: the icon is still drawn but does not react to a tap.
    icon->touchEnabled = goodsId > 0;
    // Green figures would be lost on the item's picture.
    if (place == Count::onIcon)
        uiAdd(icon, uiPicture("img_ui/treasure/level/count_ground.png"), {middleOf(icon).x, 3}, kAtBottom);
    Label* count =
        place == Count::onIcon
            ? addLabel(icon, "", {.size = 12, .outline = Color4B::BLACK, .anchor = kAtBottom}, {middleOf(icon).x, 2})
            : addLabel(holder, "", {.size = 12, .anchor = kAtTop}, {middleOf(holder).x, -2});
    return showCost(count, goodsId, amount, place == Count::onIcon ? kNeverFolded : kUsuallyFolded);
}

void showAttributes(Node* column, const GoodsItem* item) {
    // The order of the values is that of the rows att_icon_0 to att_icon_4.
    std::vector<int> values;
    if (item)
        values = {item->GetBaseAtk(), item->GetBaseInts(), item->GetBaseDef(), item->GetBaseBurst(),
                  item->GetBaseFortune()};
    // Runs until the layout has no row of that number. A sixth row would show 0, as only five
    // values exist; without an item each row is blanked.
    for (int i = 0; Node* row = findChildNode(Fmt("att_icon_%d", i), column); ++i)
        static_cast<Text*>(findChildNode("att_text_value", row))
            ->setString(item ? std::to_string(i < std::ssize(values) ? values[i] : 0) : "");
}

} // namespace

void TreasureEquUpStarNode::initElemShow() {
    initCsbNodeAndAction("EquUpStarNode.csb");
    csbRoot->setAnchorPoint(kAtBottomLeft);
    Node* source = findChildNode("p_spr", csbRoot);
    sourceBox = addTreasureSlot(source, middleOf(source));
    sourceBox->setScale(0.8f);
    targetBox = addCentred(findChildNode("p_tar_spr", csbRoot), TreasureBoxSprite::create(kResultSlot, 1, 0));
    targetBox->setName("targetBox");
    targetBox->setCallback([](Ref*) {});

    if (Widget* help = nullptr; assignUINode(help, "btn_help"))
        addBtnEvent(help, [this] { openFunctionHelp(function); });
    assignUINode(upStarButton, "img_btn");
    addBtnEvent(upStarButton, [this] { askToStarUp(); });
}

void TreasureEquUpStarNode::resetShow() {
    star = 1;
    WorkshopPane::resetShow();
}

void TreasureEquUpStarNode::choose(const std::vector<std::string>& netIds) {
    // An id that is no longer owned gives null, which costOf also answers with null, so the pane
    // is emptied.
    const HistoryGoods* treasure = netIds.empty() ? nullptr : findOwnedTreasure(netIds.front()).goods;
    // Returning here keeps the previous choice, whereas the line below replaces it with an empty
    // one.
    if (treasure && !treasureExpOf(*treasure).isFull()) return;
    WorkshopPane::choose(costOf(treasure) ? netIds : std::vector<std::string>());
}

void TreasureEquUpStarNode::refreshShow() {
    HistoryGoods* treasure = chosenTreasure();
    // Assigned in place, because targetBox keeps pointing at this member. A treasure whose
    // nextgood3 names no goods leaves the target box empty.
    successor = treasure ? HistoryGoods(treasure->getGoodAttr()->nextgood3) : HistoryGoods();
    // The preview takes over the strengthening level of the old treasure.
    if (treasure) successor.setStrengLv(treasure->getStrengLv());
    showInSlot(sourceBox, treasure);
    showInSlot(targetBox, successor.isGoods() ? &successor : nullptr);
    reloadXh();
    reloadEuqAttr();
}

void TreasureEquUpStarNode::reloadXh() {
    const EquUpStarConsumeData* listed = costOf(chosenTreasure());
    // Without a listed price the second holder still shows silver, with an amount of 0.
    const EquUpStarConsumeData cost = listed ? *listed : EquUpStarConsumeData{.consumeId2 = kSilver};
    // Both answers are stored before they are combined: with the calls inside the && below, a
    // shortage of the first goods would leave the second price undrawn.
    const bool hasFirst =
        showPrice(findChildNode("p_item_1", csbRoot), cost.consumeId1, cost.consumeNum1, Count::onIcon);
    const bool hasSecond =
        showPrice(findChildNode("p_item_2", csbRoot), cost.consumeId2, cost.consumeNum2, Count::belowIcon);
    setBtnTouchStatus(upStarButton, listed && hasFirst && hasSecond);
}

void TreasureEquUpStarNode::reloadEuqAttr() {
    const HistoryGoods* treasure = chosenTreasure();
    showAttributes(findChildNode("p_old_att", csbRoot), treasure ? treasure->getGoodAttr() : nullptr);
    // Reads the successor that refreshShow has just set, so it must not run before that.
    showAttributes(findChildNode("p_new_att", csbRoot), successor.getGoodAttr());
}

// The new one lies in the bag.
void TreasureEquUpStarNode::askToStarUp() {
    if (chosen.empty()) return;
    // A wearer id of 0 or less means that nobody wears it. Otherwise the question opens with a
    // sentence naming the general who will lose it.
    const int wearer = findOwnedTreasure(chosenIds().front()).wearerHeroId;
    ActorAttr* design = wearer > 0 ? vxData->m_mDicHero[wearer - 1] : nullptr;
    const std::string takesOff = design ? LF("upstartakesoff", design->getActorName()) : "";
    ITools::getInstance()->createConfirmNode(takesOff + LL("sxhbwjcsfjx"), kQuestionFontSize, this);
}

void TreasureEquUpStarNode::sendRequest() {
    const HistoryGoods* treasure = chosenTreasure();
    // The price is looked up again, since the choice may have changed while the question was open.
    const EquUpStarConsumeData* listed = costOf(treasure);
    if (!listed || listed->consumeId1 == 0) return;
    NetForm form = NetForm::ofPlayer();
    // Only the first goods are named, as a list of one: number 205 is sent as [205].
    form.add("mid", treasure->netId).add("otherids", Fmt("[%d]", listed->consumeId1), kRawJson);
    // Id and price are copied into the callback, as the chosen treasure may be another one, or
    // gone, when the reply comes.
    ITools::getInstance()->call("treasureComposeSenior", form, this,
                                [this, netId = treasure->netId, cost = *listed](const Json::Value& result) {
                                    onHttpRequestCompleted(netId, cost, result);
                                });
}

void TreasureEquUpStarNode::onHttpRequestCompleted(const std::string& netId, const EquUpStarConsumeData& cost,
                                                   const Json::Value& result) {
    const WorkshopGains gains = bookReply(result);
    history->packGoodsReduce(cost.consumeId1, "", cost.consumeNum1);
    history->packGoodsReduce(cost.consumeId2, "", cost.consumeNum2);
    removeTreasure(netId);
    // The page's lists are rebuilt only after the goods and the old treasure have been taken away,
    // or they would still offer them.
    page->reinputData();
    resetShow();
    // Only the first treasure of the reply is shown, and nothing if there is none.
    if (!gains.treasures.empty()) showGains({{gains.treasures.front()}, {}}, function);
}
