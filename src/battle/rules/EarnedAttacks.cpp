// The further blows that a blow earns. They are only noted here; the controller carries them out.
#include "battle/rules/Hit.h"

namespace {

using enum Holder;

// Reads the first entry unchecked, relying on GenerateSpecialAttack to run the rules only when
// there is a first target. If somebody shares the blow, his HP and id count instead of the struck
// general's.
HistoryActor& victimOf(const Resolution& whole) {
    const ActionSingleGain& first = *whole.action.firstEntry();
    return first.shareActor ? *first.shareActor : *first.hitActor;
}

// A general who gets a whole action for a kill gets no blow besides.
bool earnsByKill(const Resolution& whole, const char* role) {
    // An attacker who already strikes in this role earns nothing more through it.
    if (whole.strikesAs(role) || whole.attacker.isHadSpecial(kActsAfterKill)) return false;
    if (whole.isOfKind({ActionMarks::kFightAttack})) return false;
    if (whole.isOfKind({ActionMarks::kCounterAttack}) && whole.strikesAs("fight")) return false;
    const ActionSingleGain& first = *whole.action.firstEntry();
    // Both gains are negative for damage: 50 HP with -40 and -10 comes to 0, which is a kill.
    return victimOf(whole).GetCurHp() + first.gain_hp + first.attackOtherHp <= 0;
}

// Who takes over an earned attack, by felling its striker, also takes over its count.
template <class Mark>
Mark& markIn(std::optional<Mark>& mark) {
    // An existing mark is kept, because emplacing again would wipe what it has gathered, such as
    // the generals already fought.
    return mark ? *mark : mark.emplace();
}

void strikeOn(Resolution& whole, const Params&) {
    if (whole.isOfKind({ActionMarks::kInductAttack}) || !earnsByKill(whole, "induct")) return;
    auto& mark = markIn(whole.marks.inductFollowMap);
    // Stored one above the actorId, the same form that strikesAs compares with the roleMap.
    mark.striker = whole.attacker.actorId + 1;
    mark.victim = victimOf(whole).actorId + 1;
}

void breakThrough(Resolution& whole, const Params& p) {
    constexpr int kCountsBreaks = 659;
    HistoryActor& breaker = whole.attacker;
    // A value already stored under this effect means that he is breaking through now, so the kill
    // earns no new start.
    if (valueAt(breaker.tempSeidValues, p.effect()) || !earnsByKill(whole, "destroys")) return;
    auto& mark = markIn(whole.marks.destroyFollowMap);
    mark.breaker = breaker.actorId + 1;
    // The key is the plain actorId here, while fightAll enters its opponents one higher.
    mark.struck[victimOf(whole).actorId] = 1;
    if (breaker.isHadSpecial(kCountsBreaks)) ++breaker.seidCounters[kCountsBreaks];
}

// Unlike the two rules above, this one asks for no kill.
void fightAll(Resolution& whole, const Params&) {
    if (whole.isOfKind({ActionMarks::kFightAttack}) || whole.strikesAs("fight")) return;
    auto& mark = markIn(whole.marks.fightFollowMap);
    mark.fighter = whole.attacker.actorId + 1;
    mark.fought[whole.action.firstTarget()->actorId + 1] = 1;
}

std::vector<HistoryActor*> otherOpponentsInReach(HistoryActor& striker, const HistoryActor* struck) {
    std::vector<HistoryActor*> found;
    for (const auto& [_, offset] : striker.getAttackAreaPoint()) {
        // The offsets are relative to the striker's own cell.
        HistoryActor* there =
            history->FindOppoActorPosition(&striker, striker.cellX + offset.first, striker.cellY + offset.second);
        if (there && there != struck) found.push_back(there);
    }
    return found;
}

void sweep(Resolution& whole, const Params& p) {
    ActionMarks& marks = whole.marks;
    if (!whole.isOfKind({ActionMarks::kMainAttack}) || marks.splashActor) return;
    // Set before anything is drawn, so a sweep that finds nobody still counts as noted and is not
    // started again.
    marks.splashActor = &whole.attacker;
    marks.splashTargets.clear();
    std::vector<HistoryActor*> open = otherOpponentsInReach(whole.attacker, whole.action.firstTarget());
    const int count = static_cast<int>(open.size());
    for (int picked = 0; picked < std::min(p[0], count);) {
        // With fewer picks than opponents the draw is random, otherwise the list is walked in
        // order. A taken slot becomes null and a second draw of it does not count, so nobody is
        // chosen twice: 2 of 5 may need several draws, while 3 of 2 takes slots 0 and 1.
        HistoryActor*& drawn = open[p[0] < count ? rand() % count : picked];
        if (drawn) marks.splashTargets.push_back(std::exchange(drawn, nullptr)), ++picked;
    }
}

constexpr Rule<Resolution> kEarned[] = {
    {attacker, kStrikesOnAfterKill, strikeOn},
    {attacker, kBreaksThrough, breakThrough},
    {attacker, 203, fightAll},
    {attacker, kSweeps, sweep},
};

} // namespace

void GenerateSpecialAttack(Resolution& whole) {
    if (whole.action.firstTarget()) runRules(whole, kEarned);
}
