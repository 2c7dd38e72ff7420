/*
 * Lets the player pick a target for one kind of goods and sends the use to the server. useOf
 * decides at the start between two kinds of ticket and a box, and that decides which picker opens,
 * how its answer arrives and which request is sent. Ticket targets come back through updateRTDate,
 * box contents through a notification and a shared data set. Both end up in `pick`, which
 * updateShow draws and the confirm button reads.
 */
#include "screens/items/BagUseItemLayer.h"

#include "model/DataSetTool.h"
#include "model/GoodsSelectDataSet.h"
#include "model/HistoryGoods.h"
#include "model/JsonFields.h"
#include "model/ServerRecords.h"
#include "screens/items/BagRequests.h"
#include "screens/treasure_strengthening/TreasureSelectGoodsTableView.h"
#include "ui/goods/GoodsSelectTableLayer.h"
#include "ui/goods/TreasureBoxSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kChosenMaterialStyle = 3;
constexpr int kFailed = 0; // as "successType"
// Indexed by "successType", so the order matters: 0 is the failure, 1 and 2 are successes.
constexpr const char* kOutcomeTexts[] = {"bagitemqhsb", "bagitemqhcg", "bagitemqhcgzd"};

void bookStrengthening(const OwnedTreasure& treasure, const Json::Value& result) {
    // The treasure is looked up after the reply and may no longer be owned by then.
    if (!treasure.goods) return;
    ConsumeElem record;
    record.loadJson(result);
    // Fields that the reply leaves out keep their old values, because the record would otherwise
    // supply its defaults.
    if (result.isMember("sts")) treasure.goods->setStrSeidArr(record.sts);
    if (result.isMember("goodSTlv")) treasure.goods->setStrengLv(record.goodSTlv);
    treasure.goods->setGoodCE(jsonCount(result, "CE", treasure.goods->getGoodCE()));
    // Hero ids count from 1 and actorMap from 0: the wearer with id 5 is found at 4. A treasure in
    // the bag has no wearer to update.
    if (treasure.wearerHeroId > 0) history->actorMap.at(treasure.wearerHeroId - 1)->UpdataGoodEffect(1);
}

} // namespace

BagUseItemLayer::~BagUseItemLayer() { NotificationCenter::getInstance()->removeAllObservers(this); }

std::optional<BagUseItemLayer::Use> BagUseItemLayer::useOf(int goodsId) {
    const BagUseList* ticket = vxData->m_mBagUseList[goodsId];
    // The order decides overlaps: a ticket with both level_to and levelMax goes to a level, and
    // goods that are also in the choice table still count as a ticket.
    if (ticket && ticket->level_to > 0) return Use::toLevel;
    if (ticket && ticket->levelMax > 0) return Use::inRange;
    if (vxData->m_mGoodsSelect.count(goodsId)) return Use::choice;
    log("goods %d have no use", goodsId);
    return std::nullopt;
}

bool BagUseItemLayer::init(int goodsId) {
    const std::optional<Use> known = useOf(goodsId);
    // Goods without a use are turned down before anything is built.
    if (!known || !YxLayer::init() || !initElemShow()) return false;
    ticketId = goodsId;
    use = *known;
    // A box hears of its choice by notification. A ticket takes its treasures once, here, and they
    // are not gathered again, since `pick` refers to them by place.
    if (use == Use::choice)
        NotificationCenter::getInstance()->addObserver(
            this, [this](Ref*) { onCallUpdateSelectShow(); }, "GOODSSELECT_UPDATE");
    else
        treasures = ownedTreasuresByStar();
    loadDataToShow();
    return true;
}

void BagUseItemLayer::onEnter() {
    YxLayer::onEnter();
    runFadeInAction(this);
}

bool BagUseItemLayer::initElemShow() {
    initCsbNodeAndAction("BagUseItemNode.csb");
    Node* iconNode = nullptr;
    Widget* btnClose = nullptr;
    if (!assignUINode(iconNode, "iconNode") || !assignUINode(textTitle, "text_title") ||
        !assignUINode(textRest, "text_rest") || !assignUINode(btnConfirm, "btn_confirm") ||
        !assignUINode(btnClose, "btn_close"))
        return false;
    slot = TreasureBoxSprite::create(kChosenMaterialStyle, 0, 1);
    slot->setName("slot");
    slot->setCallback([this](Ref*) { touchTreasureBoxCallBack(); });
    iconNode->addChild(slot);
    addBtnEvent(btnConfirm, [this] { onClickConfirmBtn(); });
    addBtnEvent(btnClose, [this] { runFadeOutAction(this, true); });
    return true;
}

