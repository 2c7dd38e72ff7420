#pragma once

#include "data/TableMap.h"

// What every item of one id has in common; an owned item is a HistoryGoods that
// points here. Read only once the tables are loaded.
class GoodsItem {
public:
    enum Kind { weapon = 1, armour = 2, accessory = 4, consumed = 16, outfit = 256 };

    // Kind and consumable flag follow from the slot of the item type.
    void InitGoodsType();

    int GetUIStar() const;    // stars to show
    int GetUIBgFrame() const; // number of the frame picture
    std::string getImgTexture() const;
    std::string GetAttributeInfo() const; // name of the item type
    std::string GetJobItem() const;       // names of the classes that may use it, "" for all
    int GetBaseAtk() const { return atk; }
    int GetBaseInts() const { return ints; }
    int GetBaseDef() const { return def; }
    int GetBaseBurst() const { return burst; }
    int GetBaseFortune() const { return fortune; }

    int good_id = 0;
    int image_id = 0;
    int itid = 0; // item type
    int se_seid = 0;
    int power = 0;
    int price = 0;
    int up_val = 0;
    int ueid = 0; // use effect, and the group of the items that share it
    int isOnlyOne = 0;
    int goodsKind = 0;
    int star = 0;   // an item without stars grows with its level
    int fit_lv = 0; // level that a general needs
    int max_lv = 0;
    int treasure = 0;
    int nextgood = 0;
    int nextgood2 = 0;
    int nextgood3 = 0;
    int stage = 0;
    int heroid = 0; // the general that it stands for
    int shizhuang = 0;
    int shenqi = 0;
    int lingwei = 0;
    float hp_up = 0; // gained with each level above the first
    float mp_up = 0;
    float atk_up = 0;
    float ints_up = 0;
    float def_up = 0;
    float burst_up = 0;
    float fortune_up = 0;
    int type = 0;
    std::string name;
    std::string info;
    std::string ueid_txt;
    int dianfeng = 0;
    int wuxing = 0;
    int stone_colour = 0;
    int stone_lv = 0;
    int canUse = 0;
    bool canLevelUp = false;
    int compose = 0;
    int newgood = 0;
    IntMap seid; // special effects by position
    IntMap suit_id;
    IntMap hid;
    IntMap itid_xz;
    IntMap no_hid;
    IntMap job_limit; // job classes that may use it, none for all
    bool consumable = false;
    IntMap buff_id;
    IntMap recover_type;
    IntMap nomal;
    int hp = 0;
    int mp = 0;
    int atk = 0;
    int def = 0;
    int ints = 0;
    int burst = 0;
    int fortune = 0;
};
