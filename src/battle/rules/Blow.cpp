// The frame of a normal attack's weighing, and the rules on its finished damage.
#include "battle/rules/Blow.h"

#include "battle/rules/MovePath.h"
#include "battle/rules/SingleGainRules.h"
#include "battle/rules/States.h"
#include "battle/view/BattleActor.h"

namespace {

using enum Holder;

// Goes by the terrain under the attacker, not by moveTerrain as strikesFromRoughTerrain does. The
// raised jobRestraint also scales the damage that ignored defence brings.
void restrainFromRoughTerrain(Blow& blow, const Params& p) {
    if (Blow::isRough(terrainUnder(blow.attacker))) blow.jobRestraint += p[1];
}

constexpr Rule<Blow> kRestraint[] = {{attacker, 823, restrainFromRoughTerrain}};

// Needs the finished power and defence. With level 20, power 200, defence 120 and a hero restraint
// of 100 percent, the sum is 20 + 2 + 20 + 35 = 77; a jobRestraint of 10 adds 7 and gives 84. A
// defence far above the power can make it negative, which hurtAtLeastOne catches later.
void weighBaseDamage(Blow& blow) {
    constexpr int kBareDamage = 35;
    blow.jobRestraint = GetJobPKHartnum(classOf(blow.attacker), classOf(blow.target));
    runRules(blow, kRestraint);
    const int power = percentOf(blow.power, blow.heroRestraint(kPower));
    const int damage = blow.attacker.GetActorLv() + power / 100 + (power - blow.defence) / 4 + kBareDamage;
    blow.baseDamage = damage + percentOf(damage, blow.jobRestraint);
}

// Two generals can never shrug a blow off altogether.
bool alwaysFeelsBlows(const HistoryActor& general) {
    const auto isOne = [](int actorId) { return actorId == 335 || actorId == 1135; };
    return isOne(general.actorId) || isOne(general.copyId);
}

// Turns positive damage into negative gains. A baseDamage of 84 with percent 20 becomes 84 + 16 =
// 100, and a flatDamage of 5 then makes gain_hp -105, so no percent touches the flat part. A
// defenceIgnored of -40 yields 10, raised by jobRestraint and then by the same percents, and is
// kept apart in extraDamage.
void writeDamage(Blow& blow) {
    constexpr int kLeastPercent = -95;
    if (alwaysFeelsBlows(blow.target)) blow.percent = std::max(blow.percent, kLeastPercent);
    const auto raised = [&](int damage) {
        return damage + percentOf(damage, blow.percent) + tenThousandthsOf(damage, blow.finePercent);
    };
    const int ofIgnoredDefence = -blow.defenceIgnored / 4;
    blow.entry.baseDamage = -blow.baseDamage;
    blow.entry.gain_hp = -raised(blow.baseDamage) - blow.flatDamage;
    blow.entry.extraDamage = -raised(ofIgnoredDefence + percentOf(ofIgnoredDefence, blow.jobRestraint));
}

// --- the finished damage ---------------------------------------------------

int drainPercent(const Blow& blow, int usual) {
    constexpr int kDrainsByState = 960;
    // The first group whose harmful state the target has replaces the usual percent; later groups
    // are not looked at.
    for (const Params::Group group : blow.ofAttacker(kDrainsByState).groups())
        if (isInState(blow.target, group[0], StateKind::harmful)) return group[1];
    return usual;
}

// The healing goes to the action, which belongs to the attacker, while the entry belongs to the
// target. The cap p[1] applies after lessenedHeal.
void drainHp(Blow& blow, const Params& p) {
    if (blow.entry.gain_hp >= 0) return;
    const int drained = percentOf(-blow.entry.gain_hp, drainPercent(blow, p[0]));
    blow.action.gain_hp += std::min(lessenedHeal(blow.attacker, drained), p[1]);
}

// The share grows with the HP the attacker lacks: at half health, with p[0] 50 and 200 damage, he
// regains 0.5 x 50 x 200 / 100 = 50, at most p[1].
void drainByWounds(Blow& blow, const Params& p) {
    if (blow.entry.gain_hp >= 0) return;
    const float wounds = 1 - static_cast<float>(blow.attacker.GetCurHp()) / static_cast<float>(maxHpOf(blow.attacker));
    const int drained = truncated(wounds * static_cast<float>(p[0]) * static_cast<float>(-blow.entry.gain_hp) / 100.0f);
    blow.action.gain_hp += std::min(drained, p[1]);
}

// The lead is halved and cut before it is multiplied: 21 points with p[0] 3 give 10 x 3 = 30, so
// the damage becomes 130 percent. An equal or weaker attacker changes nothing.
void overpower(Blow& blow, const Params& p) {
    const int lead = (blow.attacker.GetBasepower() - blow.target.GetBasepower()) / 2 * p[0];
    if (lead > 0) blow.entry.gain_hp = scaledInDouble(blow.entry.gain_hp, std::min(lead, p[1]) + 100);
}

void burnMp(Blow& blow, const Params& p) { blow.entry.gain_mp -= p[0]; }

// Pays only while the action lists no entry, so that further targets do not each bring MP.
void gainMpOnce(Blow& blow, const Params& p) {
    if (blow.action.singleGains.empty()) blow.action.gain_mp += p[0];
}

void spendMp(Blow& blow, const Params& p) {
    const int mp = blow.attacker.GetCurMp();
    const int spent = percentOf(mp, p[0]);
    // Someone with any MP pays at least 1: a tenth of 7 MP would be cut to 0.
    blow.action.gain_mp -= mp > 0 ? std::max(spent, 1) : spent;
}

void hurtAtLeastOne(Blow& blow, const Params&) {
    blow.entry.gain_hp = std::min(blow.entry.gain_hp, -1);
    blow.entry.baseDamage = std::min(blow.entry.baseDamage, -1);
}

// Adds the attacker's current MP to the damage, or a share of his maximum once his MP percent is
// down to reserve[0]. With 20 of 100 MP and a reserve of {30, 50}, the blow gains 50 instead of
// 20. The cost replaces any earlier mpCost.
void strikeWithMp(Blow& blow, const Params&) {
    constexpr int kMpBlowIsFree = 550, kReserveIsFree = 819, kMpReserve = 1101;
    const int mp = blow.attacker.GetCurMp(), maxMp = maxMpOf(blow.attacker);
    const Params reserve = blow.ofAttacker(kMpReserve);
    const bool usesReserve = reserve && reserve[0] >= quotient(mp * 100, maxMp);
    blow.entry.mpDamage -= usesReserve ? percentOf(maxMp, reserve[1]) : mp;
    if (usesReserve && blow.ofAttacker(kReserveIsFree))
        blow.action.mpCost = 0;
    else if (!blow.ofAttacker(kMpBlowIsFree))
        blow.action.mpCost = std::max(1, mp / 10);
}

void blockAnswer(Blow& blow, const Params& p) { blow.entry.skillBackBlock = p[0]; }

// Order matters: the drains read gain_hp before overpower scales it and before the minimum of one
// damage applies. Of the two blockAnswer rows the target's comes last, so its percent replaces the
// attacker's.
constexpr Rule<Blow> kFinishedDamage[] = {
    {attacker, 509, drainHp},     {attacker, 897, drainByWounds},
    {attacker, 560, overpower},   {attacker, 511, burnMp},
    {attacker, 510, gainMpOnce},  {attacker, 807, spendMp},
    {always, 0, hurtAtLeastOne},  {attacker, 532, strikeWithMp},
    {attacker, 236, blockAnswer}, {target, kAsleep, shared<wakeSleeper>},
    {target, 1110, blockAnswer},
};

} // namespace

