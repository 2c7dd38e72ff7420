#include "model/Balances.h"

#include "model/History.h"
#include "model/PlayerInfo.h"

const std::vector<Balance>& allBalances() {
    static const std::vector<Balance> balances = {
        {5001, "gold", [](const History& state) { return state.getGold(); },
         [](History& state, int n) { state.setGold(n); }},
        {5002, "silver", [](const History& state) { return state.getMoney(); },
         [](History& state, int n) { state.setMoney(n); }},
        {5003, "jadeSeal", [](const History& state) { return state.getJadeSeal(); },
         [](History& state, int n) { state.setJadeSeal(n); }},
        {kVipExp, "vip", [](const History& state) { return state.playerInfo->getVIPTotalExp(); },
         [](History& state, int n) { state.setVipExp(n); }},
        {5008, "guildCoin", [](const History& state) { return state.getGuildCoin(); },
         [](History& state, int n) { state.setGuildCoin(n); }},
        {kArenaCoin, "arenaCoin", [](const History& state) { return state.getPvpCoin(); },
         [](History& state, int n) { state.setPvpCoin(n); }},
        {5087, "countryCoin", [](const History& state) { return state.countryCoin; },
         [](History& state, int n) { state.countryCoin = n; }},
        {5205, "gloriousCoin", [](const History& state) { return state.getGlory(); },
         [](History& state, int n) { state.setGlory(n); }},
    };
    return balances;
}

const Balance* findBalance(int goodsId) {
    for (const Balance& balance : allBalances())
        if (balance.goodsId == goodsId) return &balance;
    return nullptr;
}
