#pragma once

#include "server/ServerFunctions.h"

// What a shop sells as one unit.
struct Ware {
    int goodsId = 0; // 0: the shop has no such ware
    int count = 1;
    int currency = 0; // a goods id
    int price = 0;    // at least 1: without one it is not sold
    int limit = 0;    // of units; 0: none
};

// Takes the price of so many units and gives them; the result has the goods, the new balances
// and under "consume" a price in items. `bought` counts the units by goods id, and is the
// member of the record that lasts as long as the limit. False when it has refused the call.
bool sellWare(ServerCall& call, const Ware& ware, int units, Json::Value& bought, Json::Value& result);
int unitsBought(const Json::Value& bought, int goodsId);

// As an item, worn or not, or counted.
bool ownsGoods(const Json::Value& player, int goodsId);
