/*
 * Carries a strengthening attempt from the choice of treasure to the booked reply. The treasure's
 * level selects a row of the strengthening table, which gives the odds, the prices and the
 * protections' goods; without a row the pane shows its empty or its limit look. Switching an item
 * or picking a lucky stone changes a little shared state and calls refreshShow, which checks the
 * stock again before it works out the odds. The reply is booked first and then goes through
 * refreshShow too, so the figures follow the treasure's new state.
 */
#include "screens/treasure_strengthening/TreasureStrengthenNewNode.h"

#include "core/ChessApplication.h"
#include "model/HistoryGoods.h"
#include "model/JsonFields.h"
#include "model/PlayerInfo.h"
#include "net/ITools.h"
#include "screens/limited_events/StrengthDayLayer.h"
#include "screens/treasure_making/TreasureRepairLayer.h"
#include "screens/treasure_making/Workshop.h"
#include "screens/treasure_strengthening/TreasureSelectGoodsTableView.h"
#include "ui/goods/GoodsElemSprite.h"
#include "ui/goods/GoodsSelectElem.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/goods/TreasureBoxSprite.h"
#include "ui/kit/Kit.h"
#include "ui/kit/LayoutParts.h"
#include "ui/kit/NewDay.h"

namespace {

constexpr DataSetType kTickets = DataSetType::TREASURE_STRENGTHEN;
// Picks of treasures come back with their star as the group, and stars start at 1 here, so 0 is
// free for the stones.
constexpr int kSuccessGroup = 0;
constexpr int kMillion = 1000000, kTenThousand = 10000;
constexpr const char* kNoFigure = "-/-";
constexpr const char* kFigureTexts[] = {"successPer",        "conPer",           "downPer",      "desPer",
                                        "strengthNumBefore", "strengthNumAfter", "attrUpBefore", "attrUpAfter"};

// Gives null when the name is absent or its node is of another kind. Callers use the result
// directly, so names and kinds must agree with the layout.
template <class Kind>
Kind* partOf(Node* root, const std::string& name) {
    return dynamic_cast<Kind*>(findChildNode(name, root));
}

// Built anew from the stock on each call. The picker's picks are indexes in this list, and
// takePicks builds it again to read them, so the order must not differ between the two.
TreasureList ownedSuccessItems() {
    TreasureList list;
    for (const auto& [goodsId, bonus] : vxData->m_mStrengthenItem)
        if (const int owned = history->getConsumeNum(goodsId); owned > 0) appendEntry(list, {goodsId, owned});
    return list;
}

int firstSuccessItem() {
    const TreasureList owned = ownedSuccessItems();
    return owned.empty() ? 0 : owned.front().getGoodsId();
}

// No value means that the day has no bonus for this level, which differs from a bonus of 0:
// showFigures shows the event's mark for the latter as well.
std::optional<int> bonusOfDay(int level) {
    const PlayerInfo& player = *history->playerInfo;
    if (!player.strengthDay || !player.strengthDayMap.count(level)) return std::nullopt;
    return player.strengthDayMap.at(level);
}

// Call it after the reply is booked, since the words for a lost level read the level from the
// treasure. An outcome beyond these four says nothing.
void tellOutcome(const HistoryGoods& treasure, int outcome) {
    switch (outcome) {
    case kLevelGained: return toastStrengthened(treasure);
    case kLevelKept: return toast(LL("strengfailed"));
    case kLevelLost: return toast(LF("strengfaileddown", treasure.getStrengLv()));
    case kTreasureBroken: return toast(LL("strengfailedbroken"));
    }
}

// The words of a failure are soon gone.
void flashRed(Node* slot) {
    LayerColor* light = LayerColor::create({230, 40, 20, 190});
    light->setContentSize(slot->getContentSize());
    slot->addChild(light, 1);
    // The light removes itself once faded, so repeated failures don't pile up layers on the slot.
    light->runAction(Sequence::create(FadeOut::create(0.8f), RemoveSelf::create()));
}

} // namespace

TreasureStrengthenNewNode::TreasureStrengthenNewNode() {
    NotificationCenter* notices = NotificationCenter::getInstance();
    notices->addObserver(
        this, [this](Ref*) { refreshShow(); }, "TREASURE_XIUFU_EVENT");
    // A ticket changes only the price in silver, so the rest of the pane need not be shown again.
    notices->addObserver(
        this, [this](Ref*) { updateCoinShow(); }, kTicketChanged);
}

