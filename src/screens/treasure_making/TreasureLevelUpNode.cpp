/*
 * Feeds treasures and experience items to one treasure and previews the level it would reach.
 * Cells, tickets and the number dialog report through notices; the handlers change the counts kept
 * in elemTable, and refreshAddExpEvent then works out the whole preview again from them. The
 * labels, bars and confirm button follow from current, the treasure as it is, and preview, the
 * treasure as it would be. The request copies the choice into an Order, and the reply is booked
 * from that copy before the pane is rebuilt.
 */
#include "screens/treasure_making/TreasureLevelUpNode.h"

#include "core/ChessApplication.h"
#include "model/JsonFields.h"
#include "screens/treasure_making/ExpItemTableView.h"
#include "screens/treasure_making/NumSelectLayer.h"
#include "screens/treasure_making/TreasureTransformLayer.h"
#include "screens/treasure_making/Workshop.h"
#include "ui/goods/GoodsSelectElem.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr const char* kTicketNotice = "GOODSSELECT_UPDATE";
constexpr DataSetType kTickets = DataSetType::TREASURE_LEVEL_UP;
constexpr int kQuestionFontSize = 18;
constexpr Vec2 kGridPlace{17.15f, 25.08f};

// By the attribute's number, from 1.
constexpr const char* kAttributeNames[] = {"shengming", "gongjili", "jingshenli", "fangyuli", "baofali", "shiqi"};

void addToFeed(TreasureFeed& feed, const TreasureTransformData& material, int count) {
    // Material with goods behind it is a treasure and is added once, whatever the count; its star
    // picks the base value. Without them it is an experience item, worth its table value times the
    // count.
    if (const HistoryGoods* treasure = material.getPtrGoods())
        feed.addTreasure(vxData->m_mStarExpValue[treasure->GetUIStar()], treasureExpOf(*treasure));
    else
        feed.addItems(vxData->m_mExpItem[material.getGoodsId()], count);
}

void showAttribute(Node* row, const HistoryGoods& treasure, int level) {
    const int attribute = vxData->m_mTreasureLevelUpAttr[treasure.getItId()];
    // A number outside the table hides the icon and leaves out the name, so that only the points
    // remain, as in +25.
    const bool isKnown = attribute >= 1 && attribute <= std::ssize(kAttributeNames);
    int points = 0;
    // The table lists what each single level adds, so the points are a sum: level 3 adds entries
    // 0, 1 and 2, and level 0 gives +0.
    for (int reached = 0; reached < level; ++reached) points += vxData->m_mStarAttrList[treasure.GetUIStar()][reached];

    auto* icon = static_cast<ImageView*>(findChildNode("Attr_Img", row));
    icon->setVisible(isKnown);
    if (isKnown) icon->loadTexture(getRespath(Fmt("img_ui/treasure/new/2/icon_1_%d.png", attribute).c_str(), 0, 1));
    static_cast<Text*>(findChildNode("Attr_Text", row))
        ->setString(Fmt("%s+%d", isKnown ? LL(kAttributeNames[attribute - 1]) : "", points));
}

// It warns of a treasure that will lead nowhere.
const char* questionFor(const GoodsItem& item) {
    // Two facts choose among four questions: whether there is a next treasure in nextgood3, and
    // whether this one can be composed.
    if (item.nextgood3) return item.compose ? "sfqdsj" : "bkhcsfqdsj";
    return item.compose ? "bksxsfqdsj" : "bkhcsxsfqdsj";
}

} // namespace

// The observers exist before the layout does, so a notice can arrive before the table is built;
// refreshAddExpEvent checks for that. The tap handlers cast what they get without a test, so their
// notices must carry an ExpItemElem.
TreasureLevelUpNode::TreasureLevelUpNode() {
    NotificationCenter* centre = NotificationCenter::getInstance();
    for (const char* notice : {kFeedChangedNotice, kTicketNotice})
        centre->addObserver(
            this, [this](Ref*) { refreshAddExpEvent(); }, notice);
    centre->addObserver(
        this, [this](Ref* elem) { canChoose(static_cast<ExpItemElem*>(elem)); }, kTreasureTappedNotice);
    centre->addObserver(
        this, [this](Ref* elem) { expItemCanChoose(static_cast<ExpItemElem*>(elem)); }, kExpItemTappedNotice);
}

// The callbacks hold a bare this, so each notice observed in the constructor has to be given up
// here. A new one belongs in both places.
TreasureLevelUpNode::~TreasureLevelUpNode() {
    for (const char* notice : {kFeedChangedNotice, kTicketNotice, kTreasureTappedNotice, kExpItemTappedNotice})
        NotificationCenter::getInstance()->removeObserver(this, notice);
}

