#pragma once

#include "data/TableMap.h"

// The weather groups of a war by round, from 1. Each covers a number of rounds, often
// all of them, and is kept once.
class RoundWeather {
public:
    void add(int rounds, const IntMap& group);
    void clear() { groups.clear(); }

    const IntMap& operator[](int round) const; // empty where nothing is said
    bool count(int round) const { return !(*this)[round].empty(); }
    size_t size() const { return empty() ? 0 : static_cast<size_t>(groups.rbegin()->first); }
    bool empty() const { return groups.empty(); }

private:
    GroupMap groups; // by their last round
};

// A war: one battle stage of any mode. Which map and scenes are played, who may
// fight, how strong the enemy is and what it pays.
class NetWarInfo {
public:
    int id = 0;
    int warid = 0;
    int battleType = 0;
    int img = 0;
    int number_battle = 0;
    int map = 0;
    int number_limit = 0; // most generals of the line-up
    int number_least = 0; // fewest, 0 for 2
    int gold = 0;
    int hExp = 0;
    int x = 0;
    int y = 0;
    int levels = 0;
    int round = 0;
    int mapid = 0;
    int gk_lv = 0; // how the enemy's level follows from enemy_lv
    int difficulty = 0;
    int star_garde = 0;
    IntMap star_limit; // conditions to fulfil for one, two and three stars
    IntMap enemy_lv;
    std::string name;
    std::string describe;
    std::string explain;
    TextMap scenes; // files in the order in which they are played
    int wartype = 0;
    GroupMap reward;
    GroupMap first_reward;
    IntMap condition_war; // the war that opens this one
    int rank = 1;         // lord level needed
    IntMap week;          // days on which it is open
    int is_sweep = 0;
    int text_war_img = 0;
    std::string war_name;
    int allow_lv = 0;
    int ignore_cost = 0;
    int silverProduce = 0;
    int inventoryCeiling = 0;
    IntMap fix_hid;   // generals that the line-up must hold
    IntMap avoid_hid; // and those that it may not
    IntMap allow_hid; // when there are any, no others may join
    RoundWeather weather;
    int ownLvLimit = 0;
    int greatLv = 0;
    int active = 0;
    GroupMap bossid;
    IntMap bossIndex; // boss to his group in bossid
    IntMap bossValue;
    int bossNumberBattle = 0;
    int floor = 0;
    IntMap shuxing;
    IntMap great_hero;
    IntMap boss_skill;
    IntMap great_hero_add;
    GroupMap goodpos;
    IntMap armsLimitList;
    int armsLimit = 0;
    IntMap forbid_skill;
    int reset = 0;
};
