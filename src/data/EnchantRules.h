// The rules of enchanting that stand in no table. The workshop shows them, and the local
// server goes by them.
#pragma once

// The strengthen level that opens each slot of a treasure. It is also the slot's key among
// the treasure's enchantments, and its "pos" in requests.
inline constexpr int enchantSlotLevels[] = {10, 20, 30, 35, 40};
inline constexpr int kEnchantSlots = 5;

struct EnchantTicket {
    int goodsId;
    int silver;
    int greaterPercent = 0; // how often its roll is of the slot's greater effects
    int choosesSlots = 0;   // on so many slots, from the first on, the player names the effect

    bool chooses() const { return choosesSlots > 0; }
    bool fits(int slot) const { return !chooses() || slot < choosesSlots; }
};

// In the order in which they are listed.
inline constexpr EnchantTicket kEnchantTickets[] = {
    {.goodsId = 5201, .silver = 50000, .greaterPercent = 10},
    {.goodsId = 5202, .silver = 300000, .greaterPercent = 45},
    {.goodsId = 5203, .silver = 1000000, .greaterPercent = 100},
    {.goodsId = 5393, .silver = 2000000, .choosesSlots = 3},
    {.goodsId = 5477, .silver = 3000000, .choosesSlots = kEnchantSlots},
};
