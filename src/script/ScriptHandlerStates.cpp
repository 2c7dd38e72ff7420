// What ends the list of every attack, skill and item. HP, MP and cells change as the list runs;
// all else changes here, while it is built, so that an action must be built only once.
#include "battle/flow/Armies.h"
#include "battle/hud/BattlefieldInfoLayer.h"
#include "battle/records/ActorBattleGainData.h"
#include "battle/records/WinConditionTool.h"
#include "battle/rules/ActionGain.h"
#include "battle/rules/Arithmetic.h"
#include "battle/rules/Figures.h"
#include "battle/rules/Rule.h"
#include "battle/view/BattleScreen.h"
#include "data/EffectTypes.h"
#include "model/AchievementTool.h"
#include "model/BattleField.h"
#include "model/BattleTypes.h"
#include "model/GeneralLimits.h"
#include "script/ActionReport.h"
#include "script/Forces.h"
#include "script/Staging.h"
#include "script/commands/MoveCommands.h"
#include "script/commands/RevivalCommands.h"

namespace {

using enum Holder;

constexpr int kLastingStates = 1086; // the states of his skills of some types cannot be taken off
constexpr int kSkillCostsLife = 128;
constexpr int kGearExp = 2; // for each blow dealt or taken

// --- what the acting general has of a kill -----------------------------------------

struct Kills {
    // The holder is ignored, so every row of the table is looked up on the killer.
    Params effectOf(Holder, int type) const { return {killer, type}; }
    // Most rewards come once in an action, however many fall.
    bool isFirstReward(const Params& p) { return rewarded.insert(p.effect()).second; }
    // Capped at the HP the killer lacks, counting what the action already does to him. With 900 of
    // 1000 HP, a gain of -50 and a heal of 300, the sum of 250 is cut to 100.
    void heal(int amount) { gain.gain_hp = std::min(gain.gain_hp + amount, maxHpOf(killer) - killer.GetCurHp()); }
    // The cost stands as a negative gain: 50 percent of -40 gives -40 + 20 = -20. A second refund
    // works on what the first has left.
    void refundMp(int percent) { gain.gain_mp -= percentOf(gain.gain_mp, percent); }

    ActionGain& gain;
    HistoryActor& killer;
    // Effects that have already paid out. The set lives as long as one Aftermath, which is one
    // action.
    std::set<int> rewarded = {};
};

// Counts each one who falls, while noteKill only marks that somebody did. Neither is limited to
// once in an action.
void countKill(Kills& kills, const Params& p) { ++kills.killer.seidCounters[p.effect()]; }

void noteKill(Kills& kills, const Params& p) { kills.killer.seidCounters[p.effect()] = 1; }

void winBackStake(Kills& kills, const Params& p) {
    constexpr int kTimes = 3;
    // isFirstReward stands last because asking it uses the reward up; an action of the wrong kind
    // must not do so.
    if (kills.gain.skill || kills.gain.good || !kills.isFirstReward(p)) return;
    const int stake = percentOf(maxHpOf(kills.killer), p[0]);
    // With a maximum of 1000 and a value of 10 the stake is 100 and 300 HP come back, but only if
    // the killer has more than 100 now. If he has not, the reward still counts as used.
    if (stake < kills.killer.GetCurHp()) kills.heal(kTimes * stake);
}

void healByKill(Kills& kills, const Params& p) {
    if (!kills.gain.good && kills.isFirstReward(p))
        kills.heal(lessenedHeal(kills.killer, percentOf(maxHpOf(kills.killer), p[0])));
}

void refundCast(Kills& kills, const Params& p) {
    if (kills.gain.skill && kills.isFirstReward(p)) kills.refundMp(p[0]);
}

void refundCastOfType(Kills& kills, const Params& p) {
    if (kills.gain.skill && kills.gain.skill->skill_type == p[0] && kills.isFirstReward(p)) kills.refundMp(p[1]);
}

// In this order.
constexpr Rule<Kills> kKillRewards[] = {
    {attacker, 678, countKill},  {attacker, 1124, noteKill},  {attacker, 311, winBackStake},
    {attacker, 894, healByKill}, {attacker, 975, refundCast}, {attacker, 2015, refundCastOfType},
};

// --- the end of the list -------------------------------------------------------------

class Aftermath {
public:
    Aftermath(ScriptHandler& list, ActionGain& gain, HistoryActor& actor);

    void write(bool countSkillUse);

private:
    void showShields(const ActionSingleGain& entry);
    void settle(ActionSingleGain& entry);
    void countFall(const ActionSingleGain& entry);
    void addSideChanges(ActionSingleGain& entry, bool missed);
    void exercise(HistoryActor& target);