// Both observers capture this pane, so they must go before it does.
TreasureStrengthenNewNode::~TreasureStrengthenNewNode() { NotificationCenter::getInstance()->removeAllObservers(this); }

// --- building -------------------------------------------------------------------

void TreasureStrengthenNewNode::initElemShow() {
    initCsbNodeAndAction("TreasureStrengthNode.csb");
    assignUINode(panel, "bg");
    assignUINode(maxMark, "maxImg");
    assignUINode(emptyMark, "nullImg");
    assignUINode(strengthenButton, "img_btn");
    slot = addTreasureSlot(findChildNode("treasureNode", this), kInHolder);
    addItemSlot(SuccessUp, "successNode");
    addItemSlot(ProtectDown, "protectDownNode");
    addItemSlot(ProtectBroken, "protectBrokenNode");
    silverRow = addCostRow("coin", "coinNode", "coinNum");
    stoneRow = addCostRow("stone", "stoneNode", "stoneNum");
    ticketSlot = uiAdd(findChildNode("ticketNode", panel), GoodsSelectElem::create(kTickets), {});
    listenSilently(strengthenButton, [this] { SendNetRequest(); });
    listenSilently(partOf<Widget>(this, "infoImg"), [] { openFunctionHelp(kStrengthenFunction); });
    addEventButtons();
    resetElemShow();
}

// Only for the first three values of StrengthenItem, which index the array of three; the costs
// have rows instead.
void TreasureStrengthenNewNode::addItemSlot(StrengthenItem item, const char* holder) {
    Node* node = findChildNode(holder, panel);
    items[item] = {uiAdd(findChildNode("spNode", node), GoodsElemSprite::create(0, 1, 0.8f, false), kInHolder),
                   partOf<ImageView>(node, "selectImg"), partOf<Widget>(node, "touch"), partOf<Text>(node, "nameText"),
                   partOf<Text>(node, "numText")};
    items[item].icon->setName("itemIcon");
    // The stone's icon opens the picker and only its toggle area switches it, while a protection
    // is switched by either.
    items[item].icon->setCallback(
        [this, item](Ref*) { item == SuccessUp ? clickSuccessUpCallback() : clickSwitch(item); });
    items[item].toggleArea->addClickEventListener([this, item](Ref*) { clickSwitch(item); });
}

TreasureStrengthenNewNode::CostRow TreasureStrengthenNewNode::addCostRow(const char* name, const char* holder,
                                                                         const char* amount) {
    Node* row = findChildNode(name, panel);
    // Silver is just a first picture; updateCoinShow and showStoneCost set the goods that the
    // price names.
    HumbleGoodsSprite* icon = HumbleGoodsSprite::create(kSilver, 1, 0.7f, false, false);
    return {row, uiAdd(findChildNode(holder, row), icon, kInHolder), partOf<Text>(row, amount)};
}

void TreasureStrengthenNewNode::addEventButtons() {
    Widget* eventButton = partOf<Widget>(this, "btn_strengthenDay");
    assignUINode(eventMark, "img_strengthenDay");
    for (Widget* button : {eventButton, eventMark}) addBtnEvent(button, [] { openScreen(StrengthDayLayer::create()); });
    uiAdd(eventButton, shine.play("Animation1"), middleOf(eventButton) - Vec2(0, 2))->setRotation(45);
    eventButton->setVisible(history->playerInfo->strengthDay);
    // The event may begin or end at the change of day, and with it the bonus in the odds, so the
    // figures are refreshed along with the button.
    onNewDay(this, [this, eventButton] {
        eventButton->setVisible(history->playerInfo->strengthDay);
        refreshShow();
    });
}

// --- the choice -----------------------------------------------------------------

void TreasureStrengthenNewNode::resetShow() {
    star = 1;
    successItem = 0;
    WorkshopPane::resetShow();
}

void TreasureStrengthenNewNode::choose(const std::vector<std::string>& netIds) {
    // Switches and ticket are cleared before the new treasure is taken, so that nothing ticked for
    // the last one is spent on the next. The stone itself stays chosen, only switched off.
    for (const StrengthenItem item : {SuccessUp, ProtectDown, ProtectBroken}) setSelect(item, false);
    ticketSlot->resetShow();
    WorkshopPane::choose(netIds);
}

