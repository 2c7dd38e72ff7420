/*
 * Switches the panes of the workshop page by function number and supplies them with lists of
 * materials. A menu choice is translated to a function, whose pane is made unless it is already
 * current. A tap on a treasure takes a longer way: elemCallBack notes its net id and opens the
 * item's dialog, and the dialog's answer comes back to RunFunction, which toggles that id in the
 * pane.
 */
#include "screens/treasure_making/TreasureTransformLayer.h"

#include "core/ChessApplication.h"
#include "model/HistoryGoods.h"
#include "model/LoginInfo.h"
#include "screens/items/ConsumeInfoLayer.h"
#include "screens/items/GoodsInfoDialogLayer.h"
#include "screens/treasure_making/ArtificePane.h"
#include "screens/treasure_making/CastingPane.h"
#include "screens/treasure_making/DecomposePane.h"
#include "screens/treasure_making/DrawingMakePane.h"
#include "screens/treasure_making/FragmentPane.h"
#include "screens/treasure_making/InheritPane.h"
#include "screens/treasure_making/MakePane.h"
#include "screens/treasure_making/OperationMenuLayer.h"
#include "screens/treasure_making/PowerMakePane.h"
#include "screens/treasure_making/SpiritWillPane.h"
#include "screens/treasure_making/SynthesisPane.h"
#include "screens/treasure_making/TreasureAddAttrNode.h"
#include "screens/treasure_making/TreasureEquUpStarNode.h"
#include "screens/treasure_making/TreasureLevelUpNode.h"
#include "screens/treasure_making/WashPane.h"
#include "screens/treasure_strengthening/TreasureComposeNode.h"
#include "screens/treasure_strengthening/TreasureStrengthenNewNode.h"

namespace {

constexpr int kLastLinkedEntry = 6;
constexpr int kComposeGuideStep = 14;
constexpr int kFirstSortedStar = 5, kLastSortedStar = 8;

} // namespace

bool TreasureTransformLayer::init() {
    if (!initFrame(OperationMenuLayer::create(this))) return false;
    // The order matters: initElemShow hangs its pieces on nodes of the frame, and showFrame uses
    // those pieces without a null check, so the first pane comes last.
    initElemShow();
    return showPane(kLevelUpFunction);
}

// --- the switch -----------------------------------------------------------------

WorkshopPane* TreasureTransformLayer::makePane(int function) {
    switch (function) {
    case kMakeFunction: return MakePane::create(this);
    case kComposeFunction: return SynthesisPane::create(this);
    // These three share one pane class, which is told by the number which of them it serves.
    case kDecomposeFunction:
    case kResetFunction:
    case kSQDecomposeFunction: return DecomposePane::create(this, function);
    case kFragmentFunction: return FragmentPane::create(this);
    case kDrawingFunction: return DrawingMakePane::create(this);
    case kPowerMakeFunction: return PowerMakePane::create(this);
    case kInheritFunction: return InheritPane::create(this);
    case kCastingFunction: return CastingPane::create(this);
    case kWashFunction: return WashPane::create(this);
    case kArtificeFunction: return ArtificePane::create(this);
    case kEnchantFunction: return TreasureAddAttrNode::create(this);
    case kSpiritWillFunction: return SpiritWillPane::create(this);
    case kLevelUpFunction: return TreasureLevelUpNode::create(this);
    case kUpStarFunction: return TreasureEquUpStarNode::create(this);
    case kComposePaneFunction: return TreasureComposeNode::create(this);
    case kStrengthenFunction: return TreasureStrengthenNewNode::create(this);
    default: return nullptr;
    }
}

void TreasureTransformLayer::setCurFunction(int menuIndex, int childIndex) {
    const int function = functionInMenu(menu->getTable(), {menuIndex, childIndex}, menuIndex + 1);
    // Choosing the current function again keeps its pane as it is. If a new pane cannot be shown,
    // neither the guide nor the child choice is touched.
    if (function != getCurFunction() && !showPane(function)) return;
    if (function == kComposeFunction && !history->loginInfo->getCurGuideState(kComposeGuideStep))
        history->loginInfo->setCurGuideState(kComposeGuideStep);
    // This runs even when the function is unchanged, so that another child entry with the same
    // function still reaches the pane.
    getCurPane()->chooseChild(childIndex);
}

