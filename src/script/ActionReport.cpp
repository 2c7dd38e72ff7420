/*
 * Sorts the outcome of one action into the battle's statistics. The caller reports kills, practice
 * and each entry, and close() adds what the acting general did to himself. Battle type and camp
 * decide which tables hear of it. A negative gain is a loss: the boss and kill tables get it
 * turned positive, the others get it with its sign.
 */
#include "script/ActionReport.h"

#include "battle/records/ActorBattleGainData.h"
#include "battle/rules/ActionGain.h"
#include "battle/rules/Figures.h"
#include "model/BattleTypes.h"

namespace {

// The order matters: setActorGetExpData() gets these as plain numbers, 0 to 4.
enum ExpKind { kGeneralExp, kWeaponByBlow, kArmourByBlow, kWeaponBySkill, kArmourBySkill };
// RoundTurn.cpp writes the same columns with its own 2 for taken and 3 for regained, so the
// numbers must stay alike.
enum Column { kDealt = 1, kTaken, kRegained };

bool listsKills() {
    return isBattleOf(
        {kCampaignBattle, kStoryHallBattle, kJourneyBattle, kTowerBattle, kDefensiveBattle, kArmsChallengeBattle});
}

// The war is looked up in guild boss battles only; elsewhere it is null and nobody is a boss. The
// index is keyed by actor id plus one.
bool isGuildBoss(const HistoryActor& general) {
    const NetWarInfo* const war = isBattleOf({kGuildBossBattle}) ? vxData->m_mNetWarInfo[history->curWarId] : nullptr;
    return war && general.camp == kEnemyCamp && war->bossIndex.count(general.actorId + 1);
}

} // namespace

ActionReport::ActionReport(const ActionGain& gain, HistoryActor& actor)
    : gain(gain), actor(actor), stats(*history->battleStats) {}

// Kills are tallied by the job of the victim, and only for generals of the own camp.
void ActionReport::kill(const HistoryActor& victim) {
    const OccupationAttr* const job = vxData->m_mOccupationAttr[victim.getJobId()];
    if (job && actor.camp == kOwnCamp) stats.setBattleFunData(ActorBattleGainData::kKillsByJob, job->jobid, 1);
}

// Without a skill the action is a plain blow. The acting general's weapon gains each time, but the
// target's armour gains only from a blow or from a skill whose object is 0.
void ActionReport::exercise(const HistoryActor& target) {
    stats.setActorGetExpData(actor.actorId + 1, gain.skill ? kWeaponBySkill : kWeaponByBlow, 1);
    if (!gain.skill || gain.skill->object == 0)
        stats.setActorGetExpData(target.actorId + 1, gain.skill ? kArmourBySkill : kArmourByBlow, 1);
}

void ActionReport::entry(const ActionSingleGain& entry) {
    HistoryActor& target = *entry.hitActor;
    const int hpGain = entry.gain_hp;
    if (actor.camp == kOwnCamp) {
        // The HP is still that from before the blow, so the sum tells whether he falls: 30 HP and
        // a gain of -45 make -15, a kill. The full 45 is passed on, not the 30 he had left.
        if (listsKills() && hpGain + target.GetCurHp() < 1)
            stats.setPveKillByActor(actor.actorId, target.actorId, -hpGain);
        if (isBossHunt() && hpGain < 0 && target.bossMarker)
            stats.setBossHurtByActor(actor.actorId, target.actorId, -hpGain);
    }
    guildBossHurt(target, hpGain);
    // The last entry is the acting general's own, which the resolution appends.
    if (listsEveryHit() && &entry != gain.singleGains.back().get()) blowWithEffects(target, hpGain);
    blow(target, hpGain);
    // Called even when the HP stays as it is, because an entry may change MP alone.
    lowestFigures(target, hpGain, entry.gain_mp);
    if (hpGain) damageTable(target, hpGain);
}

