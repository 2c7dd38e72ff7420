// Items, their types, and what the bag does with them.
#pragma once

#include "data/GoodsItem.h"
#include "data/TableMap.h"

struct ItemType {
    uint16_t itid = 0;
    int16_t typeid_ = 0;
    int16_t itfun = 0;
    uint16_t itpos = 0; // slot: 0 accessory, 1 weapon, 2 armour, 3 none (consumed), 4 outfit
    std::string itname;
    std::string itpos_name;
};

// An item of the handbook.
struct AtlasData {
    int type = 0; // family
    int star = 0;
    int good_id = 0;
    std::string name;
    std::string info;
};

// How far the effects of one jewel may raise hp, atk, int, def, burst and fortune.
struct JewelSeidLimitData {
    int no = 0;
    IntMap limits; // in that order, from 0
};

// What using an item from the bag does.
struct BagUseList {
    int goodId = 0;
    IntMap list;      // goods inside
    int level_to = 0; // strengthen level that it gives at once
    int levelMin = 0; // or the levels at which it gives one more
    int levelMax = 0;
};

struct FaceData {
    int hero = 0;
    std::string info;
};

struct FaceBgData {
    int facebg = 0;
    int itid = 0; // goods that unlock the frame, 0 for none
    std::string info;
};

struct JewelryItem {
    int good_id = 0;
    int jewelry_lv = 0;
    int consume = 0;
};

struct JewelryAddAttrData {
    int protect_lv = 0;
    int jewelry_lv = 0;
    IntMap attr_plus_seid;
};

struct ItemTables {
    RecordMap<ItemType> m_mItemType;
    IntMap m_mJobItemTypeIds; // running number to the types that jobs may or may not carry
    RecordMap<GoodsItem> m_mGoodsItem;
    GroupMap m_mGoodsIdsByItid; // sets of goods ids
    GroupMap m_mGoodsIdsByUeid;
    IntMap m_mPlainGoodsKind1; // gear without special effects
    IntMap m_mPlainGoodsKind2;
    IntMap m_mPlainGoodsKind4;
    TableMap<int, RecordMap<AtlasData>> m_mAtlasData; // family, star
    GroupMap m_mAtlasTypeByGoods;                     // goods, star: family
    TextMap m_mAtlasInfo;
    RecordMap<JewelSeidLimitData> m_mJewelSeidLimit;
    RecordMap<BagUseList> m_mBagUseList;
    RecordMap<FaceData> m_mFaceData; // by place in the file
    IntMap m_mFacePosByHero;
    RecordMap<FaceBgData> m_mFaceBgData;
    RecordMap<JewelryItem> m_mJewelryItem;
    RecordMap<JewelryAddAttrData> m_mJewelryAddAttr;
    GroupMap m_mGoodsSelect; // choice box: offered goods with their amounts

    void getItemType();
    void getDicItem();
    void getJewelLimitData();
    void getCanUseItem();
    void getJewelryData();
    void getJewelryProtectData();
    void getGoodsSelectData();

    // Whether an item is used up; with the flag whether it is one for use in battle.
    bool isConsume(int itemId, bool anyType999) const;
    std::string getItemImgTexture(int itemId) const;
    void InitGoodAttrInfo();

private:
    void getHandbook();
};
