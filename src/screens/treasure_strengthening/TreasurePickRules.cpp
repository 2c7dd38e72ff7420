/*
 * Decides for each function of the workshop what the picker shows and accepts. offersTab opens or
 * closes a star group, candidates filters a group through lists and listsTreasure, barOf marks
 * entries that are shown but cannot be had, and canPick and refusalOf judge a single entry.
 * Nothing here changes the picks; the caller passes them in. Lists are answered as indexes, so the
 * caller's list must stay the same while they are in use.
 */
#include "screens/treasure_strengthening/TreasurePickRules.h"

#include "data/MakingRules.h"
#include "data/TreasureRules.h"
#include "model/HistoryGoods.h"

namespace {

constexpr int kFirstPeakGroup = 7;
constexpr int kTopPeak = 5;
constexpr int kLevelThatGoesAlone = 15;

// Full means that the level has reached the number of rows in the group's experience list: with 10
// rows, level 10 is full and 9 is not.
bool isAtFullLevel(const HistoryGoods& treasure, int group) {
    return treasure.getTreasureLv() >= std::ssize(vxData->m_mStarExpList[group]);
}

} // namespace

bool TreasurePickRules::isOneOf(std::initializer_list<int> functions) const {
    return std::find(functions.begin(), functions.end(), function) != functions.end();
}

bool TreasurePickRules::offersTab(int tab) const {
    // Depends on the order of the function numbers: those up to the old strengthening, decomposing
    // excepted, stay in the group they were opened with. Opened with group 0 they go on to the
    // switch.
    if (openingGroup != 0 && function <= kOldStrengthenFunction && function != kDecomposeFunction) return false;
    switch (function) {
    case kMeltFunction: return tab < 8;
    case kWashFunction: return tab > 6;
    // Of tabs 1 to 9 this leaves 3 to 6 and 8.
    case kArtificeFunction: return tab > 2 && tab != 7 && tab != 9;
    case kSQDecomposeFunction: return tab > 7;
    case kComposeMaterialFunction: return openingGroup == 0;
    case kStrengthenFunction: return openingGroup != 0;
    case kRepairFunction: return tab == openingGroup;
    default: return true;
    }
}

bool TreasurePickRules::lists(const TreasureTransformData& entry, int group) const {
    const GoodsItem* item = vxData->m_mGoodsItem[entry.getGoodsId()];
    if (!item) return false;
    switch (function) {
    case kDrawingFunction: return fitsDrawing(drawingCode, item->good_id, item->type, item->itid);
    case kPowerMakeFunction:
        return item->dianfeng == kTopPeak && !item->lingwei && item->shenqi == 1 && !usedTypes.count(item->itid);
    // With a goods id given, only entries of those goods that are not yet selected are listed.
    case kOldStrengthenFunction: return onlyGoods < 1 || (entry.getGoodsId() == onlyGoods && !entry.getIsSelect());
    case kArtificeFunction:
    case kSQDecomposeFunction: return vxData->m_mRefiningNoByGoods.count(entry.getGoodsId());
    case kUpStarFunction: return item->canLevelUp && item->nextgood3 > 0;
    case kLevelUpFunction:
    case kRepairFunction: return item->canLevelUp;
    case kCastingFunction:
    case kEnchantFunction:
    case kComposePaneFunction:
    case kComposeMaterialFunction:
    case kLevelTicketFunction:
    case kStepTicketFunction: {
        // These functions work on a treasure's own level, so an entry without a HistoryGoods is
        // left out.
        const HistoryGoods* treasure = entry.getPtrGoods();
        return treasure && listsTreasure(*treasure, group);
    }
    default: return true;
    }
}

bool TreasurePickRules::listsTreasure(const HistoryGoods& treasure, int group) const {
    const GoodsItem& item = *treasure.getGoodAttr();
    // Only the two ticket cases use this row; without one they list nothing.
    const BagUseList* use = vxData->m_mBagUseList[ticket];
    const int level = treasure.getStrengLv();
    switch (function) {
    case kComposePaneFunction: return item.compose > 0 && item.lingwei != 1 && isAtFullLevel(treasure, group);
    case kComposeMaterialFunction:
        return (!item.dianfeng || item.dianfeng == kTopPeak) && isAtFullLevel(treasure, group) &&
               treasure.netId != mainTreasure;
    // The level ticket excludes its target: with level_to 10, a treasure at 9 is listed and one at
    // 10 is not. The step ticket includes both of its bounds.
    case kLevelTicketFunction: return use && level < use->level_to;
    case kStepTicketFunction: return use && level >= use->levelMin && level <= use->levelMax;
    default: return reachedCastingRows(level) > 0;
    }
}

std::vector<int> TreasurePickRules::candidates(const TreasureList& list, int group) const {
    std::vector<int> indexes;
    for (int index = 0; index < std::ssize(list); ++index)
        if (lists(list[index], group)) indexes.push_back(index);
    // Barred entries move behind the others, and the order within both parts is kept. Decomposing
    // needs this only from the peak groups on.
    if (function == kResetFunction || (function == kDecomposeFunction && group >= kFirstPeakGroup))
        std::stable_partition(indexes.begin(), indexes.end(),
                              [&](int index) { return barOf(list[index]) == PickBar::none; });
    return indexes;
}

// Only drawing, resetting and decomposing bar anything. The last two look at the treasure itself,
// so a plain material passes.
PickBar TreasurePickRules::barOf(const TreasureTransformData& entry) const {
    if (function == kDrawingFunction && usedIndexes.count(entry.getIndex())) return PickBar::usedElsewhere;
    const HistoryGoods* treasure = isOneOf({kResetFunction, kDecomposeFunction}) ? entry.getPtrGoods() : nullptr;
    if (!treasure) return PickBar::none;
    if (function == kResetFunction) return treasure->enableReworked() ? PickBar::none : PickBar::cannotReset;
    return treasure->getGoodAttr()->dianfeng ? PickBar::cannotDecompose : PickBar::none;
}

bool TreasurePickRules::canPick(const TreasureTransformData& entry, const TreasurePicks& picked) const {
    if (barOf(entry) != PickBar::none) return false;
    const HistoryGoods* treasure = entry.getPtrGoods();
    const bool goesAlone =
        function == kOldStrengthenFunction && treasure && treasure->getStrengLv() >= kLevelThatGoesAlone;
    // The entry's own pick is skipped, so something already picked does not stand in its own way.
    // A treasure at strengthening level 15 cannot join another pick, and in power making a slot
    // that holds a different index is taken.
    for (const auto& [index, value] : picked)
        if (index != entry.getIndex() && (goesAlone || (function == kPowerMakeFunction && value == powerSlot)))
            return false;
    return true;
}

const char* TreasurePickRules::refusalOf(const TreasureTransformData& entry, int group) const {
    const HistoryGoods* treasure = entry.getPtrGoods();
    if (!treasure) return nullptr;
    // The level is tested first, so a treasure that is both below full level and damaged is
    // refused for its level.
    const bool needsFullLevel = isOneOf({kUpStarFunction, kComposePaneFunction, kComposeMaterialFunction});
    if (needsFullLevel && !isAtFullLevel(*treasure, group)) return "bwwddmjtj";
    const bool needsWhole =
        needsFullLevel || isOneOf({kCastingFunction, kEnchantFunction, kLevelUpFunction, kStrengthenFunction});
    return needsWhole && treasure->getTatter() == 1 ? "shbwbkcz" : nullptr;
}
