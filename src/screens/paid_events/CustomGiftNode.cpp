/*
 * Lists the gifts of the activity in rows, with one fixed item, three slots to fill, the purchase
 * count and a buy button. The gifts and choices live in a record shared with the dialog for
 * choosing goods: a tap on a slot notes gift and slot there and opens the dialog, whose notice has
 * the row redrawn. Buying requires three choices, sends them to the server, and starts the payment
 * only when the server has agreed. The outcome of the payment then raises the count of the gift.
 */
#include "screens/paid_events/CustomGiftNode.h"

#include "data/FunctionConst.h"
#include "model/CustomGiftData.h"
#include "model/IdLists.h"
#include "model/PayActivityDataModel.h"
#include "net/GetNetDateTool.h"
#include "platform/PaymentTool.h"
#include "screens/paid_events/CustomGiftSelectGoodsLayer.h"
#include "screens/shops/MallOffers.h"
#include "ui/goods/GoodsElemSprite.h"
#include "ui/goods/TreasureBoxSprite.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/LayoutParts.h"

namespace {

const SignsInPanel<CustomGiftNode> kPanel("CustomGiftNode", {{kActivityHub,
                                                              ActivityType::customGift,
                                                              {.load = &GetNetDateTool::sendCustomGiftRequest,
                                                               .loadedNotice = "ACTIVITY_CUSTOMGIFT_UPDATE"}}});

constexpr int kSlots = 3;
constexpr Size kInfoArea{400, 60};
constexpr Vec2 kIconPlace{20, 20};
constexpr float kIconScale = 0.8f;

std::string slotName(int slot) { return Fmt("selectedItemNode_%d", slot); }

// On the Google channel 499 gives 4.99. Elsewhere whole units are shown, so 600 gives 6 and a
// remainder is dropped.
std::string priceText(int hundredths) {
    return funConst->GoogleChannel ? LF("dollargiftbuy", hundredths / 100.0) : LF("rmbgiftbuy", hundredths / 100);
}

} // namespace

CustomGiftNode::~CustomGiftNode() { NotificationCenter::getInstance()->removeAllObservers(this); }

bool CustomGiftNode::init() {
    if (!YxNode::init()) return false;
    initCsbNodeAndAction("CustomGiftNode.csb");
    Text* timeText = nullptr;
    if (!assignUINode(infoText, "text_info") || !assignUINode(timeText, "text_time") ||
        !assignUINode(giftList, "list_gift") || !assignUINode(giftCell, "giftCell"))
        return false;
    for (Text* text : {infoText, timeText}) text->enableOutline(Color4B::BLACK, 1);
    infoText->ignoreContentAdaptWithSize(false);
    infoText->setTextAreaSize(kInfoArea);
    countdown = Countdown::on(timeText, timeLeftText);
    giftList->setScrollBarEnabled(false);
    // The model itself stays hidden; generateGiftList() fills the list with copies of it.
    giftCell->setVisible(false);
    // The notice needs no gift of its own: curGiftIndex is the one that onClickSelectGoods() noted
    // before the dialog opened.
    NotificationCenter::getInstance()->addObserver(
        this, [this](Ref*) { updateGift(data()->curGiftIndex); }, kGiftChosen);
    return true;
}

CustomGiftData* CustomGiftNode::data() {
    // The cast is checked, so a record of another type gives null as well. The record is looked up
    // at each use and not kept, because a reply replaces it.
    return dynamic_cast<CustomGiftData*>(
        PayActivityDataModel::getInstance()->getAcSpDataByType(ActivityType::customGift));
}

void CustomGiftNode::refresh(ActiveElemData&, const HubState&) {
    if (!data()) return;
    infoText->setString(data()->content);
    countdown->runUntil(data()->endTime);
    generateGiftList();
}

// --- the gifts ----------------------------------------------------------------

void CustomGiftNode::generateGiftList() {
    giftList->removeAllItems();
    // updateGift() takes a gift's key for its place in the list, so the keys have to come as 0, 1,
    // 2 without a gap. The row must also be in the list before updateGift() looks for it.
    for (const auto& [gift, _] : data()->giftItems) {
        initGiftCell(appendCopy(giftList, giftCell), gift);
        updateGift(gift);
    }
}

