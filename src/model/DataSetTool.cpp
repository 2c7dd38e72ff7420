/*
 * Creates the sets of goods and owns them by type through the RefPtr in sets. A ticket set that is
 * already kept is refreshed in place, so its pointer stays the same, while a call with a goods id
 * throws the old set away. New sets pass through keep, which fills them before it stores them.
 */
#include "model/DataSetTool.h"

#include "model/TicketDataSets.h"

namespace {

DataSet* makeTickets(DataSetType type) {
    switch (type) {
    case DataSetType::ACTOR_EFFECT: return new ActorEffectGoldTicketDataSet;
    case DataSetType::TREASURE_STRENGTHEN: return new TreasureStrenghenSilverTcketDataSet;
    case DataSetType::TREASURE_LEVEL_UP: return new TreasureLevelUpSilverTicketDataSet;
    case DataSetType::TREASURE_CASTING: return new TreasureCastingSilverTicketDataSet;
    case DataSetType::TREASURE_COMPOSE: return new TreasureComposeSilverTicketDataSet;
    case DataSetType::TREASURE_ENCHANT: return new TreasureEnchantSilverTicketDataSet;
    // A box ends here when its goods id is not given; keep then stores nothing and hands the null
    // on.
    default: return nullptr;
    }
}

} // namespace

DataSetTool* DataSetTool::getInstance() {
    static auto* instance = new DataSetTool;
    return instance;
}

DataSet* DataSetTool::generateDataSet(DataSetType type) {
    DataSet* known = getDataSet(type);
    if (!known) return keep(type, makeTickets(type));
    known->updateDataSet();
    return known;
}

DataSet* DataSetTool::generateDataSet(DataSetType type, int goodsId) {
    // Emptied before it is dropped, since whoever retained the set still holds it after the erase.
    if (DataSet* known = getDataSet(type)) known->clearDataSet();
    sets.erase(type);
    return type == DataSetType::GOODS_SELECT_ITEM ? keep(type, new GoodsSelectItemDataSet(goodsId)) : nullptr;
}

DataSet* DataSetTool::keep(DataSetType type, DataSet* made) {
    if (!made) return nullptr;
    made->generateDataSet();
    sets[type] = made;
    // Gives up the reference that came with new, which leaves the map as owner. Before the
    // assignment above, this would delete the object.
    made->release();
    return made;
}

DataSet* DataSetTool::getDataSet(DataSetType type) const {
    const auto found = sets.find(type);
    return found == sets.end() ? nullptr : found->second.get();
}

void DataSetTool::clearAll() {
    for (const auto& [type, set] : sets) set->clearDataSet();
    sets.clear();
}
