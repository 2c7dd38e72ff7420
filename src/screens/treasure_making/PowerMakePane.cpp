/*
 * Takes a fusion from the choice of materials to the request. takeGroups receives the materials,
 * drops the effects they no longer offer and, once the set is complete, opens the chooser, whose
 * answer comes back through takeAdditions. askToMake lets the base go on only after that answer,
 * and SendNetRequest then sends both. The steps share chosen, keyed by slot, and powerSeidMap,
 * keyed by column; powerSeidChosen says whether the answer still fits the materials.
 */
#include "screens/treasure_making/PowerMakePane.h"

#include "core/ChessApplication.h"
#include "model/HistoryGoods.h"
#include "net/NetForm.h"
#include "screens/treasure_making/Workshop.h"
#include "screens/treasure_strengthening/EnchantParts.h"
#include "screens/treasure_strengthening/EnchantTableViewLayer.h"
#include "screens/treasure_strengthening/TreasureSelectGoodsTableView.h"
#include "ui/generals/SeidElemSprite.h"
#include "ui/goods/ItemIconParts.h"
#include "ui/goods/TreasureBoxSprite.h"

namespace {

// Enchantments are kept under the levels of their places, and those have been raised.
// A column takes the effect under either.
constexpr struct { int level, raisedLevel; } kColumns[kInheritedEnchantments] = {{6, 10}, {12, 20}, {15, 30}};

constexpr Vec2 kHintPlace{283, 140}, kPanelPlace{283, 80};
constexpr float kColumnStep = 187, kColumnInset = 12, kTouchedColumnWidth = 184, kIconShift = 116;

} // namespace

// --- layout ---------------------------------------------------------------------

void PowerMakePane::initElemShow() {
    for (const Vec2& place : kRingPlaces) {
        slots.push_back(addTreasureSlot(this, place, false));
        // The tag is the slot's number, 0 to 4, and its key in chosen.
        slots.back()->setTag(static_cast<int>(slots.size()) - 1);
        slots.back()->setScale(kNarrowSlotScale);
    }
    addProductSlot();
    addLabel(this, LL("qxzyjcdfm"), {.size = 16, .color = kHintColour, .anchor = kAtBottom}, kHintPlace);
    powerTouchArea = addPicture(this, "img_ui/treasure/new/1/pic_1.png", kPanelPlace, kAtBottom);
    powerTouchArea->setName("powerTouchArea");
    for (int column = 0; column < kInheritedEnchantments; ++column) addColumn(column);
    listenToTaps(powerTouchArea, [this](Touch* touch) { tapPanel(touch); });
}

void PowerMakePane::addColumn(int column) {
    // The columns begin at 12, 199 and 386.
    const float x = kColumnStep * column + kColumnInset;
    addLabel(powerTouchArea, enchantSlotTitle(column), {.size = 16, .color = {220, 155, 94}, .anchor = kAtBottomLeft},
             {x, 30});
    Label* name = addLabel(powerTouchArea, "", {.size = 16, .color = {229, 229, 229}, .anchor = kAtLeft}, {x, 18});
    name->setName(Fmt("goldNumLab%d", column));
    SeidElemSprite* icon = uiAdd(powerTouchArea, SeidElemSprite::create(1, 0.7f, 0),
                                 {x + kIconShift, middleOf(powerTouchArea).y}, kAtLeft);
    icon->setName(Fmt("seid%d", column));
    columns.push_back({name, icon});
}

void PowerMakePane::startAnew() {
    powerSeidChosen = false;
    powerSeidMap.clear();
    MakingPane::startAnew();
}

void PowerMakePane::refreshShow() {
    showSlots();
    for (int column = 0; column < kInheritedEnchantments; ++column) {
        // Looks before it reads, because the brackets would add an entry of 0 for an empty column,
        // and the chooser is given this map.
        const int seidId = powerSeidMap.contains(column) ? powerSeidMap[column] : 0;
        const Seid* seid = seidId > 0 ? vxData->m_mSeid[seidId] : nullptr;
        columns[column].name->setString(seid ? seid->sename : "");
        shrinkToWidth(columns[column].name, kIconShift);
        columns[column].icon->setIconTrue(seid ? seid->img : 0);
    }
    page->getConfirmButton()->setEnabled(isComplete());
}

// --- the materials --------------------------------------------------------------