void TreasureLevelUpNode::initElemShow() {
    initCsbNodeAndAction("TreasureLevelUpNode.csb");
    csbRoot->setAnchorPoint(kAtBottomLeft);
    bindLayout();
    addBtnEvent(confirmButton, [this] { askToLevelUp(); });
    // A treasure that is already full gets a message instead of a choice, since it could absorb
    // nothing.
    addBtnEvent(autoChooseButton, [this] { current.isFull() ? toast(LL("jyym")) : autoChoose(); });
    if (Widget* help = nullptr; assignUINode(help, "info")) addBtnEvent(help, [this] { openFunctionHelp(function); });

    slot = addTreasureSlot(findChildNode("itemNode", findChildNode("star", csbRoot)), {});
    uiAdd(findChildNode("spriteNode", csbRoot), HumbleGoodsSprite::create(kSilver, 1, 0.7f, false, false), {});
    ticketElem =
        uiAdd(findChildNode("itemNode", findChildNode("cost_Panel", csbRoot)), GoodsSelectElem::create(kTickets), {});
    // Comes last, since refreshAddExpEvent takes a set elemTable as the sign that the labels and
    // the ticket are ready.
    elemTable = uiAdd(findChildNode("itembg", csbRoot), ExpItemTableView::create(), kGridPlace, kAtBottomLeft);
}

void TreasureLevelUpNode::bindLayout() {
    assignUINode(infoPanel, "info_Panel");
    assignUINode(hintLabel, "chooseText");
    assignUINode(nowBar, "nowSlider");
    assignUINode(laterBar, "laterSlider");
    assignUINode(levelLabel, "curLevelText");
    assignUINode(maxLevelLabel, "maxLevelText");
    assignUINode(expTitleLabel, "getExpTitle");
    assignUINode(expLabel, "getExp");
    assignUINode(curAttribute, "cur_Attr");
    assignUINode(laterAttribute, "later_Attr");
    assignUINode(chooseNumLabel, "choose_num");
    assignUINode(costLabel, "Attr_Text_0");
    assignUINode(confirmButton, "btn_confirm");
    assignUINode(autoChooseButton, "btn_Choose");
}

// --- the choice -----------------------------------------------------------------

void TreasureLevelUpNode::refreshLevelUpInfo() {
    HistoryGoods* target = chosenTreasure();
    // Must be set before the steps below, because the preview, the bars and the limits are
    // measured against it. Without a target it is an empty TreasureExp.
    current = target ? treasureExpOf(*target) : TreasureExp();
    showInSlot(slot, target);
    infoPanel->setVisible(target);
    hintLabel->setVisible(!target);
    setBtnTouchStatus(autoChooseButton, target);
    ticketElem->setEnabled(target);
    elemTable->setTarget(target ? target->netId : "");
    // The materials are rebuilt before the choice is reset, as chosen counts refer to them by
    // index.
    refreshLevelUpGoodList();
    resetExpItemList();
}

void TreasureLevelUpNode::refreshLevelUpGoodList() {
    // Brings the page's lists up to date with the bag first, or treasures already used up would be
    // offered again.
    page->reinputData();
    TreasureList fed;
    for (const auto& [group, list] : page->getTreasures()) {
        // Only groups 1 to kHighestFedStar can be fed. Inside them, goods unknown to the table or
        // marked lingwei or dianfeng are left out.
        if (group < 1 || group > kHighestFedStar) continue;
        for (const TreasureTransformData& entry : list) {
            const GoodsItem* item = vxData->m_mGoodsItem[entry.getGoodsId()];
            if (item && !item->lingwei && !item->dianfeng) appendEntry(fed, entry);
        }
    }
    elemTable->setMaterials(TreasureTransformLayer::materialsOf(function), fed);
}

void TreasureLevelUpNode::resetExpItemList() {
    ticketElem->resetShow();
    NotificationCenter::getInstance()->postNotification(kFeedClearedNotice, this);
    // Recounts once ticket and cells have been reset, since the price depends on both.
    refreshAddExpEvent();
}

// The sum is made afresh from the table's counts at each call, so there is no running total to
// keep in step with them.
TreasureFeed TreasureLevelUpNode::chosenFeed() const {
    TreasureFeed feed;
    for (const auto& [index, count] : elemTable->getChosenCounts())
        addToFeed(feed, elemTable->getMaterials()[index], count);
    return feed;
}