void BagUseItemLayer::loadDataToShow() {
    const GoodsItem* box = vxData->m_mGoodsItem[ticketId];
    const std::string boxName = box ? box->name : "";
    textTitle->setString(use == Use::choice ? boxName : LL(use == Use::toLevel ? "qhzsq" : "fwqhq"));
    updateShow();
}

void BagUseItemLayer::updateShow() {
    // An empty pick leaves the slot as it is, so clearing it is up to the caller.
    if (const TreasureTransformData* treasure = pickedTreasure())
        slot->updateTBoxShow(treasure->getPtrGoods());
    else if (use == Use::choice && !pick.empty())
        slot->updateTBoxShow(pick.begin()->first, pick.begin()->second);
    const int left = history->getConsumeNum(ticketId);
    textRest->setString(Fmt(LL("sysl"), left));
    // Looks just at the number left; a missing target is caught when the request is about to be
    // sent.
    setBtnTouchStatus(btnConfirm, left > 0);
}

// --- the target -----------------------------------------------------------------

const TreasureTransformData* BagUseItemLayer::pickedTreasure() const {
    // The key in `pick` is a place in the list of starKey: with starKey 7 and a pick of {2: 1}, it
    // is the entry at place 2 among those of 7 stars.
    return pick.empty() ? nullptr : findEntry(treasures, starKey, pick.begin()->first);
}

void BagUseItemLayer::touchTreasureBoxCallBack() {
    if (use == Use::choice) return openScreen(GoodsSelectTableLayer::create(DataSetType::GOODS_SELECT_ITEM, ticketId));
    const int function = use == Use::toLevel ? kLevelTicketFunction : kStepTicketFunction;
    openScreen(TreasureSelectGoodsTableView::create(treasures, this, function, starKey, 1, pick, ticketId));
}

void BagUseItemLayer::updateRTDate(std::map<int, std::map<int, int>> chosen) {
    pick.clear();
    // The slot holds one target, so the first star group of the answer is enough. An empty answer
    // leaves starKey alone and empties the slot.
    if (!chosen.empty()) std::tie(starKey, pick) = *chosen.begin();
    if (pick.empty()) slot->setIsNULL();
    updateShow();
}

void BagUseItemLayer::onCallUpdateSelectShow() {
    pick.clear();
    const auto* box =
        dynamic_cast<GoodsSelectDataSet*>(DataSetTool::getInstance()->getDataSet(DataSetType::GOODS_SELECT_ITEM));
    // Id 0 means that nothing is chosen. Otherwise the key is a goods id and not a place: three
    // pieces of goods 501 become {501: 3}.
    if (box && box->getSelectGoodId() != 0) pick[box->getSelectGoodId()] = box->getSelectGoodCount();
    updateShow();
}

// --- the use --------------------------------------------------------------------

void BagUseItemLayer::onClickConfirmBtn() {
    if (use == Use::choice)
        sendGoodsSelectRequest();
    else
        sendStrenghthenRequest();
}

void BagUseItemLayer::sendStrenghthenRequest() {
    const TreasureTransformData* treasure = pickedTreasure();
    if (!treasure) return;
    // Copied, because the player may pick another treasure before the reply comes; the result must
    // go to the one that was sent.
    const std::string netId = treasure->getNetId();
    ITools::getInstance()->call("goodStrengthStraight", NetForm::ofPlayer().add("goodID", ticketId).add("id", netId),
                                this, [this, netId](const Json::Value& result) { onStrengthened(netId, result); });
}

void BagUseItemLayer::onStrengthened(const std::string& netId, const Json::Value& result) {
    // A reply without "successType" counts as a failure.
    const int outcome = jsonInt(result, "successType", kFailed);
    if (outcome >= 0 && outcome < std::ssize(kOutcomeTexts))
        toast(LL(kOutcomeTexts[outcome]), outcome == kFailed ? News::bad : News::good);
    // Runs after a failure too, and before updateShow reads how many tickets are left.
    history->onHttpConsumeReduce(result);
    if (outcome != kFailed) bookStrengthening(findOwnedTreasure(netId), result);
    updateShow();
    // Makes the backpack's grid list anew.
    NotificationCenter::getInstance()->postNotification("BACKBAG_UPDATE", this);
}

void BagUseItemLayer::sendGoodsSelectRequest() {
    if (pick.empty()) return;
    // One entry opens one box; its key 0 is a mere index, the goods id is the value.
    requestChestContents(this, ticketId, {{0, pick.begin()->first}}, [this] {
        runFadeOutAction(this, true);
        NotificationCenter::getInstance()->postNotification("BACKBAG_UPDATE", this);
    });
}
