// The list that plays a normal attack.
#include "battle/rules/ActionGain.h"
#include "battle/rules/Arithmetic.h"
#include "battle/rules/Figures.h"
#include "battle/rules/Params.h"
#include "model/BattleTypes.h"
#include "script/Staging.h"
#include "script/commands/FlowCommands.h"
#include "script/commands/PresentationCommands.h"

namespace {

constexpr int kRecoversWhenStruck = 1067;
constexpr int kFeedsOnDebuffs = 1069;

enum Sound { kBlowOnFallen = 7, kMiss = 30, kDeadlyMiss = 31, kHit = 35, kDeadlyHit = 36 };

constexpr int kSwingFrames = 4; // until the blow lands
constexpr int kReactionFrames = 5;
constexpr int kSideFigureFrames = 50;

// The hero's own line comes first, with the text "null" counted as none. Otherwise one of the
// three lines of the group at killid is drawn at random. An unknown hero or a negative killid
// gives an empty string, for which addSwing adds no talk.
std::string battleCryOf(const HistoryActor& general) {
    const ActorAttr* const hero = vxData->m_mDicHero[general.actorId];
    if (!hero) return {};
    if (!hero->kill.empty() && hero->kill != "null") return hero->kill;
    if (hero->killid < 0) return {};
    const KillTxt& group = vxData->m_aKillTxt[hero->killid];
    const std::string* const lines[] = {&group.txt1, &group.txt2, &group.txt3};
    return *lines[rand() % std::size(lines)];
}

void addSwing(ScriptHandler& list, HistoryActor& attacker, const HistoryActor& target, bool isDeadly) {
    addTurn(list, attacker, target);
    if (isDeadly) {
        addVoice(list, attacker);
        if (const std::string cry = battleCryOf(attacker); !cry.empty())
            list.add<ScriptActorTalk>(cry, attacker.actorId, true, false);
    }
    // Both kinds of attack share the strike that follows; a deadly one differs in the pose before
    // it and in the voice and cry above.
    addPose(list, attacker, isDeadly ? BattleActor::kChargingDeadly : BattleActor::kWindingUp);
    addPose(list, attacker, BattleActor::kStriking, kSwingFrames);
}

void addJobEffect(ScriptHandler& list, const HistoryActor& attacker, HistoryActor& target) {
    const OccupationAttr* const job = vxData->m_mOccupationAttr[attacker.getJobId()];
    if (job && !job->effect.empty()) list.add<ScriptRunAction>(&target).effectName = job->effect;
}

void addMiss(ScriptHandler& list, const HistoryActor& attacker, const ActionSingleGain& entry) {
    HistoryActor& target = *entry.hitActor;
    if (entry.avoidDeath) addSavedLine(list, target, copiesHaveTheirLines(), false);
    list.add<ScriptSoundSet>(entry.deadly_attack ? kDeadlyMiss : kMiss);
    addTurn(list, target, attacker);
    addPose(list, target, BattleActor::kDodging, kReactionFrames);
}

void addHit(ScriptHandler& list, const HistoryActor& attacker, const ActionSingleGain& entry) {
    HistoryActor& target = *entry.hitActor;
    // A gain below zero is a loss, and two zeros also count as hurting, so a blow without effect
    // still shows the struck pose. With -30 HP and +5 MP the target stays standing.
    const bool hurts = entry.gain_hp < 1 && entry.gain_mp < 1;
    const BattleActor::State state = hurts ? BattleActor::kStruck : BattleActor::kStanding;
    list.add<ScriptSoundSet>(entry.deadly_attack ? kDeadlyHit : kHit);
    // An attacker who stands among the entries gets no reaction and no job effect, just the sound,
    // the side figures and a saved line if due.
    if (&target != &attacker) {
        auto& reaction = addReaction(list, entry, state, kReactionFrames);
        // Figures carry the opposite sign of gains: a gain_hp of -30 becomes a figure of 30.
        reaction.hpFigure = -entry.gain_hp;
        reaction.mpFigure = -entry.gain_mp;
        reaction.criticalMark = entry.deadly_attack && entry.gain_hp < 0;
    }
    // Each amount that is not zero gets a pose of its own, so two of them show one after the
    // other.
    for (const int sideGain : {entry.attackOtherHp, entry.bgAttackReplyHp})
        if (sideGain) addPose(list, target, state, kSideFigureFrames).otherFigure = -sideGain;
    if (hurts && &target != &attacker) addJobEffect(list, attacker, target);
    if (entry.avoidDeath) addSavedLine(list, target, copiesHaveTheirLines() && !isBattleOf({kRoomBattle}), false);
}

void addResult(ScriptHandler& list, const HistoryActor& attacker, const ActionSingleGain& entry) {
    // Asked before the miss, so a fallen target gets this sound even when probability is 0. The HP
    // is read while the list is built.
    if (entry.hitActor->GetCurHp() == 0) {
        list.add<ScriptSoundSet>(kBlowOnFallen);
        list.add<ScriptDelaySet>(kReactionFrames);
        addJobEffect(list, attacker, *entry.hitActor);
    } else if (entry.probability == 0) {
        addMiss(list, attacker, entry);
    } else {
        addHit(list, attacker, entry);
    }
}

void feedOnDebuffs(ScriptHandler& list, HistoryActor& attacker, HistoryActor& target) {
    const Params p(attacker, kFeedsOnDebuffs);
    if (!p) return;
    const int debuffs = static_cast<int>(target.getAllDownEffectiveBuff().size());
    // p[0] is the number of debuffs that make one step and p[1] the percentage of maximum HP per
    // step. With p[0] = 2, p[1] = 5, 4 debuffs and 200 maximum HP, that is 10 times 2, passed on
    // as -20.
    if (p[0] <= debuffs)
        addShownChange(list, attacker, -percentOf(maxHpOf(attacker), p[1]) * quotient(debuffs, p[0]), 0);
}

bool recoversFrom(const ActionSingleGain& entry) {
    const HistoryActor& target = *entry.hitActor;
    return target.isHadSpecial(kRecoversWhenStruck) && counterOf(target, kRecoversWhenStruck) > 0 &&
           entry.probability > 0;
}

void recover(ScriptHandler& list, HistoryActor& general) {
    const Params p(general, kRecoversWhenStruck);
    if (const int charges = counterOf(general, kRecoversWhenStruck); charges > 0)
        general.seidCounters[kRecoversWhenStruck] = std::max(charges - p[1], 0);
    addShownChange(list, general, -lessenedHeal(general, percentOf(maxHpOf(general), p[2])), 0);
}

} // namespace

void ScriptHandler::GenerateScriptAttack(ActionGain* gain, HistoryActor* attacker) {
    HistoryActor* recovering = nullptr;
    bool isFirst = true;
    for (const auto& entry : gain->singleGains) {
        if (!entry->hitActor) continue;
        if (isFirst) addSwing(*this, *attacker, *entry->hitActor, gain->hasDeadly);
        addResult(*this, *attacker, *entry);
        // The exchange gives the old value, so the first entry with a target passes and later ones
        // stop here. The swing, feeding on debuffs and recovery therefore concern that first
        // target alone.
        if (!std::exchange(isFirst, false)) continue;
        feedOnDebuffs(*this, *attacker, *entry->hitActor);
        // Just noted here, since the recovery has to follow the states and goods that are added
        // after the loop.
        if (recoversFrom(*entry)) recovering = entry->hitActor;
    }
    GenerateScriptState(gain, attacker, true);
    GenerateScriptUseGood(gain);
    if (recovering) recover(*this, *recovering);
}
