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
    int onlyGoods = 0;                // the old strengthening: 0 for all
    int ticket = 0;                   // its goods id
    int drawingCode = 0;              // of the drawing's slot, for fitsDrawing
    int powerSlot = 0;                // of power making
    std::map<int, int> usedIndexes{}; // keys: what lies in other slots of the drawing
    std::map<int, int> usedTypes{};   // keys: the item types in other slots of power making
    std::string mainTreasure{};       // the net id of what a composing is for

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
