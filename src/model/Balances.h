// The balances that goods ids stand for: who gains such goods gains no item.
#pragma once

class History;

struct Balance {
    int goodsId;
    const char* member; // that holds its total in replies
    int (*get)(const History&);
    void (*set)(History&, int total);
};

enum { kVipExp = 5004, kArenaCoin = 5010 };

const std::vector<Balance>& allBalances();
// Null for goods that are kept.
const Balance* findBalance(int goodsId);

// Balances and what only exists as a number of the account are never kept as goods.
inline bool isKeptGoods(int goodsId) { return (goodsId < 5001 || goodsId > 5010) && !findBalance(goodsId); }