void PowerMakePane::touchTreasureBoxCallBack(TreasureBoxSprite* slot) {
    page->reinputData();
    // The types in the other slots, for the chooser. The touched slot's own type is left out,
    // since its material may be replaced by another of that type.
    std::map<int, int> takenTypes;
    for (const auto& [other, netId] : chosen)
        if (const HistoryGoods* treasure = other == slot->getTag() ? nullptr : findOwnedTreasure(netId).goods)
            takenTypes[treasure->getItId()] = 1;
    openScreen(TreasureSelectGoodsTableView::create(page->getTreasures(), this, function, star, chosenIndexes(star),
                                                    takenTypes, slot->getTag()));
}

void PowerMakePane::takeGroups(const TreasurePickGroups& picked) {
    // The picks are the whole new set, not an addition. Only the group of this pane's star counts,
    // and an index without an entry leaves its slot empty.
    chosen.clear();
    if (const auto ofStar = picked.find(star); ofStar != picked.end())
        for (const auto& [index, slot] : ofStar->second)
            if (const TreasureTransformData* entry = findEntry(page->getTreasures(), star, index))
                chosen[slot] = entry->getNetId();
    // Comes before refreshShow, which draws the kept effects, and before the chooser, which starts
    // with them selected.
    dropSeidsNotOffered();
    refreshShow();
    if (isComplete()) openSeidChooser(0);
}

// --- the enchantments -----------------------------------------------------------

std::map<int, std::map<int, int>> PowerMakePane::offeredSeids() const {
    std::map<int, std::map<int, int>> offered;
    for (const std::string& netId : listedIds()) {
        const HistoryGoods* treasure = findOwnedTreasure(netId).goods;
        if (!treasure) continue;
        const IntMap seids(treasure->getEnchantSeidArr());
        for (int column = 0; column < kInheritedEnchantments; ++column) {
            const int seid = std::max(seids[kColumns[column].level], seids[kColumns[column].raisedLevel]);
            // The size so far is the next position, so a material with nothing here leaves no gap:
            // effects 7, none and 9 become 0 to 7 and 1 to 9. An effect that two materials bring
            // is listed twice.
            if (seid > 0) offered[column].emplace(static_cast<int>(offered[column].size()), seid);
        }
    }
    return offered;
}

// An effect leaves with the material that brought it.
void PowerMakePane::dropSeidsNotOffered() {
    auto offered = offeredSeids();
    const size_t dropped = std::erase_if(powerSeidMap, [&](const auto& kept) {
        // For a column without offers this adds an empty list to the local copy; none_of is true
        // for it, so the kept effect goes.
        const std::map<int, int>& seids = offered[kept.first];
        return std::none_of(seids.begin(), seids.end(), [&](const auto& one) { return one.second == kept.second; });
    });
    // One lost effect is enough to make askToMake open the chooser again.
    if (dropped > 0) powerSeidChosen = false;
}

void PowerMakePane::tapPanel(const Touch* touch) {
    if (!isShownWhole(powerTouchArea) || !isTouched(powerTouchArea, touch)) return;
    // Whole column widths count: x = 200 gives 200 / 184, so column 1. From 552 on the result is
    // 3, which is no column.
    const int column =
        static_cast<int>(powerTouchArea->convertToNodeSpace(touch->getLocation()).x / kTouchedColumnWidth);
    if (column >= kInheritedEnchantments) return;
    if (!isComplete()) return toast(LL("cailiaobuzu"));
    openSeidChooser(column);
}

void PowerMakePane::openSeidChooser(int column) {
    // Columns count from 0 here, but the chooser is given them from 1.
    EnchantTableViewLayer* chooser = EnchantTableViewLayer::create(this, offeredSeids(), column + 1);
    chooser->setSelectedList(powerSeidMap);
    openScreen(chooser);
}

void PowerMakePane::takeAdditions(const std::map<int, int>& seids) {
    // Set even when the answer is empty, so accepting without a change counts as a choice.
    powerSeidChosen = true;
    // Merged and not replaced, because only changed columns arrive and the others must keep
    // theirs.
    for (const auto& [column, seid] : seids) powerSeidMap[column] = seid;
    refreshShow();
}

// --- making ---------------------------------------------------------------------

void PowerMakePane::askToMake() {
    if (powerSeidChosen)
        MakingPane::askToMake();
    else
        openSeidChooser(0);
}

void PowerMakePane::SendNetRequest() {
    const IntMap seids(powerSeidMap);
    const NetForm form = NetForm::ofPlayer()
                             .add("ids", netIdListText(listedIds()), kRawJson)
                             .add("attach", Fmt("[%d,%d,%d]", seids[0], seids[1], seids[2]), kRawJson);
    send("lwsqCompound", form, "Treasure_lwsqCompound");
}
