// The rules of making treasures that stand in no table. The workshop shows them, and the
// local server goes by them.
#pragma once

#include <span>
#include <vector>

// Types of net_general_compose.
inline constexpr int kFragmentRecipes = 98, kMakeRecipes = 99;
inline constexpr int kDrawingSilver = 1000000;
inline constexpr int kPowerMaterials = 5;
inline constexpr int kInheritedEnchantments = 3; // the first places of a treasure

// The gold for resetting a treasure that has been reset so often.
int reworkPrice(int reworked);

// --- drawings -------------------------------------------------------------

// The "type" of a material that is paid from a count; every other is a treasure to be picked.
inline constexpr int kPlainMaterialType = 997;
// The "itid" of a material that stands for any treasure of a kind, which its "type" names.
inline constexpr int kAnyOfKindItem = 996;

// code: below 10 a kind of item, to 99 an item type plus 10, then a goods id.
bool fitsDrawing(int code, int goodsId, int type, int itid);

// --- decomposing ----------------------------------------------------------

struct DecomposeOutcome {
    struct Material {
        int goodsId, count;
    };
    int chance;             // in percent
    std::vector<int> stars; // of each treasure that it yields
    std::vector<Material> materials{};
};

inline constexpr int kDecomposeTables = 7;

// What a treasure of so many stars may become, the best first. Empty outside 1 to 7.
std::span<const DecomposeOutcome> decomposeOutcomes(int star);
