// What the start of his round gives a general of HP and MP, and what it takes.
#include "battle/rules/States.h"
#include "model/ActorBuff.h"
#include "model/BattleField.h"
#include "script/RoundTurn.h"

namespace {

using enum Holder;

// A percent of a guild boss's HP would dwarf all that the players do to him, whether he gains or loses it.
int cappedForBoss(const RoundTurn& turn, int amount) {
    // Holds in both directions: 800 becomes 500 and -800 becomes -500. Other generals, and enemies
    // who are not in the boss index, pass unchanged.
    constexpr int kMostForBoss = 500;
    if (history->battleType != kGuildBossBattle || turn.general.camp != kEnemyCamp) return amount;
    const NetWarInfo* war = vxData->m_mNetWarInfo[history->curWarId];
    return war && war->bossIndex.count(turn.general.actorId + 1) ? std::clamp(amount, -kMostForBoss, kMostForBoss)
                                                                 : amount;
}

// --- losses: each takes the place of those before it -------------------------

void loseToPoison(RoundTurn& turn, const Params& p) {
    // The second value is a ceiling, and 0 means none. With 1000 max HP and 10 percent, a ceiling
    // of 60 takes 60, and none takes 100.
    turn.hpLoss = p[1] ? std::min(turn.ofMaxHp(p[0]), p[1]) : turn.ofMaxHp(p[0]);
}

void loseToStrongPoisons(RoundTurn& turn, const Params&) {
    // Both poisons have a row that leads here. Each run sets the whole sum anew, so having both
    // does not count them twice.
    turn.hpLoss = turn.ofMaxHp(Params(turn.general, kFestering)[0] + Params(turn.general, kStrongPoison)[0]);
}

void loseToCaster(RoundTurn& turn, const Params& p) {
    const ActorBuff* state = turn.general.getBuffElem(p.effect());
    // The caster is stored as actor id plus one, with 0 for nobody. When he can't be found, the
    // loss from an earlier rule stays.
    HistoryActor* source = state && state->caster ? history->FindOppoActor(&turn.general, state->caster - 1) : nullptr;
    if (source) turn.hpLoss = percentOf(figureByCode(*source, p[0]), p[1]);
}

void loseShare(RoundTurn& turn, const Params& p) { turn.hpLoss = turn.ofMaxHp(p[0]); }

void bleed(RoundTurn& turn, const Params& p) {
    // The percent grows with the number stored for the state: 5 percent at 3 takes 15 percent of
    // max HP.
    if (turn.general.seidStates.count(p.effect()))
        turn.hpLoss = turn.ofMaxHp(p[0] * valueAt(turn.general.seidStates, p.effect(), 1));
}

// The counter says whether he could pay.
void payWithHp(RoundTurn& turn, const Params& p) {
    constexpr int kPaysLess = 945;
    const int price = turn.ofMaxHp(p[0]);
    // He must keep at least one HP, so a price of 100 can't be paid with 100. The full price
    // decides this, even when kPaysLess would lower what he then pays.
    const bool canPay = price < turn.hp();
    turn.general.seidCounters[p.effect()] = canPay;
    if (!canPay) return;
    const Params less(turn.general, kPaysLess);
    turn.hpLoss = less ? std::min(price, turn.ofMaxHp(less[0])) : price;
}

// Takes no HP and leaves hpLoss alone. A broken shield costs him one renewal: that round only
// clears the counter, and a later one builds the shield from his max MP. A shield that still holds
// is not topped up.
void renewShieldOfMp(RoundTurn& turn, const Params& p) {
    HistoryActor& general = turn.general;
    if (counterOf(general, kShieldsBroken))
        general.seidCounters[kShieldsBroken] = 0;
    else if (general.getDefShield() < 1)
        general.setDefShield(percentOf(turn.maxMp, p[1]));
}

void loseDownToFloor(RoundTurn& turn, const Params& p) {
    const int loss = turn.ofMaxHp(p[0]);
    // With 1000 max HP, a loss of 10 percent and a floor of 30, he loses 100 at 401 HP, but at 400
    // this rule takes nothing, since he would land on the floor itself.
    if (turn.hp() - loss > turn.ofMaxHp(p[1])) turn.hpLoss = loss;
}

constexpr Rule<RoundTurn> kLosses[] = {
    {general, kPoison, loseToPoison},
    {general, kFestering, loseToStrongPoisons},
    {general, kStrongPoison, loseToStrongPoisons},
    {general, kRemembersCaster, loseToCaster},
    {general, kWastesAway, loseShare},
    {general, 949, loseShare},
    {general, kBleeding, bleed},
    {general, 874, payWithHp},
    {general, 1023, renewShieldOfMp},
    {general, 665, loseDownToFloor},
};

// Cut already here, so that recovery is set against what he can really lose. At 50 HP a burn of
// 100 becomes 49, and a heal of 30 leaves a loss of 19.
void burn(RoundTurn& turn, const Params& p) { turn.hpLoss = turn.survivable(turn.ofMaxHp(p[0])); }

void recover(RoundTurn& turn, const Params& p) {
    // The result may turn negative, which is a heal, but not beyond the HP he lacks. At 900 of
    // 1000 HP, a loss of 50 and a heal of 200 give -100 and not -150.
    turn.hpLoss = std::max(turn.hpLoss - turn.healOfMaxHp(p[0]), turn.hp() - turn.maxHp);
}

// Burning stands before recovery because recover() subtracts from the loss that burn() sets.
constexpr Rule<RoundTurn> kBurnAndRecovery[] = {
    {general, kScorched, burn},
    {general, 8, recover},
    {general, 1207, recover},
};

template <size_t count>
int suffer(RoundTurn& turn, const Rule<RoundTurn> (&rules)[count]) {
    // The tables share this figure, so each run has to start from 0.
    turn.hpLoss = 0;
    runRules(turn, rules);
    // A negative loss, which is a heal, passes survivable() unchanged. The result goes back to the
    // caller, who reports it to the statistics.
    const int loss = turn.survivable(cappedForBoss(turn, turn.hpLoss));
    if (loss) {
        turn.changeAndShow(loss, 0);
        turn.record(loss, 0);
    }
    return loss;
}

void healByCleansing(RoundTurn& turn, const Params& p) {
    const std::vector<int> debuffs = removableStates(turn.general);
    if (debuffs.empty()) return;
    // Each removable state adds the percent once more: 5 percent with three of them heals 15
    // percent. They are counted before they are cancelled below.
    const int whole = lessenedHeal(turn.general, turn.ofMaxHp(p[0]) * static_cast<int>(debuffs.size()));
    const int heal = cappedForBoss(turn, whole);
    HistoryActor::Ids types;
    // The cancelling takes state types as keys, so the buff ids are translated first.
    for (const int buffId : debuffs) types[stateTypeOf(buffId)] = 1;
    turn.general.CancleActorDebuff(types);
    turn.changeAndShow(-heal, 0);
    turn.record(-heal, 0);
}

constexpr Rule<RoundTurn> kCleansing[] = {{general, 1040, healByCleansing}};

// --- rest --------------------------------------------------------------------

void feedOnAuras(RoundTurn& turn, const Params&) {
    constexpr int kHealsByAuras = 1105;
    enum { ofOpponents, ofComrades };
    HistoryActor& general = turn.general;
    const std::vector<int> auras = general.getRangeEffectListForMaxActor();
    if (const Params p(general, kHealsByAuras); p) {
        general.seidCounters[kHealsByAuras] = auras[ofComrades];
        // Each comrade's aura adds the first value up to the second: 5 percent with four auras and
        // a ceiling of 15 heals 15 percent.
        turn.hpGain += turn.healOfMaxHp(std::min(p[0] * auras[ofComrades], p[1]));
    }
    // These counters are overwritten at each rest, so they tell how many auras reach him now.
    if (general.isHadSpecial(kEvadesByAuras)) general.seidCounters[kEvadesByAuras] = auras[ofComrades];
    if (general.isHadSpecial(kResistsUnderAuras)) general.seidCounters[kResistsUnderAuras] = auras[ofOpponents];
}

void restOnTerrain(RoundTurn& turn, const Params&) {
    const LandformAttr* land = vxData->m_mLandformAttr[terrainUnder(turn.general)];
    if (!land) return;
    // Terrain gives a fixed amount and a percent together. Only the HP part goes through
    // lessenedHeal().
    turn.hpGain += lessenedHeal(turn.general, land->int_hp + turn.ofMaxHp(land->percent_hp));
    turn.mpGain += land->int_mp + percentOf(turn.maxMp, land->percent_mp);
}

void regainShareOfHp(RoundTurn& turn, const Params& p) { turn.hpGain += turn.healOfMaxHp(p[0]); }

void regainShareOfMp(RoundTurn& turn, const Params& p) { turn.mpGain += percentOf(turn.maxMp, p[0]); }

void healBesideHealer(RoundTurn& turn, const Params&) {
    // The healers' gift goes only to one who has a helpful state himself. Several groups add up.
    if (!countStates(turn.general, StateKind::helpful)) return;
    const Params::List supplied = turn.general.isAroundActorByType(kHealsHelped, true);
    for (const Params::Group group : Params(supplied, kHealsHelped).groups()) turn.hpGain += turn.healOfMaxHp(group[1]);
}

void healByCharges(RoundTurn& turn, const Params& p) {
    // The charges multiply the percent: 3 charges at 4 percent heal 12. Whoever builds the turn
    // must set them before rest().
    if (turn.charges > 0) turn.hpGain += turn.healOfMaxHp(turn.charges * p[0]);
}

void regainHp(RoundTurn& turn, const Params& p) { turn.hpGain += p[0]; }

void regainMp(RoundTurn& turn, const Params& p) { turn.mpGain += p[0]; }

// Unlike the losses, these rows add to the sums, so their order does not change the totals.
// Healing beside a healer runs for everybody, because the effect belongs to the neighbour and not
// to the one who rests.
constexpr Rule<RoundTurn> kRest[] = {
    {always, 0, feedOnAuras},
    {always, 0, restOnTerrain},
    {general, 503, regainShareOfHp},
    {general, 504, regainShareOfMp},
    {always, kHealsHelped, healBesideHealer},
    {general, 896, healByCharges},
    {general, 546, regainHp},
    {general, 505, regainMp},
};

} // namespace

