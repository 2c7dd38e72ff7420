/*
 * Saves one entry of an action to the replay file and reads it back, and answers which states the
 * entry gives. Both directions run through fixedFields, so a single field list sets the layout,
 * and the variable parts follow it in the same order on both sides. The figures of the blow, such
 * as baseDamage and the state maps, are not recorded.
 */
#include "battle/rules/ActionSingleGain.h"

#include "battle/rules/BinaryRecord.h"

namespace {

// The order of these fields is the file layout: moving, adding or dropping one shifts everything
// read after it.
template <class Record, class Entry>
void fixedFields(Record& record, Entry& e) {
    record(e.hitActor, e.shareActor, e.gain_hp, e.gain_mp, e.isGood, e.reservedFlag, e.probability);
    record(e.effect21, e.noEffect, e.effectParam29, e.effect42, e.effect39, e.effectCode, e.hitPos);
    record(e.effectValue42, e.placeX, e.placeY, e.inductActorId, e.isExtraGain);
    record(e.assault, e.assault105, e.assault113, e.drag, e.effect130);
    record(e.dash, e.dashHitActorId, e.dashPos, e.dashHitPos);
}

} // namespace

bool ActionSingleGain::HadBuffByType(int seidType, int effectTypePlusOne) const {
    const auto matches = [=](const auto& given) {
        const BuffElem* buff = vxData->m_mBuffElem[given.first];
        const Seid* effect = buff ? vxData->m_mSeid[buff->seid] : nullptr;
        // An effect_type of 0 is asked for as 1, which leaves 0 free to mean any.
        return effect && effect->type == seidType &&
               (effectTypePlusOne == 0 || effectTypePlusOne == buff->effect_type + 1);
    };
    return std::any_of(addBuff.begin(), addBuff.end(), matches) ||
           std::any_of(buffStack.begin(), buffStack.end(), matches);
}

void ActionSingleGain::saveSingleGain(DMemoryWriter* out) const {
    RecordWriter record(out);
    fixedFields(record, *this);
    record(static_cast<int>(dashCells.size()), specialSkillId);
    // The keys are dropped, since reading numbers the cells from 0 again.
    for (const auto& [_, cell] : dashCells) record(cell);
    record(seidValues);
}

void ActionSingleGain::readSingleGain(DMemoryReader* in) {
    RecordReader record(in);
    fixedFields(record, *this);
    int cells = 0;
    record(cells, specialSkillId);
    for (int i = 0; i < cells && !record.atEnd(); ++i) record(dashCells[i]);
    record(seidValues);
}
