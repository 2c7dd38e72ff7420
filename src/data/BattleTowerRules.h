// The figures of the battle tower that its screen and the local server both count with.
#pragma once

#include "data/GameIds.h"

// Floor n is the war of this id + n.
inline constexpr int kBattleTowerBase = 8000;
// Last week's climb can be swept, but for so many of its highest floors.
inline constexpr int kUnsweptFloors = 10;

inline bool hasTowerBonus(int goodsId, int vipLevel) {
    constexpr int kBonusVipLevel = 9;
    return vipLevel >= kBonusVipLevel && goodsId != kVipExp && goodsId != kLordExp;
}
inline int withTowerBonus(int goodsId, int count, int vipLevel) {
    return hasTowerBonus(goodsId, vipLevel) ? count + count / 2 : count;
}