void regenerateInAuras(RoundTurn& turn) {
    enum { hpAura = 957, mpAura, hpPercentAura = 968, mpPercentAura };
    HistoryActor& general = turn.general;
    const std::vector<HistoryActor*> comrades = generalsOnField(sideOfCamp(general.camp));
    std::map<int, int> sums;
    // Every comrade on the field is asked what his auras give at this general's cell, and equal
    // auras add up.
    for (HistoryActor* comrade : comrades)
        for (const int aura : {hpAura, mpAura, hpPercentAura, mpPercentAura})
            sums[aura] += comrade->getTotalRangeEffectTotalNum(aura, true, general.cellX, general.cellY);
    // The last stand helps only while his side has fewer generals on the field than the other.
    if (comrades.size() < generalsOnField(opponentsOfCamp(general.camp)).size())
        sums[hpPercentAura] += Params(general, kLastStand)[0];

    int hp = sums[hpAura] + turn.ofMaxHp(sums[hpPercentAura]);
    // The order counts: the heal is lessened first, then capped for a boss, then cut to what he
    // lacks. With 50 HP missing, a heal of 80 ends as 50.
    if (hp > 0) hp = lessenedHeal(general, hp);
    hp = std::min(cappedForBoss(turn, hp), turn.maxHp - turn.hp());
    const int mp = std::min(cappedForBoss(turn, sums[mpAura] + percentOf(turn.maxMp, sums[mpPercentAura])),
                            turn.maxMp - general.GetCurMp());

    const bool facesBoss = history->battleType == kBossBattle || history->battleType == kLastChapterBattle;
    if (!facesBoss || general.camp != kEnemyCamp) turn.change(-hp, -mp);
    if (hp || mp) turn.record(-hp, -mp);
    turn.reportHp(hp);
    turn.reportMp(mp);
}

