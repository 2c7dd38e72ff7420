#pragma once

#include <map>
#include <string>

class GoodsItem;
struct ConsumeElem;
struct GoodsElem;

// An item that somebody owns: in the bag, in a general's slot, or a copy that a screen
// made for itself. Slots always hold one: test with isGoods(), not with null.
class HistoryGoods {
public:
    enum { kRandomAttrs = 5 };

    HistoryGoods() = default;
    explicit HistoryGoods(int goodsId);
    explicit HistoryGoods(HistoryGoods* other); // all but its wearer
    explicit HistoryGoods(GoodsElem* record);
    explicit HistoryGoods(ConsumeElem* record);
    HistoryGoods(const HistoryGoods&) = default;

    void setGoods(int goodsId);
    void setGoods(HistoryGoods* other);              // the wearer stays
    void setSGoods(int goodsId, int heroId, int ce); // the same instance becomes another item
    void setNull();
    void clear() { wearer = -1; }

    // --- what it is -------------------------------------------------------
    bool isGoods() const { return good != nullptr; }
    bool isConsume() const;
    bool isTreasure() const;
    bool isAssist() const;
    bool isOnly() const;
    int getGoodsId() const { return goodsId; }
    std::string getNetIdS() const { return netId; }
    GoodsItem* getGoodAttr() const { return good; }
    int getGoodsSort() const { return goodsSort; }
    void setGoodsSort(int key) { goodsSort = key; }
    int GetGoodsType() const; // 1, 2, 4 treasures, 16 consumable, 256 outfit
    int GetServerGoodsType() const;
    int getItId() const;
    int GetGoodsStar() const;
    int GetUIStar() const;
    int GetUIBgFrame() const;
    int getImageId() const;
    int GetHeroId() const; // the general that it stands for
    std::string GetGoodsName(int count) const;
    std::string GetAttributeInfo() const;
    std::map<int, int> getSeid() const;
    bool EnableEquip(int heroId) const;

    // --- growth -----------------------------------------------------------
    int getLevel() const { return level; }
    void setLevel(int value) { level = value; }
    int GetMaxLv() const;
    bool GetLvIsMax() const { return level >= GetMaxLv(); }
    int getGoodsExp() const { return goodsExp; }
    void setGoodsExp(int value) { goodsExp = value; }
    bool addGoodsExp(int gained); // whether the level rose
    int GetNetStrengGoodsId() const;
    int GetNetStrengExGoodsId() const;
    int getStrengLv() const { return strengLv; }
    void setStrengLv(int value) { strengLv = value; }
    int getTreasureLv() const { return treasureLv; }
    void setTreasureLv(int value) { treasureLv = value; }
    int getTreasureExp() const { return treasureExp; }
    void setTreasureExp(int value) { treasureExp = value; }
    int getTatter() const { return tatter; }
    void setTatter(int value) { tatter = value; }
    int getGoodCE() const { return goodCE; }
    void setGoodCE(int value) { goodCE = value; }
    int getReworkedNum() const { return reworkedNum; }
    void setReworkedNum(int value) { reworkedNum = value; }
    int getBoxId() const { return boxId; }
    std::map<int, int> getStrSeidArr() const { return strSeids; }
    void setStrSeidArr(std::map<int, int> seids) { strSeids = std::move(seids); }
    std::map<int, int> getEnchantSeidArr() const { return enchantSeids; }
    void setEnchantSeidArr(std::map<int, int> seids) { enchantSeids = std::move(seids); }
    int getAllRandomAttr() const;
    void setGoodsRandomAttr(int kind, int value) { randomAttrs[kind >= 0 && kind < kRandomAttrs ? kind : 0] = value; }
    int getCanReworkNum() const;
    bool enableReworked() const;

    // --- what it gives ----------------------------------------------------
    int GetGoodsAtk() const;
    int GetGoodsInts() const;
    int GetGoodsDef() const;
    int GetGoodsBurst() const;
    int GetGoodsFortune() const;
    int GetGoodsHp() const;
    int GetGoodsMp() const;
    int GetPrimaryAbility() const; // what its type raises

    int goodsId = -1;
    std::string netId; // the server's name of the instance
    GoodsItem* good = nullptr;
    int goodsSort = 0; // higher first
    int level = 1;
    int goodsExp = 0; // 0 to 100 to the next level
    int strengLv = 0;
    std::map<int, int> strSeids;        // strengthen level to effect
    std::map<int, int> enchantSeids;    // enchant level to effect
    int randomAttrs[kRandomAttrs] = {}; // attack, intelligence, defence, burst, fortune
    int treasureLv = 0;
    int treasureExp = 0;
    int reworkedNum = 0; // times reset
    int tatter = 0;      // 1 broken
    int boxId = 0;
    int goodCE = 0;
    int wearer = -1; // hero id, below 1 in the bag

private:
    // As the treasure tables number them.
    enum Attribute { health = 1, attack, intelligence, defence, burst, fortune };

    int grown(int base, float growth) const;
    int attribute(Attribute kind) const;
};
