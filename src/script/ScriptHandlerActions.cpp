// The lists that play what the rules have decided, or what a record says.
#include "battle/ai/BattleAI.h"
#include "battle/records/BattleRepelRecord.h"
#include "script/Armies.h"
#include "script/Staging.h"

namespace {

// The numbers of a step come from a server or an opponent.
HistoryActor* recordedGeneral(int heroId) {
    HistoryActor* const general = heroId > 0 ? scriptGeneral(heroId - 1) : nullptr;
    return general ? history->FindBattleActor(actorIdOf(*general)) : nullptr;
}

} // namespace

void ScriptHandler::GenerateScriptListFromAI(const BattleAI& ai, bool countSkillUse) {
    ActionGain* const gain = ai.mostGain.get();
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
    if (!step || step->state != BattleRepelData::kRoundStart) return;
    setScriptListIsNuLL();
    for (const auto& [_, entry] : step->gain) {
        HistoryActor* const general = recordedGeneral(entry.hitActorId);
        if (!general) continue;
        general->CancleActorPlusBuff(entry.eliminatePlusBuff);
        general->updateActorBuff(entry.addBuff, nullptr, nullptr, false);
        general->CancleActorDebuff(entry.eliminateBuff);
        if (entry.oppo_DefShield) general->setDefShield(entry.oppo_DefShield);
        addStateAnimations(*this, *general);
        addShownChange(*this, *general, entry.gain_hp, entry.gain_mp);
    }
}