const MovePath* Blow::way() const {
    const DList<MovePath>* ways = BattleActor::moveList;
    if (!ways) return nullptr;
    // A positive index picks the way directly, and one past the end gives null; 0 or less falls
    // through to the search by cell.
    if (action.pointIndex > 0) return action.pointIndex < ways->size() ? ways->elementAt(action.pointIndex) : nullptr;
    for (int i = 0; i < ways->size(); ++i) {
        const MovePath* way = ways->elementAt(i);
        if (way->x == action.move.x && way->y == action.move.y) return way;
    }
    return nullptr;
}

// The stages build on each other: base damage needs power and defence, and the percents by
// condition need baseDamage as well as the flags set while weighing the hit chance. The caller
// owns the returned entry; it is not added to gain here, though the rules do change gain's own HP,
// MP and cost.
std::unique_ptr<ActionSingleGain> CalcAttackSingleGain(HistoryActor* attacker, HistoryActor* target, ActionGain* gain,
                                                       bool preview, int hitAdd, int lineCount,
                                                       const ActionMarks& marks) {
    auto entry = std::make_unique<ActionSingleGain>();
    Blow blow(*attacker, *target, *gain, *entry, marks);
    blow.lineCount = lineCount;
    weighHitChance(blow, hitAdd);
    weighPowerAndDefence(blow);
    weighBaseDamage(blow);
    weighPercentByPlace(blow);
    weighPercentByCondition(blow);
    entry->probability = blow.hitChance;
    writeDamage(blow);
    runRules(blow, kFinishedDamage);
    SetBattleStateEffect(attacker, target, entry.get(), gain, nullptr);
    // luckyDamage is positive and gain_hp negative, so adding it takes the lucky part back out:
    // -120 with 20 of luck shows as -100.
    if (preview) blow.showPreview(entry->gain_hp + entry->mpDamage + blow.luckyDamage);
    return entry;
}