void TreasureTransformLayer::setStrengthMenuState(int state) {
    // States outside 1 to 6 are ignored, and the current pane stays.
    if (state < 1 || state > kLastLinkedEntry) return;
    setCurFunction(state, 0);
    selectInMenu(state, 0);
}

// --- the lists ------------------------------------------------------------------

TreasureList TreasureTransformLayer::materialsOf(int function) {
    const IntMap wanted = function == kLevelUpFunction ? vxData->m_mExpItem : IntMap(allRecipeMaterials(function));
    TreasureList materials;
    // The amount in the table plays no part, only what the player owns: 3 pieces give an entry
    // with 3, none gives no entry. Positions therefore shift when a material runs out.
    for (const auto& [goodsId, amount] : wanted)
        if (const int owned = history->getConsumeNum(goodsId); owned > 0) appendEntry(materials, {goodsId, owned});
    return materials;
}

void TreasureTransformLayer::sortGoodList() {
    const auto rankOf = [](const TreasureTransformData& entry) {
        const HistoryGoods* treasure = entry.getPtrGoods();
        return std::tuple(treasure->getStrengLv(), treasure->getItId(), treasure->getGoodsId());
    };
    // The lists are filled afresh before sorting, so the order always starts from current data.
    reinputData();
    for (auto& [star, list] : treasureDataMap) {
        // Lists of other stars keep the order and the indexes that reinputData gave them.
        if (star < kFirstSortedStar || star > kLastSortedStar) continue;
        // The strengthen level outweighs the rest: (10, 2, 500) comes before (9, 8, 900). Equal
        // entries keep their former order.
        std::stable_sort(list.begin(), list.end(),
                         [&](const auto& one, const auto& other) { return rankOf(one) > rankOf(other); });
        // Indexes must follow the new order, because a cell's tag is made from the index and
        // elemCallBack finds the entry by it.
        for (int index = 0; index < std::ssize(list); ++index) list[index].setIndex(index);
    }
}

void TreasureTransformLayer::elemCallBack(Ref* element) {
    const auto* pane = dynamic_cast<MakingPane*>(getCurPane());
    const auto* node = dynamic_cast<Node*>(element);
    if (!pane || !node) return;
    // Tags start at 1, so tag 1 means index 0.
    const int function = getCurFunction(), index = node->getTag() - 1;
    if (function == kMakeFunction || function == kFragmentFunction) {
        // The list is made again at the tap and may be shorter than the one on screen, hence the
        // range check before the index is used.
        const TreasureList materials = materialsOf(function);
        if (index >= 0 && index < std::ssize(materials))
            openScreen(ConsumeInfoLayer::create(materials[index].getGoodsId(), true));
        return;
    }
    const TreasureTransformData* entry = findEntry(treasureDataMap, pane->getStar(), index);
    HistoryGoods* treasure = entry ? entry->getPtrGoods() : nullptr;
    if (!treasure) return;
    tappedId = entry->getNetId();
    const std::vector<std::string> chosen = pane->chosenIds();
    // A treasure already among the chosen ones is reported to the dialog as not free.
    const bool isFree = std::count(chosen.begin(), chosen.end(), tappedId) == 0;
    // Resetting asks the treasure itself, decomposing refuses those marked dianfeng, and for every
    // other function the second test is true at once, so the attribute is not read.
    const bool fits = function == kResetFunction ? treasure->enableReworked()
                                                 : function != kDecomposeFunction || !treasure->getGoodAttr()->dianfeng;
    openScreen(GoodsInfoDialogLayer::create(treasure, this, entry->getEquipmentActorId(), isFree, fits));
}

void TreasureTransformLayer::RunFunction(int answer) {
    // The pane is fetched anew, since another one may be current by the time the dialog answers.
    // One that is not a MakingPane ignores the answer.
    auto* pane = dynamic_cast<MakingPane*>(getCurPane());
    if (pane && answer == GoodsInfoDialogLayer::kSelectAsked && !tappedId.empty()) pane->toggle(tappedId);
}
