// An action as a recorded battle has it. No rule runs and nothing is rolled.
#include "battle/ai/BattleAI.h"
#include "battle/flow/Armies.h"
#include "battle/records/BattleRepelData.h"
#include "battle/rules/SingleGainRules.h"

namespace {

// Rebuilds mostGain from a recorded step, so that playback has an action like one the AI chose.
// GenerateMostGainRepel copies the step's own figures, sets the acting general's shields, and then
// has rebuildEntry fill an entry for a recorded target that is still found. Shields are written
// straight to the generals, so the steps have to be replayed in their recorded order.
void rebuildEntry(ActionSingleGain& entry, const BattleGainData& recorded) {
    HistoryActor* general = entry.hitActor;
    entry.shareActor = fighterByHeroId(recorded.share_actor);
    // A loss is cut to what he has left: a recorded -80 against 50 HP becomes -50. Gains pass
    // unchanged.
    entry.gain_hp = std::max(recorded.gain_hp, -general->GetCurHp());
    entry.gain_mp = std::max(recorded.gain_mp, -general->GetCurMp());
    entry.probability = recorded.probability;
    entry.buffProbability = recorded.buffProbability;
    entry.deadly_attack = recorded.deadly_attack;
    entry.skill_deadly_attack = recorded.skill_deadly_attack;
    entry.gain_BShield = recorded.gain_BShield;
    entry.gain_DShield = recorded.gain_DShield;
    entry.gain_AShield = recorded.gain_AShield;
    entry.bgAttackReplyHp = recorded.bgAttackReplyHp;
    entry.attackOtherHp = recorded.attackOtherHp;
    entry.addBuff = recorded.addBuff;
    entry.eliminateBuff = recorded.eliminateBuff;
    entry.eliminatePlusBuff = recorded.eliminatePlusBuff;
    general->setBloodShield(recorded.oppo_BShield);
    general->setDefShield(recorded.oppo_DefShield);
    general->setAvoidShield(recorded.oppo_AShield);
    // A miss that costs HP leaves him what an effect has saved for him.
    if (recorded.probability != 0 || recorded.gain_hp == 0) return;
    entry.avoidDeath = 1;
    // Uses the loss after the cut above, turned positive.
    general->savedHpLoss = -entry.gain_hp;
}

} // namespace

void BattleAI::GenerateMostGainRepel(BattleRepelData* step) {
    mostGain = std::make_unique<ActionGain>();
    mostGain->pointIndex = ActionGain::kNothingFound;
    mostGain->move = {step->move_x, step->move_y};
    mostGain->hit = {step->hit_x, step->hit_y};
    mostGain->gain_hp = step->gain_hp;
    mostGain->gain_mp = step->gain_mp;
    mostGain->reboundBuffId = step->reboundBuffId;
    // An id of 0 or less means a plain attack, and skill stays unset.
    if (step->skillId > 0) mostGain->skill = vxData->skillById(step->skillId);

    // Done before the entries, so an entry of his own further down has the last word on his
    // shields.
    if (HistoryActor* general = fighterByHeroId(step->curActorId)) {
        general->setBloodShield(step->cur_BShield);
        general->setDefShield(step->cur_DefShield);
        general->setAvoidShield(step->curAvoidShield);
    }
    for (const auto& [position, recorded] : step->gain) {
        HistoryActor* struck = fighterByHeroId(recorded.hitActorId);
        // A record of a general who is not among the fighters is passed over, and the rest still
        // play.
        if (!struck) continue;
        ActionSingleGain& entry = mostGain->singleGains.addFor(struck);
        rebuildEntry(entry, recorded);
        // The entry that closes an action tells only what it costs the general himself.
        const bool isOwnResult = position > 0 && recorded.hitActorId == step->curActorId;
        // The skill's effect on the field would otherwise also be applied for the caster's closing
        // entry, although he was not its target.
        if (mostGain->skill && !isOwnResult) affectField(entry, *mostGain->skill, *struck);
    }
}
