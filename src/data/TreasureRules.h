// The figures of casting, washing and refining, which the game and its server must agree on.
#pragma once

#include <algorithm>
#include <iterator>

// The strengthen levels at which a treasure gains a cast effect. Records list the effects in this order.
inline constexpr int kCastingLevels[] = {6, 12, 18, 24, 30, 35, 40};
inline constexpr int kCastingRows = std::size(kCastingLevels);

inline int reachedCastingRows(int strengthenLevel) {
    return static_cast<int>(std::upper_bound(kCastingLevels, std::end(kCastingLevels), strengthenLevel) -
                            kCastingLevels);
}

inline constexpr int kCastingStone = 5019;
inline constexpr int kCastingSilver = 400000;
inline constexpr int kMostCastingLocks = 3;
inline constexpr int kCastingStonesByLocks[kMostCastingLocks + 1] = {5, 10, 15, 25};
// Gold for each lock. The transform page, which takes tickets, asks more than the strengthen page.
inline constexpr int kTransformLockPrice = 500, kStrengthenLockPrice = 100;

// In the order of HistoryGoods::randomAttrs; also the columns of dic_item.
inline constexpr const char* kRandomAttrNames[] = {"atk", "ints", "def", "burst", "fortune"};

inline constexpr int kArtificeStone = 5134;
inline constexpr int kLastRefiningLevel = 5;
inline constexpr int kConsumeOfArtificeStone = 5000; // in the refining table
