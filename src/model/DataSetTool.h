#pragma once

class DataSet;

// What a choice of goods is for.
enum class DataSetType {
    ACTOR_EFFECT = 0, // a general's special effect
    TREASURE_STRENGTHEN = 1,
    TREASURE_LEVEL_UP = 2,
    TREASURE_CASTING = 3,
    TREASURE_COMPOSE = 4,
    TREASURE_ENCHANT = 5,
    GOODS_SELECT_ITEM = 6, // one thing out of a box
};

// The goods that the player may choose from, one set for each kind of choice. The sets
// hold no more than the choice; a new player record forgets them all.
class DataSetTool {
public:
    static DataSetTool* getInstance();

    // As the player's goods are now. Null for a box, which needs its goods id.
    DataSet* generateDataSet(DataSetType type);
    // Always a new set; null, and none left, for everything but a box.
    DataSet* generateDataSet(DataSetType type, int goodsId);
    DataSet* getDataSet(DataSetType type) const; // null until there is one
    void clearAll();

private:
    DataSet* keep(DataSetType type, DataSet* made);

    std::map<DataSetType, RefPtr<DataSet>> sets;
};
