// The list that plays the turn of a round: its start for one side, its end for the other.
#include "battle/records/ActorBattleGainData.h"
#include "battle/records/BattleRepelRecord.h"
#include "battle/rules/States.h"
#include "core/Geometry.h"
#include "model/ActorBuff.h"
#include "model/BattleField.h"
#include "model/BattleTypes.h"
#include "model/GeneralLimits.h"
#include "script/RoundTurn.h"
#include "script/ScriptHandler.h"
#include "script/commands/ActorStateCommands.h"

namespace {

using enum Holder;

constexpr int kOnOwnTurn = 1058; // its counter is 1 while the round is his side's

// The cells of an effect's area around him, in the order of the table.
std::vector<DPoint> cellsAround(const HistoryActor& general, int areaParameter) {
    // The parameter counts areas from 1, the table from 0. Points lie in pairs: {0, 1, 1, 0}
    // around cell (5, 5) gives (5, 6) and (6, 5).
    const RangeData& area = vxData->getRange(areaParameter - 1);
    std::vector<DPoint> cells;
    for (int i = 0; i < area.count; ++i)
        cells.push_back({general.cellX + area.points[2 * i], general.cellY + area.points[2 * i + 1]});
    return cells;
}

// --- his records at the start of his round -----------------------------------

void armOnce(RoundTurn& turn, const Params& p) {
    // An existing record is left alone, so what has been used up in earlier rounds does not come
    // back.
    if (!turn.general.seidStates.count(p.effect())) turn.general.seidStates[p.effect()] = {{0, 1}, {1, p[0]}};
}

void tradeHpForShieldOnce(RoundTurn& turn, const Params& p) {
    // try_emplace reports whether the counter is new, which lets the trade happen only the first
    // time.
    if (!turn.general.seidCounters.try_emplace(p.effect(), 1).second) return;
    turn.general.SetCurHp(turn.ofMaxHp(p[0]), 0);
    turn.general.setDefShield(turn.ofMaxHp(p[0]));
}

// A missing stack starts at 0. With a limit of 3 the rounds give 1, 2, 3, 3.
void growStack(RoundTurn& turn, const Params& p) {
    int& stacks = turn.general.seidStates[p.effect()][1];
    stacks = std::min(stacks + 1, p[0]);
}

void setCounter(RoundTurn& turn, const Params& p) { turn.general.seidCounters[p.effect()] = 1; }

void resetCounter(RoundTurn& turn, const Params& p) { turn.general.seidCounters[p.effect()] = 0; }

void resetShownCounter(RoundTurn& turn, const Params& p) {
    resetCounter(turn, p);
    turn.general.setTypeTimes(0);
}

void resetUses(RoundTurn& turn, const Params&) {
    turn.general.perRoundEffects.clear();
    turn.general.pursuitCount = turn.general.followUpCount = 0;
}

// Place 0 keeps the latest round, place 1 the number of rounds tallied so far.
void tallyRound(RoundTurn& turn, const Params& p) {
    HistoryActor::Ids& record = turn.general.seidHitRecords[p.effect()];
    record[0] = history->GetCurRound();
    ++record[1];
}

// Erasing first makes the tally start over, so its count is 1 after each round start.
void restartTally(RoundTurn& turn, const Params& p) {
    turn.general.seidHitRecords.erase(p.effect());
    tallyRound(turn, p);
}

void forgetSaving(RoundTurn& turn, const Params&) {
    // A saving noted in the current round is kept; only an older one is forgotten.
    if (turn.general.savedRound < history->GetCurRound()) turn.general.savedRound = 0;
}

void forgetHits(RoundTurn& turn, const Params&) { turn.general.roundHitCounts.clear(); }

// Goes through the cells in the order of the table and stops at the first opponent with any shield
// left. Only he loses his shields and is marked; opponents without one are passed over.
void breakFirstShields(RoundTurn& turn, const Params& p) {
    for (const DPoint cell : cellsAround(turn.general, p[0])) {
        HistoryActor* other = history->FindOppoActorPosition(&turn.general, cell.x, cell.y);
        if (!other || std::max({other->getBloodShield(), other->getDefShield(), other->getAvoidShield()}) <= 0)
            continue;
        stripShields(*other);
        other->seidCounters[kShieldsBroken] = 1;
        return;
    }
}

void loseMomentum(RoundTurn& turn, const Params& p) {
    enum { lasts, since };
    const auto record = turn.general.roundSeidRecords.find(p.effect());
    if (record == turn.general.roundSeidRecords.end()) return;
    // A record made in round 3 that lasts 2 rounds holds in rounds 3 and 4 and is emptied at the
    // start of round 5.
    if (history->GetCurRound() < valueAt(record->second, since) + valueAt(record->second, lasts)) return;
    record->second.clear();
    turn.general.setTypeTimes(0);
}

void showShieldCharges(RoundTurn& turn, const Params& p) {
    turn.general.setTypeTimes(std::max(counterOf(turn.general, p.effect()), 0));
}

// These run before the general's buffs are updated for the round. Rows under a numbered effect
// pass its values to their function; resetUses needs none and ignores them.
constexpr Rule<RoundTurn> kRecords[] = {
    {general, kFirstHits, armOnce},
    {general, 1077, tradeHpForShieldOnce},
    {general, kStacksArmour, growStack},
    {general, kOnOwnTurn, setCounter},
    {always, 0, resetUses},
    {general, 793, tallyRound},
    {general, kMarksRound, restartTally},
    {general, kSurvivesWithOneHp, forgetSaving},
    {general, kEvadesByHits, forgetHits},
    {general, kShieldsBroken, breakFirstShields},
    {general, kCountedInAction, resetCounter},
    {general, 933, resetShownCounter},
    {general, kMomentum, loseMomentum},
    {general, 966, resetShownCounter},
    {general, 616, resetCounter},
    {general, kShieldCharges, showShieldCharges},
};

// --- what he gives and learns --------------------------------------------------

// Draws places below count until so many different ones have come.
std::set<int> drawPlaces(int count, int wanted) {
    // The set swallows repeats, so the loop goes on until enough different places have come.
    // wanted must not exceed count, or it would never end. With wanted at 0 or less nothing is
    // drawn, and a count of 0 does no harm.
    std::set<int> places;
    while (std::ssize(places) < wanted) places.insert(rand() % count);
    return places;
}

std::vector<HistoryActor*> drawComrades(HistoryActor& general, int areaParameter, int wanted) {
    std::vector<HistoryActor*> comrades;
    for (const DPoint cell : cellsAround(general, areaParameter))
        if (HistoryActor* comrade = history->FindOwnActorPosition(&general, cell.x, cell.y))
            comrades.push_back(comrade);
    // With no more comrades than wanted all are taken, which also keeps drawPlaces within its
    // bounds.
    if (wanted >= std::ssize(comrades)) return comrades;
    std::vector<HistoryActor*> drawn;
    for (const int place : drawPlaces(static_cast<int>(comrades.size()), wanted)) drawn.push_back(comrades[place]);
    return drawn;
}

// The state is the one that is left when all others have been drawn.
void blessComrades(RoundTurn& turn, const Params& p) {
    enum { count, area, firstBuff };
    const std::vector<HistoryActor*> comrades = drawComrades(turn.general, p[area], p[count]);
    // The values after the first two are the states on offer. With {2, 5, 11, 12, 13}, two
    // comrades from area 5 are drawn; if places 0 and 2 are dropped, state 12 is left, and both
    // comrades receive that same one.
    const int offered = p.size() - firstBuff;
    const std::set<int> dropped = drawPlaces(offered, offered - 1);
    BuffIds state;
    for (int place = 0; place < offered; ++place)
        if (!dropped.count(place)) state[p[firstBuff + place]] = 1;
    for (HistoryActor* comrade : comrades) comrade->updateActorBuff(state, nullptr, nullptr, false);
}

// Kept apart from kRecords so that it runs after the general's own states and recovery. The states
// are given at once, so a comrade whose round start comes later in the loop already has his by
// then.
constexpr Rule<RoundTurn> kForOthers[] = {{general, 2054, blessComrades}};

void learn(RoundTurn& turn, const Params& p) {
    if (p[0] <= 0) return;
    history->battleStats->setActorGetExpData(turn.general.actorId + 1, 0, p[0]);
    // There is no action behind this experience, hence the null gain.
    turn.scripts.GenerateScriptActorGetExp(nullptr, &turn.general, p[0]);
}

// Slot and kind are template arguments so that each piece of gear gives a plain function that fits
// into the rule table. The statistics are told half the amount, rounded down, while the gear
// receives all of it.
template <int slot, int expKind>
void trainGear(RoundTurn& turn, const Params& p) {
    if (p[0] <= 0) return;
    history->battleStats->setActorGetExpData(turn.general.actorId + 1, expKind, p[0] / 2);
    turn.scripts.GenerateScriptUpdateGood(turn.general.equipSlots.at(slot), p[0], &turn.general);
}

constexpr Rule<RoundTurn> kExperience[] = {
    {general, 801, learn},
    {general, 802, trainGear<kWeaponSlot, 1>},
    {general, 803, trainGear<kArmourSlot, 2>},
};

bool battleTeaches() { return givesExperience() && !isBattleOf({kStoryHallBattle}); }

// An opponent's aura says how many generals of the side lose their action.
void holdBack(HistoryActor& general, int& heldBack) {
    constexpr int kHoldingAura = 960, kFirstImmuneId = 1000;
    // heldBack is shared by the whole side, so an aura of 2 stops the first two generals who can
    // be stopped. Those who are immune or have already finished do not use up the number.
    const int most = general.getEnemyRangeEffect(kHoldingAura, false);
    if (heldBack >= most || general.actorId >= kFirstImmuneId || general.action_finished() == 1) return;
    general.handleActionFinished();
    ++heldBack;
}

void dropShieldOfMp(HistoryActor& general) {
    if (!general.isHadSpecial(kShieldOfMp) || !general.seidCounters.count(kShieldOfMp)) return;
    // The counter is emptied in the same step, so the shield is taken away only once for each time
    // it was raised.
    if (std::exchange(general.seidCounters[kShieldOfMp], 0) > 0) general.setDefShield(0);
}

// --- the end of his round ------------------------------------------------------

void catchStatesOfAuras(RoundTurn& turn, const Params&) {
    if (turn.general.addEnemyDebuffEffect()) turn.showStates();
}

// Adds up what the comrades around him supply, counting a negative share as 0, and lessens the sum
// once rather than each share. The heal is passed on as a negative loss.
void healBesideComrades(RoundTurn& turn, const Params&) {
    const Params::List supplied = turn.general.isAroundActorByType(kHealsAtRoundEnd, true);
    int sum = 0;
    for (const Params::Group group : Params(supplied, kHealsAtRoundEnd).groups()) sum += std::max(group[1], 0);
    const int heal = sum ? lessenedHeal(turn.general, sum) : 0;
    if (!heal) return;
    turn.change(-heal, 0);
    turn.reportAuraHeal(heal);
}

void startCharging(RoundTurn& turn, const Params&) {
    HistoryActor& general = turn.general;
    // A charge that is still held is not started again, so its buff is neither renewed nor shown a
    // second time.
    if (valueAt(general.seidStates, kChargeState, 1)) return;
    general.seidStates[kChargeState].clear();
    general.updateActorBuff({{kChargeBuff, 1}}, nullptr, nullptr, false);
    turn.scripts.add<ScriptRunBuffAction>(&general, kChargeBuff);
    if (history->battleRecordOn)
        BattleRepelRecord::getInstance()->saveStartRoundRecord(general.actorId + 1, {{kChargeBuff, 1}}, {});
}

void showWeakening(RoundTurn& turn, const Params&) {
    // Only a counter of exactly 1 is pending; setting it to 0 keeps the states from being shown
    // again at the next round end.
    if (counterOf(turn.general, kWeakensNearest) != 1) return;
    turn.general.seidCounters[kWeakensNearest] = 0;
    turn.showStates();
}

void wasteAway(RoundTurn& turn, const Params& p) {
    if (const int loss = turn.survivable(turn.ofMaxHp(p[0]))) turn.changeAndShow(loss, 0);
}

void countCaptivity(RoundTurn& turn, const Params&) {
    HistoryActor& general = turn.general;
    // Counts only for generals won over for a number of rounds. With controlRounds at 2, the first
    // round end makes the count 1 and the second makes it 2, which releases him.
    if (general.camp == kOwnCamp && general.controlRounds && ++general.controlRoundCount >= general.controlRounds)
        general.delete_controlled_by_enemy();
}

void forgetExtraActions(RoundTurn& turn, const Params&) {
    turn.general.moveAgainPhase = turn.general.extraActionUsed = 0;
    for (const int effect : {527, 981, 982}) turn.general.tempSeidValues[effect] = 0;
}

// countCaptivity stands near the end because it may let the general go; the rules above it still
// treat him as one of the side whose round ends.
constexpr Rule<RoundTurn> kRoundEnd[] = {
    {always, kStateAura, catchStatesOfAuras},
    {always, kHealsAtRoundEnd, healBesideComrades},
    {general, kOnOwnTurn, resetCounter},
    {general, kCharges, startCharging},
    {always, kWeakensNearest, showWeakening},
    {general, kWastesAway, wasteAway},
    {always, 0, countCaptivity},
    {always, 0, forgetExtraActions},
};

} // namespace

