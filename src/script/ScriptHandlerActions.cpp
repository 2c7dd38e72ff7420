// The lists that play what the rules have decided, or what a record says.
#include "battle/ai/BattleAI.h"
#include "battle/flow/Armies.h"
#include "battle/records/BattleRepelRecord.h"
#include "model/ActorBuff.h"
#include "script/Staging.h"

void ScriptHandler::GenerateScriptListFromAI(const BattleAI& ai, bool countSkillUse) {
    ActionGain* const gain = ai.mostGain.get();
    // Comes before the checks, so that without a gain or a general the list is empty and does not
    // replay the previous action.
    setScriptListIsNuLL();
    if (!gain || !ai.actor) return;
    if (history->battleRecordOn)
        BattleRepelRecord::getInstance()->saveBattleRecord(BattleRepelData::kAction, ai.actor->actorId + 1, gain, 0, 0);
    if (gain->good)
        GenerateScriptGood(gain, ai.actor);
    else if (gain->skill)
        GenerateScriptSkill(gain, ai.actor, countSkillUse);
    else
        GenerateScriptAttack(gain, ai.actor);
}

void ScriptHandler::GenerateScriptListFromRepel(BattleRepelData* step) {
    // Checked before a new list is started, so any other step leaves the present list alone.
    if (!step || step->state != BattleRepelData::kRoundStart) return;
    setScriptListIsNuLL();
    for (const auto& [_, entry] : step->gain) {
        HistoryActor* const general = fighterByHeroId(entry.hitActorId);
        if (!general) continue;                           // the step comes from a server or an opponent
        for (const auto& [type, _] : entry.eliminateBuff) // has ended, however firmly it was held
            if (ActorBuff* state = general->getBuffElem(type)) state->undispellable = false;
        // The calls from here to setDefShield act on the general while the list is being built,
        // not when it is played.
        general->CancleActorPlusBuff(entry.eliminatePlusBuff);
        general->updateActorBuff(entry.addBuff, nullptr, nullptr, false);
        general->CancleActorDebuff(entry.eliminateBuff);
        // A zero stands for no entry: the general keeps the present shield, and a step cannot set
        // it to 0 this way.
        if (entry.oppo_DefShield) general->setDefShield(entry.oppo_DefShield);
        addStateAnimations(*this, *general);
        addShownChange(*this, *general, entry.gain_hp, entry.gain_mp);
    }
}
