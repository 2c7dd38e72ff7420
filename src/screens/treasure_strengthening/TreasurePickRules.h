// What the material picker offers, function by function.
#pragma once

#include "screens/items/TreasureFunction.h"
#include "screens/items/TreasureTransformData.h"

// Index in a list to the value of its pick: 1, or the slot of power making.
using TreasurePicks = std::map<int, int>;
using TreasurePickGroups = std::map<int, TreasurePicks>;

// Why a treasure is listed and yet cannot be had.
enum class PickBar { none, cannotReset, cannotDecompose, usedElsewhere };

struct TreasurePickRules {
    int function = kNoFunction;
    int openingGroup = 0;
    // The old strengthening: the one goods id that fits, 0 for all. Tickets: their goods id.
    // Drawings: below 10 a kind of item, to 99 an item type plus 10, then a goods id.
    // Power making: the slot.
    int code = 0;
    // Keys only. Drawings: indexes that lie in other slots. Power making: item types that do.
    std::map<int, int> excluded{};
    std::string mainTreasure{}; // the net id of what a composing is for

    bool offersTab(int tab) const;
    // The indexes of a group that are listed, in their order.
    std::vector<int> candidates(const TreasureList& list, int group) const;
    PickBar barOf(const TreasureTransformData& entry) const;
    bool canPick(const TreasureTransformData& entry, const TreasurePicks& picked) const;
    // The key of the text that refuses the entry, or null.
    const char* refusalOf(const TreasureTransformData& entry, int group) const;

private:
    bool lists(const TreasureTransformData& entry, int group) const;
    bool listsTreasure(const HistoryGoods& treasure, int group) const;
    bool isOneOf(std::initializer_list<int> functions) const;
};
