// The entries through which the controller has an action chosen and resolved, and the AI's record.
#include "battle/ai/BattleAI.h"

#include "battle/ai/ActionChoice.h"
#include "battle/ai/Aiming.h"
#include "battle/flow/BattleControler.h"
#include "battle/records/BattleReplay.h"
#include "battle/rules/BinaryRecord.h"
#include "battle/rules/Resolution.h"
#include "data/EffectTypes.h"

using namespace aiming;

namespace {

GainPtr copyOf(const ActionGain* gain) { return gain ? std::make_unique<ActionGain>(*gain) : nullptr; }

int replayStatus() { return BattleReplay::getInstance()->getCurStatus(); }

// Hands out a copy, so changes to the action leave the record alone. With nothing recorded the
// caller still gets an object, marked as nothing found.
GainPtr recordedAction(bool advance) {
    const ActionGain* recorded = BattleReplay::getInstance()->getActionGain(advance);
    return recorded ? copyOf(recorded) : nothingFound();
}

// A follow-up belongs to the same pincer as the action before it, and everyone keeps his role.
void handOver(const ActionGain* former, ActionGain& next) {
    if (!former) return;
    next.pincerMap = former->pincerMap;
    next.roleMap = former->roleMap;
}

constexpr int kReserved = 0;
constexpr int kReservedUnset = -1;
constexpr int kFighterInRecord = 0; // beside the hero ids of those whom he has fought

// The reserved words are temporaries: written as they are, read into nothing.
template <class Record, class Marks>
void fixedFields(Record& record, Marks& m) {
    // Saving and loading both pass through here, so this sequence is the record's layout: adding,
    // dropping or swapping a field shifts the values behind it in records already written.
    const auto reserved = [](int value = kReserved) { return value; };
    record(reserved(), reserved(), m.followUpBonus, m.consumeCharge1083, m.assaultState, m.dragState);
    record(m.skillTwice, reserved(), m.targetSkillBack, reserved(), reserved(), m.noSpecialAttack);
    record(reserved(), reserved(), m.assault113Flag, reserved(), reserved(), m.assault105Flag);
    record(m.dragFlag, m.effect130ActorId, reserved(), m.actionType, m.skillActionType);
    record(reserved(kReservedUnset), m.specialSkillGiven, m.strikeListCount);
}

} // namespace

void BattleAI::ClearGainList() {
    gainList.clear();
    BattleControler::ClearGain();
}

void BattleAI::setCurMostGain(const ActionGain* gain) { curMostGain = copyOf(gain); }

GainPtr BattleAI::getCurMostGain() const { return copyOf(curMostGain.get()); }

void BattleAI::GenerateMostGain() {
    const bool isReplayed = replayStatus() == BattleReplay::kPlaying;
    mostGain = isReplayed ? recordedAction(false) : ActionChoice(*this).GenerateMostGain_old();
}

void BattleAI::GeneratePoZhenAttackMostGain(const Ids& excluded) {
    GainPtr best = ActionChoice(*this).bestBreakingBlow(excluded);
    // Must come before the assignment, which destroys the action whose maps are copied.
    handOver(mostGain.get(), *best);
    mostGain = std::move(best);
}

void BattleAI::GenerateRealGain() {
    if (replayStatus() == BattleReplay::kPlaying) {
        // The action was recorded after it had been resolved, so it is taken as it stands; neither
        // whenChosen nor the resolution runs again.
        mostGain = recordedAction(true);
        return;
    }
    mostGain->runWhenChosen();
    resolveAction(*actor, *mostGain, *this);
    if (replayStatus() == BattleReplay::kRecording) BattleReplay::getInstance()->saveActionGain(mostGain.get());
}

void BattleAI::GenerateGain_AttackType(HistoryActor* attacker, int x, int y, int kind, bool rollDouble) {
    actor = attacker;
    actionType = kind;
    const GainPtr former = std::move(mostGain);
    // The former action has already left mostGain, so its pincer map is lent through
    // carriedAttackMap while the new blow is weighed and rolled. The loan ends before the blow is
    // resolved.
    if (former) carriedAttackMap = former->pincerMap;
    mostGain = GetAttackGain(actor->cellX, actor->cellY, x, y, nullptr, true, -1);
    // Any kind but a counter takes canCounter over from the former action; a counter keeps the
    // value that GetAttackGain gave it.
    if (former && kind != kCounterAttack) mostGain->canCounter = former->canCounter;
    if (rollDouble)
        GenerateAttackType(true);
    else
        notePush();
    handOver(former.get(), *mostGain);
    carriedAttackMap.reset();
    GenerateRealGain();
}