void TreasureStrengthenNewNode::takePicks(int group, const TreasurePicks& picked) {
    if (group != kSuccessGroup) {
        star = group;
        return WorkshopPane::takePicks(group, picked);
    }
    const TreasureList owned = ownedSuccessItems();
    // The key of a pick is an index in the list, not a goods id: with two stones owned, key 1
    // means the second. No pick, or an index beyond the list, leaves 0, which stands for no stone.
    const bool isPicked = !picked.empty() && std::cmp_less(picked.begin()->first, owned.size());
    successItem = isPicked ? owned.at(picked.begin()->first).getGoodsId() : 0;
    refreshShow();
}

void TreasureStrengthenNewNode::clickSuccessUpCallback() {
    const TreasureList owned = ownedSuccessItems();
    if (owned.empty()) return toast(LL("cailiaobuzu"));
    TreasurePicks picked;
    for (const TreasureTransformData& entry : owned)
        if (entry.getGoodsId() == successItem) picked[entry.getIndex()] = 1;
    openScreen(
        TreasureSelectGoodsTableView::create({{kSuccessGroup, owned}}, this, function, kSuccessGroup, 1, picked, 0));
}

// Refuses without changing the switch when the stock is short: with 2 owned and 3 needed it only
// shows a toast. The stone counts as a price of one piece, so the same test serves all three
// items.
void TreasureStrengthenNewNode::clickSwitch(StrengthenItem item) {
    const auto [goodsId, needed] = priceOf(item);
    if (item == SuccessUp && successItem == 0) return toast(LL("qxzqhq"));
    if (history->getConsumeNum(goodsId) < needed) return toast(LL("cailiaobuzu"));
    setSelect(item, !items[item].isOn);
    refreshShow();
}

// Sets the state and its frame only. The odds on show don't follow until showFigures runs, so a
// caller outside refreshShow has to see to that.
void TreasureStrengthenNewNode::setSelect(StrengthenItem item, bool on) {
    items[item].isOn = on;
    items[item].frame->loadTexture(
        getRespath(on ? "img_ui/treasure/frame_select1.png" : "img_ui/treasure/frame_select0.png", 0, 1));
}

const NetStrengthen* TreasureStrengthenNewNode::targetRow() const {
    const HistoryGoods* treasure = chosenTreasure();
    // Rows are keyed by the level to be reached. With a limit of 10, a treasure at 9 gets row 10
    // and one at 10 gets null.
    if (!treasure || treasure->getStrengLv() >= vxData->m_mStarStrengthenLimit[treasure->GetUIStar()]) return nullptr;
    return vxData->m_mNetStrengthen[treasure->getStrengLv() + 1];
}

std::pair<int, int> TreasureStrengthenNewNode::priceOf(StrengthenItem item) const {
    // Level 1's row stands in so that an empty pane can still picture the protections. Callers
    // that show a real cost must ask targetRow themselves, as updateCoinShow does.
    const NetStrengthen* row = targetRow() ? targetRow() : vxData->m_mNetStrengthen[1];
    if (!row) return {};
    switch (item) {
    case ProtectDown: return {row->special_consume[0], row->special_consume[1]};
    case ProtectBroken: return {row->special_consume[2], row->special_consume[3]};
    case CostCoin: return {row->consume[0][0], row->consume[0][1]};
    case CostStone: return {row->consume[1][0], row->consume[1][1]};
    default: return {successItem, 1};
    }
}

// --- showing --------------------------------------------------------------------

void TreasureStrengthenNewNode::refreshShow() {
    // The stone and the protections come before the figures because they may switch themselves off
    // when the stock is short, and the odds must count only what is still on.
    if (!targetRow()) return resetElemShow();
    setUsableShow(true);
    showSuccessItem();
    showProtection(ProtectDown);
    showProtection(ProtectBroken);
    showFigures();
    updateCoinShow();
    showStoneCost();
    emptyMark->setVisible(successItem == 0);
}

