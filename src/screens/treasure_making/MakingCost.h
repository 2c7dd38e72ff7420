// What the making functions of the workshop cost.
#pragma once

struct MakingOrder {
    int function = 0;
    int star = 1;                  // of the materials; for fragments the recipe's stage
    int count = 1;                 // how many are made at once
    int ticked = 0;                // kinds of treasure that are left out
    std::optional<int> reworked{}; // how often the chosen treasure has been reset
};

// By the confirmation's keys for gold and silver.
std::map<int, int> getMaskGoodsSpend(const MakingOrder& order);
// The gold for leaving one kind out.
int exclusionPrice(const MakingOrder& order);
// The counted goods that making and fragments use up: goods id to amount.
std::map<int, int> recipeMaterials(const MakingOrder& order);
// The same for one piece, of all the function's recipes together.
std::map<int, int> allRecipeMaterials(int function);
