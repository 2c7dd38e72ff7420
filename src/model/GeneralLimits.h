// How far a general can grow, and where he wears what.
#pragma once

// His level may not pass his grade times this.
inline constexpr int kLevelsOfGrade = 20;

// What each grade adds to his command cost; the last holds for all above.
inline constexpr int kGradeCosts[] = {0, 0, 3, 5, 8, 10};
constexpr int gradeCost(int grade) {
    return kGradeCosts[std::clamp(grade, 0, static_cast<int>(std::size(kGradeCosts)) - 1)];
}

// The grades at which his three slots for effects open.
inline constexpr int kEffectSlotGrades[] = {1, 3, 5};

// Keys of HistoryActor::equipSlots. The treasures come first.
inline constexpr int kTreasureSlots = 3;
inline constexpr int kWeaponSlot = 3;
inline constexpr int kArmourSlot = 4;
inline constexpr int kAccessorySlot = 5;
