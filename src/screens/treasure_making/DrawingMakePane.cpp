/*
 * Shows the nine material slots of a chosen drawing and forges from them. The drawing arrives
 * through wield; a tap on a slot for a treasure notes it in drawingSlot and opens the picker,
 * whose answer takePicks files under that slot. refreshShow checks the slots one after another and
 * enables the confirm button once all have what they need. The reply to the request is booked by
 * forged, which then uses up the placed treasures and starts the animation.
 */
#include "screens/treasure_making/DrawingMakePane.h"

#include "core/ChessApplication.h"
#include "data/MakingRules.h"
#include "model/HistoryGoods.h"
#include "model/JsonFields.h"
#include "net/ITools.h"
#include "screens/treasure_making/DrawingAnimature.h"
#include "screens/treasure_making/DrawingTableViewLayer.h"
#include "screens/treasure_making/Workshop.h"
#include "screens/treasure_strengthening/TreasureSelectGoodsTableView.h"
#include "ui/goods/TreasureBoxSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kSlots = 9, kColumns = 3;
constexpr int kMainSlot = 0;
constexpr Vec2 kFirstSlotPlace{213, 285}, kGridPlace{283, 215}, kLinePlace{283, 82};
constexpr float kSlotStep = 70, kSlotScale = 0.92f;
constexpr float kDrawingDrop = 10, kTitleDrop = 73;
constexpr int kIdleStyle = 1, kMaterialStyle = 3;
constexpr int kMainLook = 1, kOtherLook = 2;
constexpr int kFoldedFrom = 10000;
constexpr int kUnknownItemStar = 7, kPeakStar = 8;

// Serves both as the star shown on an empty slot and as the group the picker opens with. An item
// marked dianfeng counts as 8 whatever its own star, and an unknown one as 7.
int starToPick(int goodsId) {
    const GoodsItem* item = vxData->m_mGoodsItem[goodsId];
    if (!item) return kUnknownItemStar;
    return item->dianfeng ? kPeakStar : item->star;
}

} // namespace

// --- layout ---------------------------------------------------------------------

void DrawingMakePane::initElemShow() {
    Sprite* banner = addPicture(this, "img_ui/treasure/new/1/frame_2.png", kBannerPlace, kAtTop);
    const Vec2 top(middleOf(banner).x, banner->getContentSize().height);
    drawingBox =
        uiAdd(banner, TreasureBoxSprite::create(kMaterialStyle, 0, false), top - Vec2(0, kDrawingDrop), kAtTop);
    drawingBox->setName("drawingBoxSp");
    drawingBox->setScale(kNarrowSlotScale);
    drawingBox->setCallback([this](Ref*) { touchTreasureBoxDrawingCallBack(); });
    title = addLabel(banner, "", {.color = kHintColour, .anchor = kAtTop}, top - Vec2(0, kTitleDrop));
    title->setName("titleLabel");

    addPicture(this, "img_ui/treasure/new/1/cont_6.png", kGridPlace);
    for (int n = 0; n < kSlots; ++n) addMaterialSlot(n);
    addPicture(this, "img_ui/treasure/fumo/line_2.png", kLinePlace);
}

void DrawingMakePane::addMaterialSlot(int n) {
    // Fills the grid row by row, downwards: slot 5 is column 2 of row 1, so it lies at 213 + 140,
    // 285 - 70.
    const Vec2 place = kFirstSlotPlace + Vec2(n % kColumns, -(n / kColumns)) * kSlotStep;
    TreasureBoxSprite* slot = uiAdd(this, TreasureBoxSprite::create(kMaterialStyle, 0, false), place);
    slot->setName(Fmt("treasureBoxSp%d", n));
    slot->setScale(kSlotScale);
    slot->setCallback([this, n](Ref*) { touchDrawingCallBack(n); });
    // slots and amounts grow together, so that one index fits both.
    slots.push_back(slot);
    amounts.push_back(
        addLabel(slot, "", {.size = 14, .outline = Color4B::BLACK, .anchor = kAtBottom}, {middleOf(slot).x, 2}));
    amounts.back()->setName(Fmt("goodsConsumeLab%d", n));
}

void DrawingMakePane::startAnew() {
    // Cleared ahead of the base call, so that whatever it does already finds no drawing.
    drawing = 0;
    drawingSlot = -1;
    MakingPane::startAnew();
}

void DrawingMakePane::refreshShow() {
    const DrawingSynthesisData* design = vxData->m_mDrawingData[drawing];
    if (design)
        drawingBox->updateTBoxShow(drawing, 1);
    else
        drawingBox->setIsNULL();

    // A slot without a need passes as satisfied, so without a design all nine would pass. Starting
    // from false keeps the button disabled then.
    enough = design != nullptr;
    // &= does not stop at the first slot that falls short, so the remaining ones are still drawn.
    for (int n = 0; n < kSlots; ++n) enough &= showMaterial(n, design ? design->need[n] : IntMap());
    title->setString(LL(!design ? "xuanzetuzhi" : enough ? "tuzhidazao2" : "tuzhidazao"));
    page->getConfirmButton()->setEnabled(enough);
}

