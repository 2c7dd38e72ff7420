/*
 * Shows the panes for raising a treasure's level and stars, the number picker and the repair
 * window. Most states open the workshop with a function and a treasure id; the rest go a step
 * further and act on the opened pane as the player would.
 */
#include "core/ChessApplication.h"
#include "gallery/Workshop.h"
#include "screens/treasure_making/ExpItemTableView.h"
#include "screens/treasure_making/TreasureLevelUpNode.h"
#include "screens/treasure_making/TreasureRepairLayer.h"
#include "screens/treasure_strengthening/TreasureFunLayer.h"

namespace {

// The ids are chosen for their condition: 108 can still be raised, 104 is at its full level and
// 110 is broken.
constexpr int kPlainTreasure = 108, kFullTreasure = 104, kBrokenTreasure = 110;

Layer* withSpareTreasures() {
    TreasureFunLayer* workshop = workshopAt({kLevelUpFunction, {kPlainTreasure}});
    // The pane must already have its treasure, which workshopAt puts in, before the materials are
    // chosen for it.
    static_cast<TreasureLevelUpNode*>(workshop->getCurPage()->getCurPane())->autoChoose();
    return workshop;
}

void openNumberPicker() {
    TreasureFunLayer* workshop = workshopAt({kLevelUpFunction, {kPlainTreasure}});
    openScreen(workshop);
    // Stands in for a tap on the first material. The workshop is opened before the notice is
    // posted, so the picker comes up over it.
    NotificationCenter::getInstance()->postNotification(kExpItemTappedNotice, findChildNode("expElem0", workshop));
}

// Turns the id into an owned treasure and hands over its goods; the list from treasuresOf needs at
// least one entry.
Layer* repair() { return TreasureRepairLayer::create(findOwnedTreasure(treasuresOf({kBrokenTreasure}).at(0)).goods); }

const Gallery::Page levelUp("TreasureLevelUpNode",
                            {workshopState("未选", {kLevelUpFunction}), Gallery::screen("自动选择", withSpareTreasures),
                             workshopState("满级", {kLevelUpFunction, {kFullTreasure}})});
const Gallery::Page grid("ExpItemTableView", {workshopState("材料", {kLevelUpFunction, {106}})});
const Gallery::Page numberPicker("NumSelectLayer", {Gallery::action("数量", openNumberPicker)});
const Gallery::Page upStar("TreasureEquUpStarNode", {workshopState("未选", {kUpStarFunction}),
                                                     workshopState("已选", {kUpStarFunction, {kFullTreasure}})});
const Gallery::Page repairPage("TreasureRepairLayer", {Gallery::screen("修复", repair)});

} // namespace
