/*
 * Copies the entries of an action, runs its postponed writes, and stores it in the replay file:
 * fixed fields first, then skill, item and entry count, then the entries themselves, read back in
 * that order.
 */
#include "battle/rules/ActionGain.h"

#include "battle/rules/BinaryRecord.h"

namespace {

constexpr int kNone = -1;

// Serves writing and reading alike, so both keep one order. That order is the file's layout;
// moving a field makes existing records unreadable.
template <class Record, class Action>
void fixedFields(Record& record, Action& a) {
    record(a.pointIndex, a.move, a.hit, a.killCount, a.hitHp, a.totalGain);
    record(a.gain_mp, a.gain_hp, a.selfHpLoss, a.mpCost, a.canCounter, a.hasDeadly);
    record(a.bonusGain, a.selectMark, a.skipIntro);
}

} // namespace

SingleGainList::SingleGainList(const SingleGainList& other) : vector() {
    // Null entries are left out, so the copy can be shorter.
    for (const auto& entry : other)
        if (entry) add(std::make_unique<ActionSingleGain>(*entry));
}

ActionSingleGain& SingleGainList::addFor(HistoryActor* general) {
    ActionSingleGain& entry = add(std::make_unique<ActionSingleGain>());
    entry.hitActor = general;
    return entry;
}

bool Pincer::isJoinedBy(const HistoryActor* general) const {
    return std::ranges::count(partners, general->actorId + 1) != 0;
}

void ActionGain::runWhenChosen() {
    // The list is emptied before the first write runs, so a write may add new ones without
    // disturbing the loop.
    for (const auto& write : std::exchange(whenChosen, {})) write();
}

void ActionGain::saveGain(DMemoryWriter* out) const {
    RecordWriter record(out);
    fixedFields(record, *this);
    record(skill ? skill->skid : kNone, good ? good->good_id : kNone, singleGains.count());
    for (const auto& entry : singleGains) entry->saveSingleGain(out);
}

void ActionGain::readGain(DMemoryReader* in) {
    RecordReader record(in);
    fixedFields(record, *this);
    int skillIndex = kNone, goodsId = kNone, entries = 0;
    record(skillIndex, goodsId, entries);
    skill = vxData->m_pSkillAttr[skillIndex];
    good = vxData->m_mGoodsItem[goodsId];
    // atEnd stops a cut record from adding empty entries.
    for (int i = 0; i < entries && !record.atEnd(); ++i) singleGains.addFor(nullptr).readSingleGain(in);
}