bool DrawingMakePane::showMaterial(int n, const IntMap& need) {
    TreasureBoxSprite* slot = slots[n];
    // Key 0 holds the goods id and key 1 the amount. An empty map marks a slot that the drawing
    // does not use.
    const int goodsId = need[0], needed = need[1];
    slot->setIsStyle(need.empty() ? kIdleStyle : kMaterialStyle);
    // The slots are used again for every drawing, so the marks of the former one are wiped before
    // anything new is shown.
    slot->updateDrawingShow(0, 0);
    slot->setIsNULL();
    // touchDrawingCallBack reads this tag back to find the picker's group.
    slot->setTag(goodsId);
    amounts[n]->setVisible(needed > 1);
    if (need.empty()) return true;

    slot->updateTBoxShow(goodsId, 1);
    const bool isCovered = needed <= 1 || showCost(amounts[n], goodsId, needed, kFoldedFrom);
    const GoodsItem* item = vxData->m_mGoodsItem[goodsId];
    if (!item || item->type == kPlainMaterialType) return isCovered;

    // Null when nothing was picked for the slot, and also when the picked treasure is no longer
    // owned. Either way the slot is masked and counts as unfilled.
    HistoryGoods* placed = chosen.contains(n) ? findOwnedTreasure(chosen[n]).goods : nullptr;
    const int look = n == kMainSlot ? kMainLook : kOtherLook;
    // Decides what the picker will be asked for: an item that stands for any of its kind passes
    // its type, others their goods id. The main slot passes the goods id in both cases.
    slot->setGoodsTag(n != kMainSlot && item->itid == kAnyOfKindItem ? item->type : goodsId);
    slot->updateDrawingShow(look, look);
    slot->setIsMaskSp(!placed);
    if (placed)
        slot->updateTBoxShow(placed);
    else
        slot->updateStarShow(starToPick(goodsId));
    return isCovered && placed;
}

// --- choosing -------------------------------------------------------------------

void DrawingMakePane::touchTreasureBoxDrawingCallBack() {
    std::map<int, int> owned;
    // The size before the insertion is the next position, so positions run from 0 without gaps:
    // owning the second and fourth drawings gives 0 and 1.
    for (const auto& [goodsId, design] : vxData->m_mDrawingData)
        if (history->getConsumeNum(goodsId) > 0) owned.emplace(static_cast<int>(owned.size()), goodsId);
    if (owned.empty()) return toast(LL("meiyoutuzhi"));
    openScreen(DrawingTableViewLayer::create(owned, this));
}

void DrawingMakePane::wield(int goodsId) {
    drawing = goodsId;
    drawingSlot = -1;
    // The former picks belonged to the slots of another drawing.
    choose({});
}

void DrawingMakePane::touchDrawingCallBack(int n) {
    TreasureBoxSprite* slot = slots[n];
    // Without a goods tag there is no treasure to pick, and the tap shows information instead.
    if (slot->getGoodsTag() < 1) return slot->addInfoLayer();
    // Set before the picker opens, because takePicks has no other way to know the slot.
    drawingSlot = n;
    page->reinputData();
    const int group = starToPick(slot->getTag());
    openScreen(TreasureSelectGoodsTableView::create(page->getTreasures(), this, function, group, TreasurePicks(),
                                                    chosenIndexes(group), slot->getGoodsTag()));
}

void DrawingMakePane::takePicks(int group, const TreasurePicks& picked) {
    const std::vector<std::string> netIds = pickedIds(group, picked);
    // One treasure per slot, so only the first pick counts. An empty answer leaves the former
    // choice in place.
    if (!netIds.empty() && drawingSlot >= 0) chosen[drawingSlot] = netIds.front();
    refreshShow();
}

// --- forging --------------------------------------------------------------------

void DrawingMakePane::SendNetRequest() {
    std::string others;
    // Joins net id and goods id into JSON pairs: treasures a and b with goods ids 12 and 15 become
    // {"a":12,"b":15}. The main slot is left out, since it travels as makeGoodId, and so are
    // treasures that are no longer owned.
    for (const auto& [n, netId] : chosen)
        if (const HistoryGoods* treasure = n == kMainSlot ? nullptr : findOwnedTreasure(netId).goods)
            others += Fmt("%s\"%s\":%d", others.empty() ? "" : ",", netId, treasure->getGoodsId());
    const NetForm form = NetForm::ofPlayer()
                             .add("makeID", drawing)
                             .add("makeGoodId", chosen.contains(kMainSlot) ? chosen[kMainSlot] : "")
                             .add("otherGoodsObj", "{" + others + "}", kRawJson);
    ITools::getInstance()->call("makeGoods", form, this,
                                [this, used = chosenIds()](const Json::Value& result) { forged(used, result); },
                                {.tag = "Treasure_MakeGoods"});
}

void DrawingMakePane::forged(const std::vector<std::string>& used, const Json::Value& result) {
    const WorkshopGains gains = bookReply(result);
    // The reply tells what is left, so the counts are overwritten and not reduced.
    for (const auto& [goodsId, left] : jsonIds(jsonMember(result, "specialGoods")))
        history->consumableCounts[goodsId] = left;
    useUp(used);
    openScreen(DrawingAnimature::create(gains, function));
}