// Without a treasure, or with one at its limit.
void TreasureStrengthenNewNode::resetElemShow() {
    setUsableShow(false);
    showItem(SuccessUp, firstSuccessItem(), "1");
    showItem(ProtectDown, priceOf(ProtectDown).first, "-");
    showItem(ProtectBroken, priceOf(ProtectBroken).first, "-");
    for (const StrengthenItem item : {SuccessUp, ProtectDown, ProtectBroken}) {
        setSelect(item, false);
        items[item].count->setTextColor(countColour(true));
    }
    for (const char* name : kFigureTexts) setText(name, kNoFigure);
    emptyMark->setVisible(successItem == 0);
    eventMark->setVisible(false);
    ticketSlot->resetShow();
    updateCoinShow();
    stoneRow.row->setVisible(false);
}

void TreasureStrengthenNewNode::setUsableShow(bool usable) {
    HistoryGoods* treasure = chosenTreasure();
    // Not usable has two causes, told apart by the treasure: with one it is at its limit and the
    // mark replaces the panel, without one the panel stays and is merely disabled.
    const bool isAtLimit = treasure && !usable;
    showInSlot(slot, treasure);
    panel->setVisible(!isAtLimit);
    maxMark->setVisible(isAtLimit);
    for (const ItemSlot& item : items) {
        item.icon->touchEnabled = usable;
        item.toggleArea->setTouchEnabled(usable);
    }
    ticketSlot->setEnabled(usable);
    setUsable(strengthenButton, usable);
    setText("img_btn_tex", LL(treasure && treasure->getTatter() == 1 ? "xiufu" : "confirm"));
}

// The needed amount is text so that a dash can stand for it: 5 owned gives "5/-" without a target
// and "5/2" when two are needed. Unknown goods give "-/-".
void TreasureStrengthenNewNode::showItem(StrengthenItem item, int goodsId, const std::string& needed) {
    const GoodsItem* goods = vxData->m_mGoodsItem[goodsId];
    items[item].icon->updateSprite(goodsId, 1, 0);
    items[item].name->setString(goods ? goods->name : kNoFigure);
    items[item].count->setString(goods ? Fmt("%d/%s", history->getConsumeNum(goodsId), needed) : kNoFigure);
}

// When the chosen stone is used up the next is offered, but not spent unasked.
void TreasureStrengthenNewNode::showSuccessItem() {
    if (history->getConsumeNum(successItem) < 1) {
        successItem = firstSuccessItem();
        setSelect(SuccessUp, false);
    }
    showItem(SuccessUp, successItem, "1");
    // Any stone left here has at least one piece in stock, or firstSuccessItem would not have
    // offered it, so the count needs no test of its own.
    items[SuccessUp].count->setTextColor(successItem ? countColour(true) : Color4B::WHITE);
}

void TreasureStrengthenNewNode::showProtection(StrengthenItem item) {
    const auto [goodsId, needed] = priceOf(item);
    const bool enough = history->getConsumeNum(goodsId) >= needed;
    showItem(item, goodsId, std::to_string(needed));
    items[item].count->setTextColor(countColour(enough));
    // Keeps a protection that can't be paid for out of both the odds and the request, for instance
    // after an attempt used up the last pieces or the next level asks for more.
    if (!enough) setSelect(item, false);
}

void TreasureStrengthenNewNode::showFigures() {
    // Needs a target, which refreshShow has made sure of. The row is that of the level aimed at,
    // so str_lv 6 means going from 5 to 6, and the day's bonus is looked up under 5.
    const NetStrengthen& row = *targetRow();
    const int level = row.str_lv - 1;
    const std::optional<int> dayBonus = bonusOfDay(level);
    const int luck = items[SuccessUp].isOn ? vxData->m_mStrengthenItem[successItem] : 0;
    // The day's bonus and the stone's add up before the odds are worked out: 5 and 10 count as 15.
    // A stone that is not switched on adds 0.
    const StrengthenOdds odds = StrengthenOdds{row.maintain_pct, row.down_pct, row.lock_pct}.with(
        {dayBonus.value_or(0) + luck, items[ProtectDown].isOn, items[ProtectBroken].isOn});
    eventMark->setVisible(dayBonus.has_value());

    const auto showPercent = [this](const char* name, int percent) { setText(name, Fmt("%d%%", percent)); };
    showPercent("successPer", odds.success());
    showPercent("conPer", odds.kept);
    showPercent("downPer", odds.down);
    showPercent("desPer", odds.broken);
    const int goodsId = chosenTreasure()->getGoodsId(); // peak treasures gain more
    showPercent("attrUpBefore", strengthenBonus(level, goodsId));
    showPercent("attrUpAfter", strengthenBonus(level + 1, goodsId));
    setText("strengthNumBefore", Fmt("%s+%d", LL("qiangh"), level));
    setText("strengthNumAfter", Fmt("%s+%d", LL("qiangh"), level + 1));
}

