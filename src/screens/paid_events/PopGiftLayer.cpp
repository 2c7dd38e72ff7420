/*
 * Sells one limited pack that is taken from the player's gift record. init copies that record,
 * loads the layout and wires the two buttons, then setUI writes the texts, the price and the
 * clock, and reloadList the goods. Two paths lead to endOffer, which closes the layer: the clock
 * running out, and a payment outcome that announcePayment accepts.
 */
#include "screens/paid_events/PopGiftLayer.h"

#include "platform/PaymentTool.h"
#include "screens/shops/MallOffers.h"
#include "ui/goods/ItemIconParts.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/LayoutParts.h"

bool PopGiftLayer::init() {
    if (!YxLayer::init()) return false;
    // A copy, so the pack on show stays the same if the record changes while the layer is open.
    gift = history->playerInfo->giftInfo;
    addChild(LayerColor::create(kDialogVeil));
    initCsbNodeAndAction("PopGift.csb");
    if (!csbRoot) return false;
    cellPart<Widget>(this, "Btn_close")->addClickEventListener([this](Ref*) { removeFromParent(); });
    cellPart<Widget>(this, "btn_pay")->addClickEventListener([this](Ref*) {
        PaymentTool::getInstance()->startPay(jsonText(gift, "code"), "", this, 0);
    });
    setUI();
    return true;
}

void PopGiftLayer::setUI() {
    const Json::Value& pack = jsonMember(gift, "gift");
    cellPart<Text>(this, "Text_gift1")->setString(jsonText(pack, "giftName"));
    cellPart<Text>(this, "Text_gift2")->setString(jsonText(pack, "remark"));
    auto* pay = cellPart<Button>(this, "btn_pay");
    pay->setTitleText(Fmt(LL("rmbgiftbuy"), jsonInt(gift, "price")));
    pay->setTitleColor(Color3B::WHITE);
    pay->setTitleFontSize(25);
    Countdown::on(cellPart<Text>(this, "Text_time"), clockText)->runUntil(jsonLong(gift, "endtime") / 1000, [this] {
        endOffer();
    });
    reloadList();
}

void PopGiftLayer::reloadList() {
    const std::map<int, ItemDataCount> goods = loadItemCounts(jsonMember(jsonMember(gift, "gift"), "giftGood"));
    const ModelRows rows(cellPart<ListView>(this, "ListView_1"), cellPart<Widget>(this, "cell"));
    rows.fill(goods.size(), [&goods](Widget* row, int index) {
        // The map's keys serve as row numbers, so they have to run from 0 without a gap; at throws
        // on a missing one.
        const int goodsId = goods.at(index).goodID;
        cellPart<Text>(row, "Text_3")->setString(std::to_string(goods.at(index).count));
        cellPart<ImageView>(row, "Image_2")->loadTexture(itemPicture(goodsId));
        const GoodsItem* item = vxData->m_mGoodsItem[goodsId];
        if (item && item->star > 0)
            addPicture(row, starPicture(item->GetUIStar()), {row->getContentSize().width / 2, 12});
        row->setTouchEnabled(true);
        row->addClickEventListener([goodsId](Ref*) { openGoodsInfo(goodsId); });
    });
}

// An hour and more still shows in minutes.
std::string PopGiftLayer::clockText(int seconds) {
    // The width of two is a minimum: 125 seconds give 00:02:05, and 3725 give 00:62:05.
    return Fmt("00:%02d:%02d%s", seconds / 60, seconds % 60, LL("hjs"));
}

// The city's button goes too. The gift is forgotten, or a new one that comes before its end would not be asked for.
void PopGiftLayer::endOffer() {
    constexpr int kNone = -1;
    history->playerInfo->setIsGift(kNone);
    // Has to stay last, since leaving the parent can free the layer.
    removeFromParent();
}

void PopGiftLayer::RunFunction(int payOutcome) {
    if (announcePayment(payOutcome)) endOffer();
}