void CustomGiftNode::initGiftCell(Widget* row, int gift) {
    row->setName(Fmt("gift%d", gift));
    addBtnEvent(cellPart<Widget>(row, "img_buy"), [this, gift] { onClickBuy(gift); });
    auto* fixed = GoodsElemSprite::create(0, 0, kIconScale, false);
    // updateGift() finds the icons again by these names, "fixedSprite" here and "sprite" below.
    // They start empty and are filled there.
    fixed->setName("fixedSprite");
    uiAdd(cellPart(row, "fixedItemNode"), fixed, kIconPlace);
    for (int slot = 0; slot < kSlots; ++slot) {
        auto* icon = TreasureBoxSprite::create(3, 0, 1);
        icon->setName("sprite");
        icon->setScale(kIconScale);
        icon->setCallback([this, gift, slot](Ref*) { onClickSelectGoods(gift, slot); });
        uiAdd(cellPart(row, slotName(slot).c_str()), icon, kIconPlace);
    }
}

void CustomGiftNode::updateGift(int index) {
    Widget* row = giftList->getItem(index);
    const auto found = data()->giftItems.find(index);
    // The list gives null for an index outside it, and the gift may be absent from a newer record.
    // Either way there is nothing to redraw.
    if (!row || found == data()->giftItems.end()) return;
    const CustomGiftItem& gift = found->second;
    cellPart<Text>(row, "text_limited")->setString(LF("xgdd", gift.num, gift.times));
    cellPart<Text>(row, "text_buy")->setString(priceText(gift.price));
    cellPart<Text>(row, "text_cellInfo")->setString(gift.text);
    cellPart<GoodsElemSprite>(row, "fixedSprite")->updateSprite(gift.fixedGoods.goodID, gift.fixedGoods.count, 0);
    // The count is of purchases made: at 2 of 3 the button still works, at 3 of 3 it is locked.
    setUsable(cellPart<Widget>(row, "img_buy"), gift.num < gift.times);
    for (int slot = 0; slot < kSlots; ++slot) {
        const ItemDataCount chosen = data()->getItem(index, slot);
        // An id of 0 means that nothing is chosen, and the slot keeps the picture it has.
        if (chosen.goodID > 0)
            cellPart<TreasureBoxSprite>(cellPart(row, slotName(slot).c_str()), "sprite")
                ->updateTBoxShow(chosen.goodID, chosen.count);
    }
}

void CustomGiftNode::onClickSelectGoods(int gift, int slot) {
    // Both have to be noted before the dialog is created, because its init() already reads them to
    // show the right goods.
    data()->curGiftIndex = gift;
    data()->curSlot = slot;
    openScreen(CustomGiftSelectGoodsLayer::create());
}

// --- buying -------------------------------------------------------------------

void CustomGiftNode::onClickBuy(int gift) {
    data()->curGiftIndex = gift;
    // The choices are kept by slot, one entry each, so three entries mean that no slot is empty.
    if (data()->getCurGiftItemList().size() < kSlots) return toast(LL("wcsywpxz"));
    sendSelectDataNetRequest();
}

void CustomGiftNode::sendSelectDataNetRequest() {
    const PayAcData* activity = PayActivityDataModel::getInstance()->getAcDataByType(ActivityType::customGift);
    if (!activity) return;
    // A copy and not a reference, because the reply handler below uses it later, when the record
    // may have been replaced.
    const CustomGiftItem gift = data()->giftItems[data()->curGiftIndex];
    std::vector<int> options;
    // Options are counted from 0 here and from 1 on the server: the choices 0, 2, 1 are sent as 1,
    // 3, 2.
    for (const auto& [_, option] : data()->getCurGiftItemList()) options.push_back(option + 1);
    const auto granted = [this, gift](const Json::Value& result) {
        if (!jsonBool(result, "success")) return toast(LL("caozuoshibai"));
        const PurchaseData* product = vxData->m_mVxPayData[gift.name];
        if (!product) return toast(LL("jfxxyw"));
        // RunFunction() is told the outcome but not the gift, and curGiftIndex may have moved on
        // by then with a tap on another row.
        paidGift = gift.index;
        PaymentTool::getInstance()->startPay(gift.name, product->subject, this, 0);
    };
    ITools::getInstance()->call(
        "buyCustomizedGift",
        NetForm::ofPlayer().add("aid", activity->aid).add("id", gift.id).add("goodArr", idListText(options), kRawJson),
        this, granted);
}

void CustomGiftNode::RunFunction(int payOutcome) {
    if (!announcePayment(payOutcome)) return;
    // The count is raised here without asking the server again. A gift at 0 of 1 becomes 1 of 1,
    // and updateGift() then locks its button.
    ++data()->giftItems[paidGift].num;
    updateGift(paidGift);
}
