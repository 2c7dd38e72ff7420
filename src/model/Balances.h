// The balances that goods ids stand for: who gains such goods gains no item.
#pragma once

#include "data/GameIds.h"

class History;

struct Balance {
    int goodsId;
    const char* member; // that holds its total in replies
    int (*get)(const History&);
    void (*set)(History&, int total);
};

const std::vector<Balance>& allBalances();
// Null for goods that are kept.
const Balance* findBalance(int goodsId);

// Balances and what only exists as a number of the account are never kept as goods.
inline bool isKeptGoods(int goodsId) { return (goodsId < kGold || goodsId > kArenaCoin) && !findBalance(goodsId); }
