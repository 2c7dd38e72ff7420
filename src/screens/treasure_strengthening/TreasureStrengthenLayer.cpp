/*
 * Ties the older workshop page to its panes: it decides which pane serves a function, where the
 * shared confirm button stands and in what order treasures are listed. Menu rows and links both
 * come as a row and a child. setCurFunction turns these into a function, has showPane put up its
 * pane and only then chooses the child. The functions' numbers have a gap that the rows lack, so a
 * row must pass through setCurFunction before it can stand for a function.
 */
#include "screens/treasure_strengthening/TreasureStrengthenLayer.h"

#include "core/ChessApplication.h"
#include "model/HistoryGoods.h"
#include "screens/treasure_making/ArtificePane.h"
#include "screens/treasure_making/CastingPane.h"
#include "screens/treasure_making/WashPane.h"
#include "screens/treasure_strengthening/EnchantPane.h"
#include "screens/treasure_strengthening/MeltingPane.h"
#include "screens/treasure_strengthening/StrengOperationMenuLayer.h"
#include "screens/treasure_strengthening/StrengthenPane.h"
#include "screens/treasure_strengthening/StrengthenPromptLayer.h"
#include "ui/kit/TouchVeil.h"

namespace {

// The menu's rows stand for the functions from 10 on, but for this one's, which is not on this page.
constexpr int kSkippedEntry = kSQDecomposeFunction - kOldStrengthenFunction;

// The keys are the states that setStrengthMenuState takes. The entries count rows the way
// setCurFunction's select does, before the gap is added, so they are not yet offsets from
// kOldStrengthenFunction.
const std::map<int, MenuPlace> kLinks = {{1, {0, 2}}, {2, {5, 0}}, {3, {2, 0}}, {4, {3, 0}},
                                         {5, {4, 0}}, {6, {0, 3}}, {7, {1, 0}}};

// The other panes have buttons of their own.
const std::map<int, Vec2> kConfirmPlaces = {
    {kOldStrengthenFunction, {283, 38}}, {kMeltFunction, {387, 38}}, {kCastingFunction, {283, 28}}};

} // namespace

bool TreasureStrengthenLayer::init() {
    if (!initFrame(StrengOperationMenuLayer::create(this))) return false;
    menu->clickMenuSprite(0);
    setCurFunction(0, 0);
    return true;
}

void TreasureStrengthenLayer::setCurFunction(int select, int index) {
    // Rows from the gap on stand for one function further. Were the gap at 2, row 1 would stay
    // entry 1 and row 2 would become entry 3.
    const int entry = select < kSkippedEntry ? select : select + 1;
    if (showPane(functionInMenu(menu->getTable(), {entry, index}, kOldStrengthenFunction + entry)))
        getCurPane()->chooseChild(index);
}

void TreasureStrengthenLayer::setStrengthMenuState(int state) {
    const auto link = kLinks.find(state);
    // An unknown state leaves both the pane and the menu as they are.
    if (link == kLinks.end()) return;
    setCurFunction(link->second.entry, link->second.child);
    selectInMenu(link->second.entry, link->second.child);
}

void TreasureStrengthenLayer::RemoveAllParentLayer() { closeBehindNext(getParent()); }

WorkshopPane* TreasureStrengthenLayer::makePane(int function) {
    switch (function) {
    case kOldStrengthenFunction: return StrengthenPane::create(this);
    case kMeltFunction: return MeltingPane::create(this);
    case kCastingFunction: return CastingPane::create(this);
    case kWashFunction: return WashPane::create(this);
    case kArtificeFunction: return ArtificePane::create(this);
    case kEnchantFunction: return EnchantPane::create(this);
    default: return nullptr;
    }
}

void TreasureStrengthenLayer::showFrame(int function) {
    const auto place = kConfirmPlaces.find(function);
    confirmButton->setVisible(place != kConfirmPlaces.end());
    // The panes share this button, so a disabled state must not pass from one to the next.
    confirmButton->setEnabled(true);
    if (place != kConfirmPlaces.end()) confirmButton->setPosition(place->second);
    ruleButton->setVisible(function != kWashFunction);
}

void TreasureStrengthenLayer::showRules() { openScreen(StrengthenPromptLayer::create(getCurFunction())); }

// Here the higher sort key comes first, and then what lies in the bag.
TreasureGroups TreasureStrengthenLayer::listTreasures() const {
    TreasureGroups groups;
    for (const auto& [star, list] : ownedTreasuresByStar()) {
        // The key negates the sort, so the multimap's rising order puts high sorts first, and
        // false, not worn, precedes true. Sorts 30 worn, 50 worn and 30 in the bag come out as 50,
        // 30 in the bag, 30 worn. A plain map would drop treasures with equal keys.
        std::multimap<std::pair<int, bool>, TreasureTransformData> ordered;
        for (const TreasureTransformData& entry : list)
            ordered.emplace(std::pair(-entry.getPtrGoods()->getGoodsSort(), entry.getEquipmentActorId() > 0), entry);
        for (const auto& [rank, entry] : ordered) appendEntry(groups[star], entry);
    }
    return groups;
}
