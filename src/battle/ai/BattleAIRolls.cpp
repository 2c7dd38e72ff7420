// The rolls between the choice of an action and its resolution.
#include "battle/ai/BattleAI.h"

#include "battle/ai/Aiming.h"
#include "battle/records/BattleReplay.h"
#include "battle/rules/Arithmetic.h"
#include "battle/rules/Figures.h"
#include "battle/rules/Params.h"
#include "data/EffectTypes.h"
#include "data/GameIds.h"

namespace {

// Settles by chance what follows a chosen action: a second blow, a second cast, a chain of blows,
// a push. GenerateAttackType and the two GenerateSkillType methods run the choice's delayed work
// or read its entries, then leave the outcome in marks held by BattleAI. The chances are worked
// out by separate methods in percent. During playback the double attack is copied from the record
// and not rolled.
constexpr float kCertain = 100;

// The roll is 0 to 99, so 100 is certain and 0 is impossible; a chance of 30 wins on 0 to 29.
bool rollsUnder(float chance) { return chance > static_cast<float>(rand() % 100); }

// Stored marks use ids one higher than the actor ids.
int heroIdOf(const HistoryActor& general) { return general.actorId + 1; }

// Two generals without explosion give not-a-number, which passes both limits and fails every roll.
float doubleChanceByExplosion(HistoryActor& attacker, HistoryActor& target) {
    constexpr float kLeast = 1, kMost = 90;
    const float ratio =
        static_cast<float>(plainAbility(attacker, kExplosion)) / static_cast<float>(plainAbility(target, kExplosion));
    // Equal explosion gives 3 percent. Both formulas meet at 20 percent for a ratio of 2, and 3 to
    // 1 gives about 90, the upper limit. A target with none makes the ratio infinite, which ends
    // at 90 too.
    const float chance = (ratio >= 2 ? std::fmaf(0.7f, ratio, -1.2f) : std::fmaf(0.17f, ratio, -0.14f)) * 100;
    return chance < kLeast ? kLeast : chance > kMost ? kMost : chance;
}

bool doublesAgainstCompany(HistoryActor& attacker, HistoryActor& target) {
    constexpr int kDoublesAgainstCompany = 1076;
    const int area = attacker.getSpecialInt(kDoublesAgainstCompany);
    return area != 0 && !target.isMapRectSizeWithMapType(area, true, true).empty();
}

// Either the effect itself forbids doubling, or a sweep attack does so when the third parameter of
// the sweep is 0.
bool neverDoubles(HistoryActor& attacker, int actionType) {
    constexpr int kNeverDoubles = 796;
    if (attacker.getSpecialInt(kNeverDoubles) != 0) return true;
    const Params sweep(attacker, kSweeps);
    return sweep && actionType == ActionMarks::kSweepAttack && sweep[2] == 0;
}

// The chance is rolled anew on each call, and just for a target who already has the counter.
bool wardsOffDouble(HistoryActor& target) {
    return target.seidCounters.count(kWaryAfterBreach) && rollsBelow(target.getSpecialInt(kWaryAfterBreach));
}

bool healsTwice(HistoryActor& caster, const SkillAttr& skill) {
    constexpr int kExemptSkillType = 914, kHealsTwiceMostly = 816, kHealsTwice = 817;
    if (skill.seid != kSkillHeals) return false;
    return (caster.getSpecialInt(kHealsTwiceMostly) && skill.skill_type != kExemptSkillType) ||
           caster.getSpecialInt(kHealsTwice);
}

// Asking uses it up: a counter of exactly 1 is set back to 0, so the next question gets no.
bool spendsEarnedSecondCast(HistoryActor& caster) {
    if (counterOf(caster, kRepeatsInState) != 1) return false;
    caster.seidCounters[kRepeatsInState] = 0;
    return true;
}

void noteWhoIsMoved(const SingleGainList& entries, ActionMarks& marks) {
    marks.assaultState = ActionMarks::kBlocked;
    for (const auto& entry : entries) {
        // Targets who were missed are not moved, so their entries have no say.
        if (!entry || entry->probability == 0) continue;
        // This mark counts on any entry and outranks drag and effect130, which an earlier pass may
        // already have set, but the search ends with it.
        if (entry->assault == 1) {
            marks.assaultState = ActionMarks::kMovesAllTargets;
            return;
        }
        // The remaining marks are read from the first entry alone; later ones are searched just
        // for the push above.
        if (entry != entries.front()) continue;
        if (entry->assault105 == 1 || entry->assault113 == 1) {
            (entry->assault105 == 1 ? marks.assault105Flag : marks.assault113Flag) = 1;
            return;
        }
        if (entry->drag == 1)
            marks.dragFlag = 1;
        else if (entry->effect130 && entry->hitActor)
            marks.effect130ActorId = heroIdOf(*entry->hitActor);
    }
}

} // namespace

