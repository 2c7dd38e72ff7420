/*
 * Rolls a treasure's random attributes anew for a price and shows the totals before and after.
 * After the player agrees, the request goes out with the treasure's net id, and the reply decides
 * whether the new values are written to the model or merely shown. One signed number tells
 * updateWPElemShow what to display: the former total after a kept roll, the negated roll after a
 * refused one, and 0 for a plain refresh.
 */
#include "screens/treasure_making/WashPane.h"

#include "core/NumberText.h"
#include "data/TreasureRules.h"
#include "model/HistoryGoods.h"
#include "model/JsonFields.h"
#include "net/ITools.h"
#include "screens/treasure_making/OperationMenuLayer.h"
#include "screens/treasure_making/PriceButton.h"
#include "screens/treasure_making/Workshop.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kStrengthenPageGold = 500;
constexpr float kSlideSeconds = 1;
constexpr Color4B kOutline{49, 34, 15, 255};
constexpr TextLook kHeadingLook{.size = 18, .color = {244, 222, 174}, .outline = kOutline};
constexpr TextLook kColumnLook{.size = 16, .color = {156, 193, 80}, .outline = kOutline, .anchor = kAtTop};

} // namespace

// --- building -------------------------------------------------------------------

void WashPane::initElemShow() {
    const float top = page->getBackground()->getContentSize().height;
    Sprite* glow = addPicture(this, "img_ui/treasure/Strengthen/cont_2.png", {187, top - 36}, kAtTopLeft);
    slot = addTreasureSlot(glow, middleOf(glow));
    currentLabel = addColumn("xilianqian", "curComNumLabWP", {40, top - 144});
    rollLabel = addColumn("xilianhou", "nextComNumLabWP", {416, top - 144});
    // The slide moves this label, so its home is noted for hideRoll to restore.
    rollPlace = rollLabel->getPosition();
    addLabel(this, LL("tishiwanjiadiyudangqianshuxingzhi"),
             {.size = 16, .color = kHintColour, .width = 300, .align = TextHAlignment::CENTER}, {283, 120});
    addWashButton();
}

Label* WashPane::addColumn(const char* headingKey, const char* numberName, const Vec2& topLeft) {
    Sprite* plate = addPicture(this, "img_ui/treasure/Strengthen/btn_1.png", topLeft, kAtTopLeft);
    addLabel(plate, LL(headingKey), kHeadingLook, middleOf(plate));
    // The bottom middle of the plate: one of 100 by 30 with its corner at (40, 500) gives (90,
    // 470), which puts the number at y = 430.
    const Vec2 foot = topLeft + Vec2(middleOf(plate).x, -plate->getContentSize().height);
    addPicture(this, "img_ui/treasure/Strengthen/line_1.png", foot, kAtTop);
    addLabel(this, LL("suijishuxing"), kColumnLook, foot - Vec2(0, 18));
    // The number belongs to the pane and not to the plate, so both columns share one coordinate
    // space and the slide can aim at the other label's position.
    Label* number = addLabel(this, "", kColumnLook, foot - Vec2(0, 40));
    number->setName(numberName);
    return number;
}

void WashPane::addWashButton() {
    // The fixed price holds on the strengthen page; the transform page replaces it with the one
    // from the menu table.
    costGoods = kGold;
    costAmount = kStrengthenPageGold;
    if (isOnTransformPage()) {
        std::map<int, int> washCostMap =
            CellText::getSeidData(menuText(vxData->m_jTreasureMenu, kWashFunction, "useGood"));
        // Key 0 holds the goods and key 1 the amount. A missing key reads as 0.
        costGoods = washCostMap[0];
        costAmount = washCostMap[1];
    }
    Sprite* icon = isOnTransformPage() ? priceIcon(costGoods) : uiPicture("img_ui/actor_info/icon7.png");
    addPriceButton(this, "img_ui/treasure/Strengthen/text_10.png", icon, [this] {
        clickConfirm();
    }).amount->setString(IntToStringEx(costAmount));
}

// --- showing --------------------------------------------------------------------