bool BattleAI::GenerateAttackHighestGain(HistoryActor* attacker, int kind, const Ids* excluded) {
    if (isHelpless(*attacker) || attacker->GetCurHp() <= 0) return false;
    // This comes before the search, so the counter is at zero even when no blow is found.
    if (attacker->isHadSpecial(kCountedInAction)) attacker->seidCounters[kCountedInAction] = 0;

    // After a counter the actor is still the opponent, whose effects must not weigh this blow.
    HistoryActor* const formerActor = std::exchange(actor, attacker);
    GainPtr best = ActionChoice(*this).bestBlowInPlace(excluded);
    // Only the actor has to be put back here, since mostGain and actionType are not replaced until
    // a blow is found.
    if (best->pointIndex == ActionGain::kNothingFound) {
        actor = formerActor;
        return false;
    }
    actionType = kind;
    handOver(mostGain.get(), *best);
    mostGain = std::move(best);
    notePush();
    GenerateRealGain();
    return true;
}

void BattleAI::GenerateGain_SkillType(SkillAttr* skill, HistoryActor* caster, int x, int y, int kind) {
    if (vxData->m_aAtkRange[skill->atkid].count == kAimless) return GenerateGain_AimlessSkillType(skill, caster, kind);
    actor = caster;
    skillActionType = kind;
    mostGain = GetSkillGain(skill, caster->cellX, caster->cellY, x, y);
    GenerateRealGain();
}

void BattleAI::GenerateGain_AimlessSkillType(SkillAttr* skill, HistoryActor* caster, int kind) {
    actor = caster;
    skillActionType = kind;
    mostGain = GetAimlessSkillActionGain(skill, caster->cellX, caster->cellY);
    // Outside a replay GenerateRealGain dereferences mostGain, so a cast that reaches nobody still
    // needs a candidate, with the caster's own cell as both move and hit.
    if (!mostGain) mostGain = newCandidate(cellOf(*caster), cellOf(*caster), skill);
    GenerateRealGain();
}

void BattleAI::saveBattleAI(DMemoryWriter* out) const {
    RecordWriter record(out);
    // Stores the general whose turn it is, who may differ from the AI's actor during a follow-up;
    // loading puts him into actor.
    record(history->curActor);
    fixedFields(record, *this);
    record(kReserved, int{kListLength}); // a list without entries, then the pairs
    for (const int actorId : strikeList) record(kReserved, actorId);
    Ids fight;
    // The fighter goes under key 0 of a copy: fighter 12 who has fought hero 7 gives the keys 0
    // and 7, with 12 under 0. This relies on 0 being nobody's hero id.
    if (fightFollowMap) (fight = fightFollowMap->fought)[kFighterInRecord] = fightFollowMap->fighter;
    record(fight, Ids());
}

void BattleAI::readBattleAI(DMemoryReader* in) {
    RecordReader record(in);
    record(actor);
    fixedFields(record, *this);
    // Holds the count within the list's places whatever the record says: -3 becomes 0, and
    // kListLength becomes kListLength - 1.
    strikeListCount = std::clamp<int>(strikeListCount, 0, kListLength - 1);
    int words = 0, pairs = 0, unused = 0;
    record(words);
    for (int i = 0; i < words && !record.atEnd(); ++i) record(unused);
    record(pairs);
    // Pairs beyond the list's length are still read, into unused, so that the fight map behind
    // them is found in its place.
    for (int i = 0; i < pairs && !record.atEnd(); ++i) record(unused, i < kListLength ? strikeList[i] : unused);
    Ids fight;
    record(fight, Ids());
    // Extracting key 0 leaves just the hero ids in the map. A record without that key leaves
    // fightFollowMap as it was.
    if (const auto fighter = fight.extract(kFighterInRecord)) fightFollowMap = {fighter.mapped(), fight};
}
