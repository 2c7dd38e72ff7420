/*
 * Lists packs sold for money and leads a tap on one through to its payment. refresh must come
 * first, since it sets the pointer to the hub's entry from which the other methods read. A tap
 * opens the details, whose choice arrives in updateRTDate and starts the payment; RunFunction then
 * receives the outcome. Two indexes carry the pack through these steps, and the purchase is
 * counted in the hub's entry itself, not in a copy.
 */
#include "screens/shops/NewPlayerItemsNode.h"

#include "core/ChessApplication.h"
#include "core/Texts.h"
#include "platform/PaymentTool.h"
#include "screens/shops/CommodityDetailsLayer.h"
#include "screens/shops/ShoppingMallData.h"
#include "ui/kit/Countdown.h"

namespace {

const SignsInPanel<NewPlayerItemsNode> kPanel("NewPlayerNode",
                                              {{kActivityHub, ActivityType::newPlayerPacks, kNoRequest}});

} // namespace

bool NewPlayerItemsNode::init() {
    if (!Node::init()) return false;
    initCsbNodeAndAction("NewPlayerItemsNode.csb");
    countdown = Countdown::on(partOf<Text>(this, "tex_time"), daysAndHoursText);
    // A layout that lacks one of these three parts makes init fail.
    return assignUINode(rows.list, "ListView") && assignUINode(rows.rowModel, "cell") &&
           assignUINode(rows.tileModel, "cell_col");
}

void NewPlayerItemsNode::refresh(ActiveElemData& entry, const HubState&) {
    activity = &entry;
    reloadList();
    // With an end time of 0 the countdown is not started.
    if (activity->endTime != 0) countdown->runUntil(activity->endTime);
}

std::string NewPlayerItemsNode::daysAndHoursText(int seconds) {
    // Negative time counts as none, and a begun hour is dropped: 93600 s are 26 hours, shown as
    // "01" and "02".
    const int hours = std::max(seconds, 0) / 3600;
    return Fmt(LL("dayhour"), Fmt("%02d", hours / 24), Fmt("%02d", hours % 24));
}

void NewPlayerItemsNode::reloadList() {
    rows.fill(static_cast<int>(activity->newPlayerMap.size()),
              [this](Node* tile, int index) { showPack(tile, index); });
}

void NewPlayerItemsNode::showPack(Node* tile, int index) {
    const ActiveNewPlayerData& pack = activity->newPlayerMap[index];
    partOf<Text>(tile, "tex_buy_num")->setString(productPriceText(pack.payKey, pack.price, " "));
    partOf<Text>(tile, "tex_name")->setString(pack.title);
    partOf<Text>(tile, "tex_xg")->setString(Fmt(LL("zsxgcs"), pack.remaining()));
    partOf<Node>(tile, "p_un")->setVisible(pack.remaining() == 0);
    // A sold out pack gets no tap handlers, so its details cannot be opened from here.
    if (pack.remaining() == 0) return;
    const auto open = [this, index] { openDetails(index); };
    addBtnEvent(partOf<Widget>(tile, "img_icon"), ButtonClickEffect::NONE, open);
    addBtnEvent(partOf<Widget>(tile, "img_buy"), open);
}

void NewPlayerItemsNode::openDetails(int index) {
    const ActiveNewPlayerData& pack = activity->newPlayerMap[index];
    ShoppingMallData offer;
    offer.title = pack.title;
    offer.payName = pack.payKey;
    offer.price = pack.price;
    offer.goods = pack.goods;
    // The number of different goods, not the sum of their counts.
    offer.num = static_cast<int>(pack.goods.size());
    offer.typeBtn = ShoppingMallData::kMoneyPrice;
    offer.type = ShoppingMallData::kForMoney;
    offer.img = "1";
    offer.shopType = kPackageTab;
    // Noted here because updateRTDate ignores the id and choice it is given.
    selectedIndex = index;
    openScreen(CommodityDetailsLayer::create(&offer, this));
}

void NewPlayerItemsNode::updateRTDate(int, int) {
    // Kept apart from selectedIndex, so that opening another pack's details during a payment does
    // not change which pack is counted.
    paidIndex = selectedIndex;
    const ActiveNewPlayerData& pack = activity->newPlayerMap[paidIndex];
    PaymentTool::getInstance()->startPay(pack.payKey, pack.title, this, 0);
}

void NewPlayerItemsNode::RunFunction(int payOutcome) {
    if (!announcePayment(payOutcome)) return;
    ++activity->newPlayerMap[paidIndex].buyCount;
    reloadList();
}