// One side starts its round while the other ends its own. The starters get their states and
// recovery first, then the opponents' round end is written, and only then do the starters lose the
// shield that their MP had raised. The generals are gathered anew for each pass, since a round end
// may release a captive.
void ScriptHandler::GenerateScriptListActorState(int side, History* history) {
    if (history->battleRecordOn) BattleRepelRecord::getInstance()->startRoundRecordStart();
    setScriptListIsNuLL();
    const int camp = side == 0 ? kOwnCamp : kEnemyCamp;
    int heldBack = 0;
    for (HistoryActor* starting : generalsOnField(sideOfCamp(camp))) {
        ChangeActorState(starting);
        holdBack(*starting, heldBack);
    }
    for (HistoryActor* ending : generalsOnField(opponentsOfCamp(camp))) {
        RoundTurn turn(*this, *ending);
        runRules(turn, kRoundEnd);
    }
    for (HistoryActor* starting : generalsOnField(sideOfCamp(camp))) dropShieldOfMp(*starting);
    if (history->battleRecordOn) BattleRepelRecord::getInstance()->startRoundRecordEnd();
}

// Writes the start of one general's round. His records are brought up to date first, then his
// buffs, and only then come auras, suffering and rest, which therefore work with this round's
// states. Blessings for comrades and experience follow at the end.
void ScriptHandler::ChangeActorState(HistoryActor* actor) {
    RoundTurn turn(*this, *actor);
    runRules(turn, kRecords);
    // Taken before the buffs are updated, so the rest of the turn works with the charge he brought
    // into the round.
    turn.charges = valueAt(actor->seidStates, kChargeState, 1);
    actor->RoundStartUpdataBuff();
    turn.maxHp = maxHpOf(*actor); // a state may have come or gone that changes them
    turn.maxMp = maxMpOf(*actor);
    turn.showStates();
    turn.reportHp(0);
    turn.reportMp(0);
    regenerateInAuras(turn);
    sufferAndRecover(turn);
    rest(turn);
    runRules(turn, kForOthers);
    if (actor->camp == kOwnCamp && battleTeaches()) runRules(turn, kExperience);
}
