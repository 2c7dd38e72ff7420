// The treasure workshop: its menus, recipes, prices and tickets, and the protection
// that strengthened gear gives a general.
#pragma once

#include "data/TableMap.h"

// Generals and goods that merge into another general.
struct SpiritWill {
    int heroid = 0;
    IntMap target_hero;
    int target_item_id_1 = 0;
    int target_item_id_2 = 0;
    int target_item_count_1 = 0;
    int target_item_count_2 = 0;
};

// Prices for each item, by star.
struct NetTreasureCompose {
    int id = 0;
    int compose_silver = 0;
    int decompose_silver = 0;
    int exclude_gold = 0; // for leaving a kind of item out
};

struct EnchantListData {
    int no = 0;
    int img = 0;
    int lv = 0; // of the five places of an item, from 1
    int seid = 0;
    std::string name;
    std::string description;
};

// A drawing and what it takes to make its item.
struct DrawingSynthesisData {
    int no = 0;
    int paper_id = 0;
    int good_id = 0;
    GroupMap need; // goods id and amount for each of nine places
};

struct StrengthenAddHpData {
    int protect_lv = 0;
    int strengthen_lv = 0; // of a general's three items together
    int hp_plus_seid = 0;
};

struct WorkshopTables {
    RecordMap<SpiritWill> m_mSpiritWill;
    RecordMap<NetTreasureCompose> m_mNetTreasureCompose;
    RecordMap<EnchantListData> m_mEnchantList;
    RecordMap<DrawingSynthesisData> m_mDrawingData; // by the drawing's goods id
    IntMap m_mTreasureLevelUpAttr;                  // item type: attribute, HP is 1
    GroupMap m_mTreasureComposeCost;                // star: prices
    RecordMap<StrengthenAddHpData> m_mArtifactProtectData;

    // Menus as their files have them.
    Json::Value m_jTreasureMenu;
    Json::Value m_jStrengthenMenu;
    Json::Value m_jArtifactProtectMenu;

    // Tickets: goods id to what it takes off the price.
    IntMap m_mGoldTicketReduce; // a general's special effect
    IntMap m_mStrengthenTicketReduce;
    IntMap m_mPromotionTicketReduce; // treasure levels
    IntMap m_mCastTicketReduce;
    IntMap m_mComposeTicketReduce;
    IntMap m_mEnchantTicketReduce;

    void getSpiritWill();
    void getNetTreasureCompose();
    void getEnchantListData();
    void getDrawingData();
    void loadTreasureMenu();
    void loadStrengthenMenu();
    void getTreasureLevelUp();
    void getTreasureCanLevel();
    void getTreasureComposeCost();
    void getArtifactProtectMenu();
    void getArtifactProtectData();
    void getCoinTicketData();
};