void TreasureLevelUpNode::canChoose(ExpItemElem* elem) {
    // The first tap names the treasure that is to grow.
    if (!chosenTreasure()) {
        const TreasureTransformData& first = elemTable->getMaterials()[elem->getIndex()];
        const HistoryGoods* treasure = first.getPtrGoods();
        // Treasures whose getTatter() is 1 are refused as a target; another becomes the sole
        // choice of the pane.
        return treasure && treasure->getTatter() == 1 ? toast(LL("shbwbkcz")) : choose({first.getNetId()});
    }
    // A second tap takes the treasure out again. The two limits below concern adding only, so a
    // full choice can still be reduced.
    const bool adds = !elem->isChosen();
    if (adds && preview.level >= current.maxLevel()) return toast(LL("jingyanyiman"));
    if (adds && elemTable->chosenTreasureCount() >= kMostFedTreasures) return toast(LL("kxzbsl"));
    elem->setChosen(adds);
    // The mark on the cell is only what is seen; chosenFeed reads the count in the table, so both
    // must change together.
    elemTable->setChosenCount(elem->getIndex(), adds ? 1 : 0);
    refreshAddExpEvent();
}

void TreasureLevelUpNode::expItemCanChoose(const ExpItemElem* elem) {
    const int64_t value = vxData->m_mExpItem[elemTable->getMaterials()[elem->getIndex()].getGoodsId()];
    // The item's own share is taken out first, so the dialog can offer the number already chosen
    // and more.
    const int64_t fromOthers = chosenFeed().total - value * elem->getChosenCount();
    const int64_t still = current.missing() - fromOthers;
    if (still < 1) return toast(LL("jingyanyiman"));
    // Rounds up, so that the last item fills the rest. With 1000 missing, 250 from others and a
    // value of 200, 750 are still needed and (750 + 199) / 200 gives 4. A value of 0 would divide
    // by zero, so 1 is offered.
    openScreen(NumSelectLayer::create(elem, value > 0 ? static_cast<int>((still + value - 1) / value) : 1));
}

void TreasureLevelUpNode::autoChoose() {
    // Starts from what the player has already chosen and only adds to it, in the order of the
    // table.
    TreasureFeed feed = chosenFeed();
    for (const TreasureTransformData& material : elemTable->getMaterials()) {
        if (feed.total >= current.missing() || std::ssize(elemTable->getChosenCounts()) >= kMostFedTreasures) break;
        const HistoryGoods* treasure = material.getPtrGoods();
        // Spare means that it is not the target, has no strengthening level and is worn by nobody.
        // Experience items have no treasure behind them, so they are never taken here.
        const bool isSpare = treasure && treasure != chosenTreasure() && treasure->getStrengLv() < 1 &&
                             material.getEquipmentActorId() < 1;
        if (!isSpare || elemTable->chosenCount(material.getIndex()) > 0) continue;
        elemTable->setChosenCount(material.getIndex(), 1);
        // The local sum grows along with the table, so the test at the top of the loop sees each
        // addition at once.
        addToFeed(feed, material, 1);
    }
    elemTable->reloadKeepingPlace();
    // Works out the preview that the next line reads, and sets the confirm button by a looser rule
    // which that line then overrides.
    refreshAddExpEvent();
    // A choice that costs nothing gives up more growth than it brings: the player must make that by hand.
    setBtnTouchStatus(confirmButton, preview.silver > 0);
}

// --- the preview ----------------------------------------------------------------

void TreasureLevelUpNode::refreshAddExpEvent() {
    if (!elemTable) return;
    // The four steps at the end draw from this result, so it has to be computed before them.
    preview = feedTreasure(current, chosenFeed());
    setBtnTouchStatus(confirmButton, preview.absorbed > 0);
    refreshCost();
    refreshStr();
    refreshAttribute();
    refreshSlider();
}

// The chosen ticket changes only the price shown; preview.silver keeps the full one.
void TreasureLevelUpNode::refreshCost() { showCost(costLabel, kSilver, priceWithTicket(kTickets, preview.silver)); }

void TreasureLevelUpNode::refreshStr() {
    levelLabel->setString(Fmt("Lv%d", preview.level));
    maxLevelLabel->setString(Fmt("/%d", current.maxLevel()));
    expTitleLabel->setString(LL(current.isFull() ? "yszddj" : "hdjy"));
    expLabel->setVisible(!current.isFull());
    expLabel->setString(Fmt("%s/%d", std::to_string(preview.progress), current.needAt(preview.level)));
    chooseNumLabel->setString(Fmt("%d/%d", elemTable->chosenTreasureCount(), kMostFedTreasures));
}

