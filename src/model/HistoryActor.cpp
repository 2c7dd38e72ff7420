#include "model/HistoryActor.h"

#include "data/ChessData.h"
#include "model/ActorBuff.h"
#include "model/HistoryGoods.h"

namespace {

// What each slot takes, a bit a kind of goods.
constexpr int kSlotTypes[HistoryActor::kEquipSlots] = {1, 2, 4, 32, 64, 128, 256};

} // namespace

HistoryActor::HistoryActor() {
    for (int slot = 0; slot < kEquipSlots; ++slot) {
        slotGoodsTypes[slot] = kSlotTypes[slot];
        equipSlots[slot] = new HistoryGoods;
    }
}

HistoryActor::~HistoryActor() {
    for (const auto& [slot, item] : equipSlots) delete item;
    for (const auto& [type, buff] : buffs) delete buff;
}

void HistoryActor::init(int row) { actorId = static_cast<unsigned short>(row); }

OccupationType* HistoryActor::getOccupationType() {
    const OccupationAttr* job = vxData->m_mOccupationAttr[jobId];
    return job ? job->jobClass : nullptr;
}

int HistoryActor::getTotalAbility(int kind) {
    if (kind == 1) return pvpHp > 0 ? pvpHp : maxHp;
    if (kind == 2) return pvpMp > 0 ? pvpMp : maxMp;
    return kind == 3 ? GetActorSpeed(1) : 0;
}

int HistoryActor::getSpecialInt(int type) {
    consultedSeids[type] = 1;
    const auto found = seidMap.find(type);
    return found == seidMap.end() ? 0 : valueOf(found->second, 0);
}

std::map<int, int> HistoryActor::getSpecialMap(int type) {
    std::map<int, int> parameters;
    getSpecialMap(type, parameters);
    return parameters;
}

bool HistoryActor::getSpecialMap(int type, std::map<int, int>& parameters) {
    consultedSeids[type] = 1;
    const auto found = seidMap.find(type);
    if (found == seidMap.end()) return false;
    parameters = found->second;
    return true;
}

int HistoryActor::findJewelSeidVariableParameter(int position, int rowId) {
    const auto jewel = jewels.find(position);
    return jewel == jewels.end() ? 0 : valueOf(jewel->second.numbers, rowId);
}