    void grantSkillEffects(HistoryActor& general) const;
    void raiseShields() const;
    void changeStates(const ActionSingleGain& entry);
    void carryOut(const ActionSingleGain& entry);
    void winOver(int heroId) const;
    void revive(const ActionSingleGain& entry);
    void summon(int kind);
    void move(HistoryActor& general, DPoint cell);

    void settleOwnChanges();
    void tellConditions() const;

    ScriptHandler& list;
    ActionGain& gain;
    HistoryActor& actor;
    SkillAttr* const skill;
    std::vector<ActionSingleGain*> entries; // those that name a general
    ActionReport report;
    Kills kills;
    // Gathered over all targets and paid to the weapon in one sum, so that it celebrates at most
    // once.
    int blowsDealt = 0;
};

Aftermath::Aftermath(ScriptHandler& list, ActionGain& gain, HistoryActor& actor)
    : list(list), gain(gain), actor(actor), skill(gain.skill), report(gain, actor), kills{gain, actor} {
    for (const auto& entry : gain.singleGains)
        if (entry->hitActor) entries.push_back(entry.get());
}

// Works in passes over all entries and not entry by entry: every figure is settled before the
// first state changes, so what one target receives cannot alter the reckoning of the next. The
// actor's own gain comes last, because kills and exchanged HP add to it on the way.
void Aftermath::write(bool countSkillUse) {
    for (const ActionSingleGain* entry : entries) showShields(*entry);
    addPose(list, actor, BattleActor::kStanding);
    for (ActionSingleGain* entry : entries)
        if (!entry->noEffect && !entry->skipShow) settle(*entry);
    report.close(countSkillUse);
    // Reset only after all entries are settled, so that it holds for every target of the action.
    if (counterOf(actor, kDetonatesState) > 0) actor.seidCounters[kDetonatesState] = 0;

    if (skill) {
        // A hostile skill grants its effects to those it hits but not to the caster, even when he
        // has an entry.
        for (const ActionSingleGain* entry : entries)
            if (entry->hitActor != &actor || skill->object != 0) grantSkillEffects(*entry->hitActor);
        raiseShields();
    }
    for (const ActionSingleGain* entry : entries) {
        // Entries with noEffect are not left out here, unlike in the pass above: they can still
        // carry states and special effects.
        if (entry->skipShow) continue;
        changeStates(*entry);
        carryOut(*entry);
    }

    settleOwnChanges();
    // Three blows give 3 * 2 = 6 in a single call.
    if (givesExperience()) list.GenerateScriptUpdateGood(actor.equipSlots[kWeaponSlot], kGearExp * blowsDealt, &actor);
    list.GenerateScriptActorGetExp(&gain, &actor, 0);
    tellConditions();
}

void Aftermath::showShields(const ActionSingleGain& entry) {
    addPose(list, *entry.hitActor, BattleActor::kStanding);
    for (const int shieldGain : {entry.gain_BShield, entry.gain_DShield, entry.gain_AShield}) {
        // Each kind of shield gets a reaction of its own, since a reaction has room for one shield
        // figure.
        if (!shieldGain) continue;
        auto& shown = addReaction(list, entry, BattleActor::kStanding);
        shown.shieldFigure = -shieldGain;
        shown.criticalMark = entry.deadly_attack && entry.gain_hp < 0;
    }
}

void Aftermath::settle(ActionSingleGain& entry) {
    HistoryActor& target = *entry.hitActor;
    // Must come first: it needs attackOtherHp, which addSideChanges empties, and compares the loss
    // with the HP from before the blow.
    countFall(entry);
    const bool missed = skill && entry.probability == 0;
    // The two trade their HP. With 300 for the actor and 800 for the target, the target gains -500
    // and the actor 500, so they end at 800 and 300. Only the first entry takes part.
    if (&entry == gain.firstEntry() && entry.effect303 && entry.probability != 0) {
        entry.gain_hp = actor.GetCurHp() - target.GetCurHp();
        gain.gain_hp = -entry.gain_hp;
    }
    // In a boss hunt no command is queued for the blow on an enemy, yet the report below still
    // receives the figure.
    const bool isUntouchable = isBossHunt() && target.camp == kEnemyCamp;
    if (missed || (!isUntouchable && (entry.gain_hp || entry.gain_mp)))
        addChange(list, bearerOf(entry), -entry.gain_hp, -entry.gain_mp, missed);
    if (entry.probability != 0) addSideChanges(entry, missed);
    if (!gain.good && givesExperience()) exercise(target);
    // Reported last, so that the side changes are part of the entry's figures.
    report.entry(entry);
}

void Aftermath::countFall(const ActionSingleGain& entry) {
    const int hp = entry.hitActor->GetCurHp();
    // Damage from the second source counts too, but healing from it does not. A gain of -70 and
    // another of -30 make a loss of 100, which fells a general with 100 HP.
    const int loss = -entry.gain_hp - std::min(entry.attackOtherHp, 0);
    if (hp <= 0 || hp > loss) return; // a second cast can reach one whom the first has felled
    ++gain.killCount;
    report.kill(*entry.hitActor);
    runRules(kills, kKillRewards);
}

// They are applied apart from the blow, but become part of it for the statistics.
void Aftermath::addSideChanges(ActionSingleGain& entry, bool missed) {
    HistoryActor& target = *entry.hitActor;
    // exchange empties the field as it is read, so the amount cannot be applied again. A blow of
    // -50 with -20 beside it is booked as -70; a healing sum is cut to the HP he lacks.
    if (const int other = std::exchange(entry.attackOtherHp, 0)) {
        addChange(list, target, -other, 0, missed);
        entry.gain_hp = std::min(entry.gain_hp + other, maxHpOf(target) - target.GetCurHp());
    }
    if (const int regained = std::exchange(entry.bgAttackReplyHp, 0)) {
        addChange(list, target, -regained, 0, missed);
        entry.gain_hp += regained;
    }
}

void Aftermath::exercise(HistoryActor& target) {
    report.exercise(target);
    if (actor.camp == kOwnCamp) ++blowsDealt;
    // Armour learns from hostile actions only; a friendly skill or one on the own side passes 0.
    const bool isHostile = !skill || skill->object == 0;
    if (target.camp == kOwnCamp)
        list.GenerateScriptUpdateGood(target.equipSlots[kArmourSlot], isHostile ? kGearExp : 0, &target);
}

void Aftermath::grantSkillEffects(HistoryActor& general) const {
    for (const auto& [_, rowId] : skill->cast_add_seid_id) {
        const Seid* const effect = rowId ? vxData->m_mSeid[rowId] : nullptr;
        // Row 0 stands for no effect, and a general who already has an effect of this type does
        // not get it twice.
        if (!effect || general.isHadSpecial(effect->type)) continue;
        general.addSpecialEffect(rowId, 0, 0);
        // Burning also needs its state: place 0 marks it as active, place 1 holds the first value
        // of the effect, or 0 if it has none.
        if (effect->type != kBurning) continue;
        general.seidStates[kBurning][0] = 1;
        general.seidStates[kBurning][1] = effect->para.empty() ? 0 : effect->para.front();
    }
}

// The last entry is the caster's own, which the resolution appends.
void Aftermath::raiseShields() const {
    // The shield is a share of the caster's maximum, not the target's, so everyone receives the
    // same amount.
    if (skill->shield <= 0) return;
    for (const ActionSingleGain* entry : entries)
        if (entry != gain.singleGains.back().get())
            entry->hitActor->setBloodShield(percentOf(maxHpOf(actor), skill->shield));
}

// Enhancements are taken off before the new states are put on, ailments only afterwards. The
// animations follow once all five lists are through, so they show the final states.
void Aftermath::changeStates(const ActionSingleGain& entry) {
    HistoryActor& general = *entry.hitActor;
    general.CancleActorPlusBuff(entry.eliminatePlusBuff);
    const bool lasts = skill && Params(actor, kLastingStates).lists(skill->skill_type);
    general.updateActorBuff(entry.buffStack, skill, &actor, lasts);
    general.updateActorBuff(entry.addBuff, skill, &actor, lasts);
    general.CancleActorDebuff(entry.eliminateBuff);
    general.CancleActorDebuff(entry.eliminateBuffCount);
    addStateAnimations(list, general);
    // Marks a miss only if no HP changed either; addMiss has already set the gain of those it
    // shows to 0.
    if (skill && entry.probability == 0 && entry.gain_hp == 0 && !entry.noEffect)
        list.add<ScriptChangeActorState>(actorIdOf(general), ScriptChangeActorState::kMissedFlag);
}

// What some kinds of skill do beside figures and states.
void Aftermath::carryOut(const ActionSingleGain& entry) {
    HistoryActor& general = *entry.hitActor;
    // Both 0 and kNoWeather leave the weather as it is.
    if (entry.effectParam29 != 0 && entry.effectParam29 != ActionSingleGain::kNoWeather)
        history->updateWeather(entry.effectParam29, true);
    if (entry.effect21) general.set_action_finished(0);
    // This is a hero id, one more than the actor id, while revive reads an actor id. The two must
    // not be mixed up.
    if (entry.inductActorId) winOver(entry.inductActorId);
    if (entry.effect42) revive(entry);
    if (entry.effectCode) summon(entry.effectCode);
    if (entry.effect39) move(general, entry.hitPos);
    if (skill && skill->hero_times) ++general.skillHitCounts[skill->skid + 1];
}

void Aftermath::winOver(int heroId) const {
    HistoryActor* const general = fighterByHeroId(heroId);
    // Nothing is noted for a general who has fallen or who could not be moved from the enemy's
    // camp.
    if (!general || general->GetCurHp() < 1 || !transfer(*general, kEnemyCamp, kOwnCamp)) return;
    general->unitWord = 1;
    general->controlRoundCount = 0;
    // Without a skill he stays for one round. The round end counts controlRoundCount up to this
    // number and then releases him.
    general->controlRounds = skill ? skill->seid_round : 1;
    general->controlPercent = skill ? skill->prop_per : 0;
}

void Aftermath::revive(const ActionSingleGain& entry) {
    HistoryActor* const general = fighterByActorId(entry.effectValue42);
    // Checked before he is hidden; otherwise a bad cell would take him off the field with no
    // command to bring him back.
    if (!general || !isOnMap(entry.placeX, entry.placeY)) return;
    // Only one who is gone is revived; so the skill also fetches one who stands elsewhere.
    general->hidden = 1;
    general->stateBlock = 1;
    list.add<ScriptBattleActorRelive>(actorIdOf(*general), entry.placeX, entry.placeY, actor.facing);
}

// Kinds count from 1: kind 1 is the first row and kind 5, the last, splits the merged machine.
// Larger kinds are ignored. The command takes the level and facing of the actor.
void Aftermath::summon(int kind) {
    using Relive = ScriptBattleActorRelive;
    static constexpr std::pair<Relive::Machine, Relive::SummonMode> kKinds[] = {
        {Relive::kFirstMachine, Relive::kSummon}, {Relive::kFirstPart, Relive::kSummon},
        {Relive::kSecondPart, Relive::kSummon},   {Relive::kMergedMachine, Relive::kMerge},
        {Relive::kMergedMachine, Relive::kSplit},
    };
    if (kind > std::ssize(kKinds)) return;
    const auto [machine, mode] = kKinds[kind - 1];
    auto& command = list.add<Relive>(machine, gain.hit.x, gain.hit.y, actor.facing);
    command.summonMode = mode;
    command.summonLevel = actor.GetActorLv();
    command.summonTemplate = &actor;
}

void Aftermath::move(HistoryActor& general, DPoint cell) {
    // A cell outside the map leaves the general where he is.
    if (!isOnMap(cell.x, cell.y)) return;
    general.GenerateDefaultMove(general.cellX, general.cellY, cell.x, cell.y, 1);
    list.add<ScriptActorMove>(actorIdOf(general), cell.x, cell.y);
}

// Runs after all entries are settled, because kills may have healed the actor or refunded his MP
// in the gain that is applied here.
void Aftermath::settleOwnChanges() {
    actor.updateActorBuff(gain.reboundBuffId, skill, nullptr, false);
    actor.updateActorBuff(gain.takenBuffs, nullptr, nullptr, false);
    actor.updateActorBuff(gain.supportBuffs, nullptr, nullptr, false);
    if (!gain.reboundBuffId.empty() || !gain.takenBuffs.empty() || !gain.supportBuffs.empty())
        addStateAnimations(list, actor);
    // Casts are counted only for skills that limit how often they may be used.
    if (skill && (skill->seid == kSkillOnceOnly || skill->times)) ++actor.skillCastCounts[skill->skid + 1];
    // Takes all the HP he has now: with 250 HP and no other gain the change is -250, which leaves
    // 0.
    if (skill && skill->seid == kSkillCostsLife) gain.gain_hp -= actor.GetCurHp();
    if (gain.gain_hp || gain.gain_mp) addChange(list, actor, -gain.gain_hp, -gain.gain_mp);
}

// Conditions and achievements are told even when no battle screen is open; only the display is
// skipped then.
void Aftermath::tellConditions() const {
    WinConditionTool::getInstance()->BattleSetCondition(&gain, &actor);
    AchievementTool::getInstance()->BattleAchievementData(&gain, &actor);
    const BattleScreen* const screen = BattleScreen::current();
    if (!screen || !screen->infoLayer) return;
    screen->infoLayer->updataWinCon(false);
    // The boss's bar follows the damage in the statistics, as blows in a boss hunt queue no change
    // of HP.
    if (isBossHunt()) screen->infoLayer->hurtBossHp(history->battleStats->getBossHurt());
}

} // namespace

// Each call builds a new Aftermath, so the rewards already given and the blows counted start from
// nothing with each action.
void ScriptHandler::GenerateScriptState(ActionGain* gain, HistoryActor* actor, bool countSkillUse) {
    Aftermath(*this, *gain, *actor).write(countSkillUse);
}