// Here the acting general is striker and target in one, so his own gain goes through the same
// helpers with him in both places.
void ActionReport::close(bool countSkillUse) {
    const bool isOwn = actor.camp == kOwnCamp;
    if (gain.gainExp > 0 && (givesExperience() || isBossHunt()))
        stats.setActorGetExpData(actor.actorId + 1, kGeneralExp, gain.gainExp);
    if (gain.gain_hp) {
        guildBossHurt(actor, gain.gain_hp);
        if (listsEveryHit() && !isBattleOf({kRankBattle})) blowWithEffects(actor, gain.gain_hp);
        blow(actor, gain.gain_hp);
        if (isOwn) stats.setActorGainList(statisticsKey(actor), gain.gain_hp > 0 ? kRegained : kTaken, gain.gain_hp);
    }
    // Stands outside the block above, since a skill may cost MP without touching his HP.
    lowestFigures(actor, gain.gain_hp, gain.gain_mp);
    if (isOwn && countSkillUse && gain.skill)
        stats.setBattleFunData(ActorBattleGainData::kSkillHits, gain.skill->skill_type, 1);
}

// Healing a boss is not counted, so the damage tables only grow.
void ActionReport::guildBossHurt(const HistoryActor& target, int hpGain) {
    if (hpGain >= 0 || !isGuildBoss(target)) return;
    stats.setBattleFunData(ActorBattleGainData::kBossDamage, target.actorId + 1, -hpGain);
    stats.setGuildHurtByActor(actor.actorId + 1, -hpGain);
}

// The two battle types name generals differently: trials by actor id plus one, towers by
// pvpCopyActorId.
void ActionReport::blow(const HistoryActor& target, int hpGain) {
    if (isBattleOf({kTrialBattle}))
        stats.setPvpHurtByActor(actor.actorId + 1, actor.camp, target.actorId + 1, history->GetCurRound(), hpGain);
    if (isBattleOf({kTowerBattle}))
        stats.setPvpHurtByActor(actor.pvpCopyActorId, actor.camp, target.pvpCopyActorId, history->GetCurRound(),
                                hpGain);
}

void ActionReport::blowWithEffects(HistoryActor& target, int hpGain) {
    // Asking forgets them, so the order matters when both are one general.
    const auto actorsEffects = actor.getTriggeredSeid();
    const auto targetsEffects = target.getTriggeredSeid();
    const OccupationAttr* const job = vxData->m_mOccupationAttr[actor.getJobId()];
    const SkillAttr* const skill = gain.skill;
    // Ids go in raised by one, which leaves 0 to mean no job or no skill.
    stats.setPvpHurtMoreInfoByActor(actor.pvpCopyActorId, actor.camp, actorsEffects, target.pvpCopyActorId, target.camp,
                                    targetsEffects, history->GetCurRound(), job ? job->atkid + 1 : 0,
                                    skill ? skill->skid + 1 : 0, skill ? skill->atkid + 1 : 0, hpGain);
}

// In towers and defences the wounds are carried into the next battle.
void ActionReport::lowestFigures(HistoryActor& general, int hpGain, int mpGain) {
    // The figures from before the change go in beside the gain. Towers keep them for every camp,
    // defences and rank battles for the own camp only.
    const int hp = general.GetCurHp(), mp = general.GetCurMp();
    if (isBattleOf({kTowerBattle})) {
        stats.setTowerHPByActor(hp, general.actorId, general.pvpCopyActorId, hpGain, maxHpOf(general));
        stats.setTowerMPByActor(mp, general.actorId, general.pvpCopyActorId, mpGain, maxMpOf(general));
    }
    if (isBattleOf({kDefensiveBattle, kRankBattle}) && general.camp == kOwnCamp) {
        stats.setDefBattleHPByActor(general.actorId, hp, hpGain, maxHpOf(general));
        stats.setDefBattleMPByActor(general.actorId, mp, mpGain, maxMpOf(general));
    }
}

// One entry can touch two rows. A blow at an enemy is listed as dealt under the striker; one from
// an enemy is listed as taken under the own general it hits. Among the own and friendly camps only
// healing is listed, under the one healed.
void ActionReport::damageTable(const HistoryActor& target, int hpGain) {
    if (actor.camp == kOwnCamp && target.camp == kEnemyCamp)
        stats.setActorGainList(statisticsKey(actor), kDealt, hpGain);
    if (target.camp != kOwnCamp) return;
    if (actor.camp == kEnemyCamp)
        stats.setActorGainList(statisticsKey(target), kTaken, hpGain);
    else if (hpGain > 0)
        stats.setActorGainList(statisticsKey(target), kRegained, hpGain);
}
