// How equipment and treasures grow: levels, strengthening, refining and stars.
#pragma once

#include "data/TableMap.h"

// What a treasure of one star and type needs to rise to the next star.
struct EquUpStarConsumeData {
    int consumeId1 = 0;
    int consumeNum1 = 0;
    int consumeId2 = 0;
    int consumeNum2 = 0;
    int star = 0;
    int type = 0;
};

// A strengthen level: what the attempt to reach it costs, its odds and what it gives.
struct NetStrengthen {
    int str_lv = 0;
    GroupMap consume;       // goods id and amount in each group
    IntMap special_consume; // goods id and amount that save the level, then those that save the item
    GroupMap extra_consume; // on top for peak treasures
    int pct = 0;
    int maintain_pct = 0;
    int down_pct = 0;
    int lock_pct = 0;
    IntMap fail;
    int plus = 0;       // percent that this level adds to the attributes
    int extra_plus = 0; // and for peak treasures
    int allPlus = 0;    // with all levels before it
    int allExtraPlus = 0;

    // Percent that an item of this level has gained in all.
    int getAllPlus(int itemId) const;
};

// A step of a refining chain: the item of the next row is what this one turns into.
struct NetRefiningData {
    int no = 0;
    int good_id = 0;
    int consume = 0; // price of getting here from the row before
    int refining_lv = 0;
    std::string name;
};

struct StrengthenTables {
    TableMap<int, RecordMap<EquUpStarConsumeData>> m_mEquUpStarConsume; // star, type
    IntMap m_mEquipUpSealConsume;                                       // level to its price
    RecordMap<NetStrengthen> m_mNetStrengthen;
    RecordMap<NetRefiningData> m_mNetRefining;
    IntMap m_mRefiningNoByGoods;
    GroupMap m_mStarExpList;  // star: experience that each treasure level takes, from 0
    GroupMap m_mStarAttrList; // star: attribute points that each treasure level gives
    IntMap m_mStarExpValue;
    IntMap m_mStarStrengthenLimit;

    void getDicEuqUpStarDatas();
    void getNetEquipUpSealConsume();
    void getNetStrengthen();
    void getNetRefining();
    void getStarData();
};