void TreasureLevelUpNode::refreshAttribute() {
    const HistoryGoods* target = chosenTreasure();
    if (!target) return;
    showAttribute(curAttribute, *target, current.level);
    showAttribute(laterAttribute, *target, preview.level);
}

void TreasureLevelUpNode::refreshSlider() {
    const auto share = [this](int64_t exp) {
        // The part of the step that is filled, at most 1: 150 of 600 gives 0.25. A full treasure
        // gets a whole bar without any division.
        return current.isFull() ? 1.f : std::min(1.f, static_cast<float>(exp) / current.needAt(preview.level));
    };
    // The experience held now belongs to the current step. If the preview goes from level 3 to 5,
    // it says nothing about step 5 and the lower bar is emptied; it stays if the level is
    // unchanged or only one level is left to gain.
    const bool showsSameStep = preview.level == current.level || current.level + 1 == current.maxLevel();
    nowBar->setScaleX(share(showsSameStep ? current.exp : 0));
    laterBar->setScaleX(share(preview.progress));
}

// --- the request ----------------------------------------------------------------

std::vector<std::string> TreasureLevelUpNode::fedTreasures() const {
    std::vector<std::string> netIds;
    // Treasures and experience items share one map of counts, but the server takes them in
    // separate lists, so the items are left out here.
    for (const auto& [index, count] : elemTable->getChosenCounts())
        if (!elemTable->isExpItem(index)) netIds.push_back(elemTable->getMaterials()[index].getNetId());
    return netIds;
}

void TreasureLevelUpNode::askToLevelUp() {
    const HistoryGoods* target = chosenTreasure();
    if (!target) return;
    // Experience that would be lost is the more pressing warning and replaces the question about
    // the treasure's future.
    const char* question = preview.overflows ? "jyyc" : questionFor(*target->getGoodAttr());
    ITools::getInstance()->createConfirmNode(warningOfLoss(fedTreasures()) + LL(question), kQuestionFontSize, this);
}

void TreasureLevelUpNode::SendNetLevelUpRequest() {
    if (!chosenTreasure()) return;
    // Records what is sent, so that the reply books exactly this even if the player has changed
    // the choice in the meantime.
    Order order{chosenTreasure()->netId, {}, fedTreasures()};
    std::string items;
    for (const auto& [index, count] : elemTable->getChosenCounts()) {
        if (!elemTable->isExpItem(index)) continue;
        const int goodsId = elemTable->getMaterials()[index].getGoodsId();
        order.expItems[goodsId] = count;
        // Builds the list as text: 3 of goods 12 and 1 of goods 15 give
        // {"goodID":12,"count":3},{"goodID":15,"count":1}, and the brackets are added below.
        items += Fmt(R"(%s{"goodID":%d,"count":%d})", items.empty() ? "" : ",", goodsId, count);
    }
    NetForm form = NetForm::ofPlayer();
    form.add("id", order.target)
        .add("otherGoodsObj", netIdListText(order.treasures), kRawJson)
        .add("consumeObj", "[" + items + "]", kRawJson)
        .add("ticketID", usedTicket(kTickets));
    ITools::getInstance()->call(
        "treasureUpgrade", form, this,
        [this, order](const Json::Value& result) { onHttpRequestLevelUpCompleted(order, result); },
        {.tag = "Treasure_Upgrade"});
}

void TreasureLevelUpNode::onHttpRequestLevelUpCompleted(const Order& order, const Json::Value& result) {
    bookReply(result);
    // What was fed is taken away according to the order, not according to the table, whose choice
    // may have moved on.
    for (const auto& [goodsId, count] : order.expItems) history->packGoodsReduce(goodsId, "", count);
    for (const std::string& netId : order.treasures) removeTreasure(netId);
    // The target is looked up again by its id, as no pointer was kept while waiting; if it is no
    // longer owned, its growth is skipped.
    if (HistoryGoods* target = findOwnedTreasure(order.target).goods) {
        const Json::Value& growth = jsonMember(result, "goodExpLv");
        // Each present value is passed along as the fallback, so a field absent from the reply
        // leaves it unchanged.
        target->setTreasureLv(jsonLevel(growth, "lv", target->getTreasureLv()));
        target->setTreasureExp(jsonCount(growth, "exp", target->getTreasureExp()));
        // CE stands beside goodExpLv in the reply, not inside it, hence the different source.
        target->setGoodCE(jsonCount(result, "CE", target->getGoodCE()));
        refreshWearer(order.target);
    }
    // Follows all bookings, because it reads the target's new level and rebuilds the materials
    // from the bag.
    refreshLevelUpInfo();
    toast(LL("bwsjcg"), News::good);
}
