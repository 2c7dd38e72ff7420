#pragma once

class HistoryGoods;

// Something that the player may use in the workshop: a treasure that he owns, or so many of
// a material. A treasure is held by its net id, so an entry may outlive it.
class TreasureTransformData {
public:
    TreasureTransformData() = default;
    TreasureTransformData(int materialId, int owned) : goodsId(materialId), consumeNum(owned) {}
    TreasureTransformData(const HistoryGoods& treasure, int wearerHeroId);

    int getIndex() const { return index; } // in its list
    void setIndex(int value) { index = value; }
    int getGoodsId() const { return goodsId; }
    int getConsumeNum() const { return consumeNum; }
    void setConsumeNum(int value) { consumeNum = value; }
    int getEquipmentActorId() const { return equipmentActorId; } // a hero id, 0 in the bag
    const std::string& getNetId() const { return netId; }
    // Null for a material, and for a treasure that is gone.
    HistoryGoods* getPtrGoods() const;
    bool getIsSelect() const { return isSelect; } // lies in a slot of its page
    void setIsSelect(bool value) { isSelect = value; }

private:
    int index = -1;
    int goodsId = 0;
    int consumeNum = 0;
    int equipmentActorId = 0;
    std::string netId;
    bool isSelect = false;
};

// An entry's index is its place in the list.
using TreasureList = std::vector<TreasureTransformData>;
// By the stars that the treasures show; 0 for a page that keeps all in one list.
using TreasureGroups = std::map<int, TreasureList>;

void appendEntry(TreasureList& list, TreasureTransformData entry);
// Null where there is none.
const TreasureTransformData* findEntry(const TreasureGroups& groups, int group, int index);

// All that the generals wear and the bag holds, but outfits. In each list what is worn comes
// first, and then the higher sort key.
TreasureGroups ownedTreasuresByStar();

struct OwnedTreasure {
    HistoryGoods* goods = nullptr; // null: the player has none of that name
    int wearerHeroId = 0;          // 0 in the bag
};
OwnedTreasure findOwnedTreasure(const std::string& netId);
// By their generals' places in the roster, then by slot.
std::vector<OwnedTreasure> wornTreasures();
// Those of one sort key keep their order.
void sortByFallingKey(std::vector<OwnedTreasure>& treasures);
