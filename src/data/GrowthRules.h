// Figures of a general's growth that no table holds. The screens and the server share them.
#pragma once

inline constexpr int kTopQuality = 5, kTopSpecialQuality = 8;

// Of each ability a general reads so many training books for every step of his quality.
inline constexpr int kBooksOfAQuality = 20;
inline constexpr int kBookPrice = 200; // in gold, for one that the player lacks

// Special generals pay a multiple for the first levels and the first stages of their gear.
constexpr int gearLevelFactor(bool isSpecial, int nextLevel) { return isSpecial && nextLevel <= 5 ? 5 : 1; }
constexpr int gearStageFactor(bool isSpecial, int nextStage) { return isSpecial && nextStage <= 12 ? 5 : 1; }
