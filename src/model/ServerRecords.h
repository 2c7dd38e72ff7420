// What the server tells of one thing. A missing or wrongly typed member of a record
// leaves the default. Members are named as the records name them, unless told.
#pragma once

#include <map>
#include <string>

#include <json/json.h>

class HistoryGoods;

// An item's "sts" by the strengthen levels that hold them.
std::map<int, int> strengthenEffectsOf(const Json::Value& effects);
// Likewise its "attach".
std::map<int, int> enchantmentsOf(const Json::Value& effects);

// A jewel socket of a general. Its lines 0 to 2 each hold an effect.
struct JewelryPos {
    void loadJson(Json::Value record);
    void copyPos(JewelryPos* other) { *this = *other; }

    int goodID = 0;              // the jewel; 0 or less when empty
    std::map<int, int> seids;    // line to effect
    std::map<int, int> numbers;  // effect to its value
    std::map<int, int> stoneLvs; // effect to the jewel's level
};

// Something gained, or a count of consumables.
struct ConsumeElem {
    void loadJson(Json::Value record);

    int getGoodID() const { return goodID; }
    int getCount() const { return count; }

    int goodID = 0;
    int count = 0;
    std::string id;      // of the instance, "" for plain goods
    int reworkedNum = 0; // "m_iReworkedNum"
    int boxID = 0;
    int goodSTlv = 0;
    int CE = 0;
    int level = 1;      // "lv"
    int exp = 0;        // "EXP"
    int treasureLv = 0; // "goodExpLv" {"lv", "exp"}
    int treasureExp = 0;
    int tatter = 0;
    std::map<int, int> sts;    // strengthen level to effect; an array of the effects there
    std::map<int, int> attach; // enchant level to effect; likewise
    int RandomAttr[5] = {};    // "atk", "ints", "def", "burst", "fortune"
};

// A general. Maps are objects with numbers for names, sets are arrays.
struct HeroElem {
    void loadJson(Json::Value record);

    int getHeroID() const { return HeroID; }
    void setHeroID(int id) { HeroID = id; }
    int getCopyId() const { return CopyId; }
    void setCopyId(int id) { CopyId = id; }

    int HeroID = 0;
    int CopyId = 0; // the copied hero, when HeroID is a reserved one; set by who copies
    int lv = 0;
    int EXP = 0;
    int jobID = 0;
    int quality = 0;
    int grade = 0;
    int soulBox = 0;
    int STlv = 0;
    int CE = 0;
    int type = 0;
    int fashionState = 0;
    int postID = 0;
    std::map<int, std::map<int, int>> ownSeid;
    std::map<int, std::map<int, int>> fashionSeid;
    std::map<int, int> servantObj;
    std::map<int, int> servantSeid;
    std::map<int, int> trainBook;      // ability 0 to 4 to books
    std::map<int, int> openPassive;    // set of open ids
    std::map<int, int> equipPassive;   // position 1 to 3 to open id
    std::map<int, JewelryPos> jewelry; // by socket 0 to 4
    std::map<int, ConsumeElem> gear;   // his plain gear: slot 3 to 5; "gear" {"one", "two", "three"}
};

// An item instance.
struct GoodsElem : ConsumeElem {
    void loadJson(Json::Value record);

    int heroID = 0; // who wears it, 0 in the bag
    int type = 0;
};

// What makes a general join: the caller sets what he knows, all else stays neutral.
struct ActorJoinOwnDate {
    void setActorId(int heroId) { actorId = heroId; }
    void setLv(int value) { lv = value; }
    void setSTLv(int value) { stLv = value; }
    void setExp(int value) { exp = value; }
    void setJobID(int value) { jobID = value; }
    void setHeroCE(int value) { heroCE = value; }
    void setQuality(int value) { quality = value; }
    void setGrade(int value) { grade = value; }
    void setSoulBox(int value) { soulBox = value; }
    void setCopyActorId(int heroId) { copyActorId = heroId; }
    void setFashionVisible(int value) { fashionVisible = value; }
    void setGeneralType(int value) { generalType = value; }
    void setGoodsValue(HistoryGoods* value) { goodsValue = value; }

    int actorId = 0; // hero id
    int lv = 0;
    int stLv = 1;
    int exp = 0;
    int jobID = 0; // 0 keeps the design's
    int heroCE = 0;
    int quality = 0;
    int grade = 0;
    int soulBox = 0;
    int copyActorId = 0;
    int fashionVisible = 0;
    int generalType = 0;
    int postId = 0;
    HistoryGoods* goodsValue = nullptr;
    std::map<int, std::map<int, int>> ownSeid;
    std::map<int, std::map<int, int>> fashionSeid;
    std::map<int, int> servantObj;
    std::map<int, int> servantSeid;
    std::map<int, int> trainBook;
    std::map<int, int> openPassive;
    std::map<int, int> equipPassive;
    std::map<int, JewelryPos> jewelry;
    std::map<int, ConsumeElem> gear;
};

// A comment that flies over the battle.
struct BattleBarrageInfo {
    void loadJson(Json::Value record); // an object, or the plain text

    std::string nickname;
    int vipLv = 0;
    int color = 1; // 1 to 7
    std::string text;
};