void WashPane::updateWPElemShow(int change) {
    // A slide still under way must end here, or its last step would write the older total over the
    // new one.
    rollLabel->stopAllActions();
    hideRoll();
    HistoryGoods* treasure = chosenTreasure();
    showInSlot(slot, treasure);
    const std::string total = IntToStringEx(treasure ? treasure->getAllRandomAttr() : 0);
    currentLabel->setString(total);
    // Without a treasure or a change, only the current column is filled and the roll stays hidden.
    if (!treasure || change == 0) return;

    rollLabel->setVisible(true);
    if (change < 0) {
        rollLabel->setTextColor(Color4B(Color3B::RED));
        // A refused roll arrives negated: -35 is shown as 35, in red, while the current column
        // keeps its total.
        rollLabel->setString(Fmt(LL("diyudangqianshuxingzhi"), -change));
        return;
    }
    rollLabel->setTextColor(Color4B(kEnoughColour));
    rollLabel->setString(total);
    // The model already holds the new values here. With 120 before and 150 now, the left column
    // shows 120 until the 150 has slid onto it, and then takes over that number.
    currentLabel->setString(IntToStringEx(change));
    // The total is captured by value, because this runs a second after the method has returned.
    const auto arrive = [this, total] {
        hideRoll();
        currentLabel->setString(total);
    };
    rollLabel->runAction(
        Sequence::create(MoveTo::create(kSlideSeconds, currentLabel->getPosition()), CallFunc::create(arrive)));
}

void WashPane::hideRoll() {
    rollLabel->setVisible(false);
    rollLabel->setPosition(rollPlace);
}

// --- washing --------------------------------------------------------------------

// The strengthen page neither shows the price again nor checks it.
void WashPane::clickConfirm() {
    if (!chosenTreasure()) return toast(LL("qxzyrldbw"));
    askToSpend(this, LL("niquedingxilian"), isOnTransformPage() ? costGoods : 0, costAmount, [this] {
        // The stock is counted when the player agrees, not when the question opens, as it may have
        // changed in between.
        if (isOnTransformPage() && history->getGoodsCount(costGoods) < costAmount) {
            toast(LL("cailiaobuzu"));
            return false;
        }
        sendWash();
        return true;
    });
}

void WashPane::sendWash() {
    // The choice may have been cleared while the question was open.
    if (!chosenTreasure()) return;
    const std::string netId = chosenTreasure()->getNetIdS();
    // The reply carries the id that was sent, so it changes that treasure even if the player has
    // chosen another since.
    ITools::getInstance()->call("goodClear", NetForm::ofPlayer().add("id", netId), this,
                                [this, netId](const Json::Value& result) { onWashed(netId, result); },
                                {.tag = "Treasure_goodClear"});
}

void WashPane::onWashed(const std::string& netId, const Json::Value& result) {
    // The reply is booked first, so that this happens even when the treasure is no longer owned.
    bookReply(result);
    HistoryGoods* treasure = findOwnedTreasure(netId).goods;
    if (!treasure) return;
    // This must be read before the loop overwrites the attributes, as it is the number the slide
    // starts from.
    const int formerTotal = treasure->getAllRandomAttr();
    const bool isKept = jsonInt(result, "statu") != 0;
    const Json::Value& values = jsonMember(result, "randomAttr");
    int rolled = 0;
    for (int kind = 0; kind < HistoryGoods::kRandomAttrs; ++kind) {
        // Kinds that the reply leaves out keep their values.
        if (jsonMember(values, kRandomAttrNames[kind]).isNull()) continue;
        const int value = jsonFigure(values, kRandomAttrNames[kind]);
        // The first value other than 0 stands for the roll: 0, 35, 12 gives 35.
        if (rolled == 0) rolled = value;
        if (isKept) treasure->setGoodsRandomAttr(kind, value);
    }
    // The wearer is refreshed only after the loop, when the treasure has its new values.
    if (isKept)
        refreshWearer(netId);
    else
        toast(LL("suijishuxingzhidiyuweigaibain"), News::good);
    // A kept roll over a former total of 0 passes 0, so the new total appears without a slide.
    updateWPElemShow(isKept ? formerTotal : -rolled);
}
