/*
 * Keeps one table that ties the goods id of each balance to the member that holds its total in
 * replies and to a getter and a setter on the game state. Whoever finds a row can read or write
 * the total without knowing whether a field, a method or the player's info holds it. The lambdas
 * capture nothing, as they are stored as plain function pointers, so the state comes in as an
 * argument.
 */
#include "model/Balances.h"

#include "data/GameIds.h"
#include "model/History.h"
#include "model/PlayerInfo.h"

const std::vector<Balance>& allBalances() {
    static const std::vector<Balance> balances = {
        {kGold, "gold", [](const History& state) { return state.getGold(); },
         [](History& state, int n) { state.setGold(n); }},
        {kSilver, "silver", [](const History& state) { return state.getMoney(); },
         [](History& state, int n) { state.setMoney(n); }},
        {kJadeSeal, "jadeSeal", [](const History& state) { return state.getJadeSeal(); },
         [](History& state, int n) { state.setJadeSeal(n); }},
        {kVipExp, "vip", [](const History& state) { return state.playerInfo->getVIPTotalExp(); },
         [](History& state, int n) { state.setVipExp(n); }},
        {kGuildCoin, "guildCoin", [](const History& state) { return state.getGuildCoin(); },
         [](History& state, int n) { state.setGuildCoin(n); }},
        {kArenaCoin, "arenaCoin", [](const History& state) { return state.getPvpCoin(); },
         [](History& state, int n) { state.setPvpCoin(n); }},
        {kCountryCoin, "countryCoin", [](const History& state) { return state.countryCoin; },
         [](History& state, int n) { state.countryCoin = n; }},
        {kGlory, "gloriousCoin", [](const History& state) { return state.getGlory(); },
         [](History& state, int n) { state.setGlory(n); }},
    };
    return balances;
}

// The pointer leads into the static table and stays valid while the program runs.
const Balance* findBalance(int goodsId) {
    for (const Balance& balance : allBalances())
        if (balance.goodsId == goodsId) return &balance;
    return nullptr;
}