float BattleAI::GetAttackTwiceProbably(HistoryActor* target, bool isMainBlow) {
    float chance = doubleChanceByExplosion(*actor, *target);
    chance += static_cast<float>(actor->getSpecialInt(isMainBlow ? kDoublesMainBlow : ::kDoubleAttack));
    // The order decides: company raises the chance to certain, and the two bans after it bring
    // even that down to 0.
    if (doublesAgainstCompany(*actor, *target)) chance = kCertain;
    if (neverDoubles(*actor, actionType)) chance = 0;
    if (wardsOffDouble(*target)) chance = 0;
    return chance;
}

void BattleAI::GenerateAttackType(bool isMainBlow) {
    // Runs before the target is looked up, and so even when the action has none.
    mostGain->runWhenChosen();
    HistoryActor* target = mostGain->firstTarget();
    if (!target) return;

    rollDoubleAttack(*target, isMainBlow);
    if (rollsBelow(actor->getSpecialInt(kMutualStrike))) chainAttackMap = {heroIdOf(*actor), heroIdOf(*target)};
    if (target->isHadSpecial(kAnswersWithSkill)) targetSkillBack = 1;
    notePush();
}

void BattleAI::rollDoubleAttack(HistoryActor& target, bool isMainBlow) {
    // The chance is worked out in playback too, though the record then decides.
    const float chance = GetAttackTwiceProbably(&target, isMainBlow);
    BattleReplay* replay = BattleReplay::getInstance();
    if (replay->getCurStatus() == BattleReplay::kPlaying) {
        const BattleAI* recorded = replay->getBattleAI(false);
        // Without a recorded state the present map is kept.
        if (recorded) attackTwiceMap = recorded->attackTwiceMap;
    } else if (rollsUnder(chance)) {
        attackTwiceMap = {heroIdOf(*actor), heroIdOf(target),
                          isMainBlow ? SecondBlow::kMainBlow : SecondBlow::kOtherBlow};
    }
}

void BattleAI::notePush() {
    const ActionSingleGain* first = mostGain->firstEntry();
    if (first && first->assault == 1) assaultState = kMovesAllTargets;
}

float BattleAI::GetSkillTwiceProbably(HistoryActor*, SkillAttr* skill, bool) {
    constexpr int kCastsTwice = 450, kCastsTypeTwice = 2019;
    const bool isBossSkill = mostGain && mostGain->isBossSkill;
    // Skills without power double just when they heal, and they leave here before an earned second
    // cast is spent.
    if (skill->power <= 0) return healsTwice(*actor, *skill) && !isBossSkill ? kCertain : 0;
    float chance = static_cast<float>(actor->getSpecialInt(kCastsTwice));
    if (spendsEarnedSecondCast(*actor)) chance = kCertain;
    if (const Params type(*actor, kCastsTypeTwice); type && type[0] == skill->skill_type) chance = kCertain;
    return isBossSkill ? 0 : chance;
}

void BattleAI::GenerateSkillType(SkillAttr* skill, HistoryActor* caster) {
    // The other casts can come without a chosen candidate, so mostGain may be null here.
    if (mostGain) mostGain->runWhenChosen();
    if (rollsUnder(GetSkillTwiceProbably(caster, skill, true))) skillTwice = 1;
}

void BattleAI::GenerateSkillType(ActionGain* gain) {
    if (gain->skill && aiming::movesSomebody(*gain->skill) && !gain->singleGains.empty())
        noteWhoIsMoved(gain->singleGains, *this);
    // Copied for each skill, whether or not it moves somebody.
    skillFollowMap = gain->skillFollowSource;
}
