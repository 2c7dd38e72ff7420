// What the server lists for the activity hub and the welfare hub: both read the same form.
#pragma once

#include "data/ActivityTypes.h"
#include "screens/shops/ActiveNewPlayerData.h"

// Some of one kind of goods: a reward, a price or a prize.
struct ActiveGoods {
    int goodID = 0;
    int count = 0;
    int id = 0; // of a prize, from 1; prizes stand in the order of their ids
    int odd = 0;
    int level = 0;
    int type = 0; // above 0: only with the pass, or by the offer's own rule
};

// What the players on some ranks get.
struct ActiveRankReward {
    int firstRank = 0, lastRank = 0;
    std::vector<ActiveGoods> goods;
};

// One row of an activity: a step with its reward, an offer, an exchange, or a pool of prizes.
struct ActiveElemGoodsData {
    int gid = 0; // the row, from 1, as claims name it
    std::string title;
    std::string payName; // the product of a row that costs money
    std::string msg;
    int price = 0;  // what must be reached, or the price; money in hundredths
    int time = 0;   // how often it can be had
    int number = 0; // of draws that it takes
    int heroId = 0, heroLv = 0;
    int img = 0;
    int goodID = 0;              // what a draw costs,
    std::vector<int> consumeArr; // and how much of it, the first draw first
    std::vector<ActiveGoods> goods, selectOne, consume;
    std::vector<int> goodsIds; // of a box: what may be in it
    std::vector<ActiveRankReward> rankGoods;
};

// A prize of the lucky turntable.
struct ActiveTurntableData {
    int goodID = 0;
    int count = 0;
    int id = 0;
    bool isBig = false;
    bool isReceive = false; // won already
};

// An entry of a hub's list. Its panel may change what it holds; the hub keeps it.
struct ActiveElemData {
    int type = 0;
    int activeId = 0;
    int titleIMG = 0, contentIMG = 0;
    std::string titleStr, contentSTR;
    int64_t endTime = 0; // in seconds of the server's clock; 0: none is known
    int specialType = 0;
    bool isRmb = false; // a row costs money
    std::vector<ActiveElemGoodsData> rows;

    // Where the list's red point comes from, in the history's redPointMap.
    int redPointKind = 0, redPointId = 0;

    // --- what only some entries have ---------------------------------------
    std::map<int, ActiveNewPlayerData> newPlayerMap; // by position
    int turnRestRound = 0;
    std::map<int, int> costMap; // of a turn of the turntable: goods id to count
    std::vector<ActiveTurntableData> prizes;
    int num = 0;                       // days signed in
    std::vector<ActiveGoods> calendar; // a day each, as the player gets it
    std::vector<ActiveGoods> today;    // what this sign-in has brought; empty when there was none

    // Null when there is no such row.
    ActiveElemGoodsData* findRow(int gid);
};

// A list of goods in a row or a reply, in the order of their ids.
std::vector<ActiveGoods> readActiveGoods(const Json::Value& holder, const char* name);

// Money, without overflow.
int hundredthsOf(int units);

// An element of "activities". inWholeUnits: its prices in money are not in hundredths.
ActiveElemData readActivity(const Json::Value& activity, bool inWholeUnits);

// The elements of "activities", those with a red point of that kind first.
std::vector<Json::Value> activitiesByRedPoint(const Json::Value& activities, int redPointKind);