void TreasureStrengthenNewNode::updateCoinShow() {
    const auto [goodsId, price] = priceOf(CostCoin);
    // Also runs without a target, from resetElemShow and on a change of ticket, and then the cost
    // is 0. From a million on the balance is cut to whole ten thousands, 1234567 to 123, but the
    // colour compares the full amounts.
    const int balance = history->getMoney(), cost = targetRow() ? priceWithTicket(kTickets, price) : 0;
    silverRow.icon->updataShow(goodsId, 1);
    silverRow.amount->setString(balance < kMillion ? Fmt("%d/%d", balance, cost)
                                                   : Fmt("%d%s/%d", balance / kTenThousand, LL("cnwan"), cost));
    silverRow.amount->setTextColor(countColour(cost <= balance));
}

void TreasureStrengthenNewNode::showStoneCost() {
    const auto [goodsId, needed] = priceOf(CostStone);
    const int owned = history->getConsumeNum(goodsId);
    stoneRow.row->setVisible(needed > 0);
    stoneRow.icon->updataShow(goodsId, 1);
    stoneRow.amount->setString(Fmt("%d/%d", owned, needed));
    stoneRow.amount->setTextColor(countColour(owned >= needed));
}

void TreasureStrengthenNewNode::setText(const char* name, const std::string& text) {
    partOf<Text>(panel, name)->setString(text);
}

// --- the attempt ----------------------------------------------------------------

void TreasureStrengthenNewNode::SendNetRequest() {
    HistoryGoods* treasure = chosenTreasure();
    if (!treasure) return;
    // A broken treasure can't be strengthened, so the same button leads to its repair.
    if (treasure->getTatter() == 1) return openScreen(TreasureRepairLayer::create(treasure));

    // The reply does not list the protections.
    std::map<int, int> protections;
    // The prices are fixed now, since priceOf would give those of another level once the reply is
    // booked. Amounts are added up by goods, so 2 and 3 of the same goods would make one entry of
    // 5.
    for (const StrengthenItem item : {ProtectDown, ProtectBroken})
        if (items[item].isOn) protections[priceOf(item).first] += priceOf(item).second;
    const NetForm form = NetForm::ofPlayer()
                             .add("id", treasure->getNetIdS())
                             .add("useCts", items[SuccessUp].isOn ? successItem : 0)
                             .add("useDropStone", int{items[ProtectDown].isOn})
                             .add("useTatterStone", int{items[ProtectBroken].isOn})
                             .add("ticketID", usedTicket(kTickets));
    // Holds the treasure's id rather than its pointer, and bookStrengthening finds it again when
    // the reply comes. The protections leave the bag first, so that the refresh at the end already
    // counts without them.
    const auto answered = [this, protections, netId = treasure->getNetIdS()](const Json::Value& result) {
        for (const auto& [goodsId, count] : protections) history->packGoodsReduce(goodsId, "", count);
        onHttpRequestCompleted(netId, result);
    };
    ITools::getInstance()->call("goodStrength", form, this, answered, {.tag = "Treasure_Strengthen"});
}

void TreasureStrengthenNewNode::onHttpRequestCompleted(const std::string& netId, const Json::Value& result) {
    history->packGoodsReduce(jsonInt(result, "useCts"), "", 1);
    // Without a treasure from the booking there is no message, but the pane is still refreshed.
    if (HistoryGoods* treasure = bookStrengthening(netId, result)) {
        const int outcome = jsonInt(result, "successType", -1);
        // Must precede refreshShow, which reads it to turn the button's text to repair.
        if (outcome == kTreasureBroken) treasure->setTatter(1);
        tellOutcome(*treasure, outcome);
        if (outcome != kLevelGained) flashRed(slot);
    }
    ticketSlot->resetShow();
    refreshShow();
}