void sufferAndRecover(RoundTurn& turn) {
    // Appended before the second table runs, so its loss is already in hpAhead. At 100 HP, after a
    // loss of 80, a burn of 50 is cut to 19.
    if (const int loss = suffer(turn, kLosses)) turn.reportHp(-loss);
    const int secondLoss = suffer(turn, kBurnAndRecovery);
    // Cleansing comes after the losses, so the states it removes have still hurt him this round.
    runRules(turn, kCleansing);
    turn.reportHp(-secondLoss);
}

// The gains are gathered in the turn and not reset here, so this may run only once for each turn.
// They are cut to what he lacks: with 30 HP missing, 80 gathered give 30.
void rest(RoundTurn& turn) {
    runRules(turn, kRest);
    // Terrain may take instead of giving.
    const int hp = -turn.survivable(cappedForBoss(turn, -std::min(turn.hpGain, turn.maxHp - turn.hp())));
    // The sign is turned twice, as for the HP, but MP needs no survivable() because it may fall to
    // nothing.
    const int mp = -cappedForBoss(turn, -std::min(turn.mpGain, turn.maxMp - turn.general.GetCurMp()));
    if (hp > 0 || mp > 0) {
        turn.changeAndShow(-hp, -mp);
        turn.record(-hp, -mp);
    }
    turn.reportHp(hp);
    turn.reportMp(mp);
}
