// The blows that follow an action.
#include "battle/flow/Armies.h"
#include "battle/flow/FollowUps.h"
#include "battle/rules/Arithmetic.h"
#include "battle/rules/Figures.h"
#include "battle/view/BattleActor.h"
#include "data/EffectTypes.h"
#include "data/GameIds.h"
#include "model/AchievementTool.h"

namespace {

// Effects whose values takeCounterBonus adds up.
constexpr int kCounterBonuses[] = {233, 1208};
constexpr int kPincerAchievement = 13;

using enum ActionMarks::InterceptMode;

bool reaches(HistoryActor* striker, const HistoryActor* struck, bool extended = true) {
    return striker->isAttackArea(struck->cellX, struck->cellY, extended, nullptr);
}

bool canStrike(HistoryActor* striker, const HistoryActor* struck, bool extended = true) {
    // The order matters: both generals are checked before reaches reads their cells. joinPincer
    // may hand in a null striker, which mayStrike has to refuse.
    return mayStrike(striker) && isAlive(struck) && striker != struck && reaches(striker, struck, extended);
}

// The action is resolved but has not run yet, so he still has the HP before the blow.
bool killsTarget(const ActionGain& action) {
    const ActionSingleGain* entry = action.firstEntry();
    // gain_hp is signed, so 30 HP and a gain of -30 leave 0 and count as a kill, while -29 leaves
    // 1 and does not. Entries with a shareActor are no kill here.
    return entry && entry->hitActor && !entry->shareActor && entry->hitActor->GetCurHp() + entry->gain_hp < 1;
}

} // namespace

// Resolves the blow and plays it at once, so whatever should influence the result, such as
// followUpBonus, has to be set before the call.
void BattleControler::FollowUps::strike(HistoryActor* striker, const HistoryActor* struck, int kind, bool rollDouble) {
    ai.GenerateGain_AttackType(striker, struck->cellX, struck->cellY, kind, rollDouble);
    controler.playAction();
}

void BattleControler::FollowUps::shift(HistoryActor* striker, HistoryActor* struck) {
    DPoint cell;
    controler.shiftTarget(striker, struck, cell);
}

void BattleControler::FollowUps::takeCounterBonus(HistoryActor* striker) {
    // Starts from zero for each striker, so that the bonus of an earlier counter does not add to
    // this one.
    ai.followUpBonus = 0;
    for (const int effect : kCounterBonuses) ai.followUpBonus += striker->getSpecialInt(effect);
}

// --- rolls -----------------------------------------------------------------------

bool BattleControler::FollowUps::rollsTwice(HistoryActor* against, bool isMainBlow) {
    const float chance = ai.GetAttackTwiceProbably(against, isMainBlow);
    // The draw is 0 to 99: a chance of 30 succeeds on 0 to 29, one of 0 never does, and one of 100
    // always does.
    return chance > static_cast<float>(rand() % 100);
}

void BattleControler::FollowUps::rollSecondCounter(HistoryActor* striker, HistoryActor* struck, bool ofMutualStrike) {
    // The chance is asked with the opponent alone, so the striker has to be the current actor
    // first. He remains so after the roll.
    ai.actor = striker;
    if (rollsTwice(struck, false)) ai.specialAttackMap = {heroIdOf(striker), heroIdOf(struck), ofMutualStrike};
}

// against: whose speed his own is measured by. After most earned blows that is himself.
void BattleControler::FollowUps::rollSecondBlow(HistoryActor* striker, HistoryActor* struck, HistoryActor* against,
                                                SecondBlow::Occasion occasion) {
    // A failed roll leaves an existing mark as it is. Unlike rollSecondCounter, this does not set
    // ai.actor, so the caller has to roll while the striker is the actor.
    if (rollsTwice(against, true)) ai.attackTwiceMap = {heroIdOf(striker), heroIdOf(struck), occasion};
}

void BattleControler::FollowUps::rollMutualStrike(HistoryActor* striker, HistoryActor* struck) {
    // This only marks the pair. Whether both can reach each other is asked in strikeMutually, when
    // the mark is used.
    if (rollsBelow(striker->getSpecialInt(kMutualStrike))) ai.chainAttackMap = {heroIdOf(striker), heroIdOf(struck)};
}

// --- second blows and counters -----------------------------------------------------

void BattleControler::FollowUps::strikeAgain() {
    // A copy, because the mark is reset below before its ids are used for the next repeat.
    const SecondBlow mark = *ai.attackTwiceMap;
    HistoryActor* striker = fighterByHeroId(mark.striker);
    HistoryActor* struck = fighterByHeroId(mark.struck);
    const bool isPossible = isAlive(striker) && isAlive(struck);
    if (isPossible) {
        AchievementTool::getInstance()->setIsDoubleHit(mark.striker);
        strike(striker, struck, ActionMarks::kDoubleAttack, false);
        // As in breakThrough, a blow of the breaking does not also lead to striking on from the
        // same place.
        if (mark.after == SecondBlow::kBreakThrough) ai.inductFollowMap.reset();
    }
    // A count left over from the first second blow starts a series of repeats. With repeatCount 2,
    // that blow marks a repeat; after it a successful roll lowers the count to 1 and marks
    // another; after that one the count is 0 and the series ends. A failed roll or a fallen
    // general ends it early.
    if (!isPossible)
        ai.repeatCount = 0;
    else if (mark.after == SecondBlow::kRepeat)
        ai.repeatCount = rollsBelow(ai.repeatChance) ? ai.repeatCount - 1 : 0;
    ai.attackTwiceMap.reset();
    if (ai.repeatCount) ai.attackTwiceMap = {mark.striker, mark.struck, SecondBlow::kRepeat};
}

// Archers of the other side shoot at one who has struck within their reach.
void BattleControler::FollowUps::intercept() {
    if (!target()) return controler.clearInterception();
    HistoryActor* attacker = ai.actor;
    HistoryActor* attacked = target();
    // In this mode the target was the one who struck first, so the archers look at the actor
    // instead.
    if (ai.interceptMode == kTargetStruckFirst) std::swap(attacker, attacked);
    attacker->handleActionFinished();
    ClearGain();
    // A count of 1 means that no shot is left: starting from 3, two archers shoot and the next
    // call ends the interception.
    const bool goesOn = ai.interceptCount != 1 && isAlive(attacked);
    HistoryActor* archer = goesOn ? attacked->RangeOfEnemy(history->curActor->actorId) : nullptr;
    if (!archer) {
        ai.interceptCount = 0;
        return;
    }
    archer->interceptMark = 1;
    // Settled before the shot, which resolves a new action. The mode outlasts the shots, and
    // counter reads it to find out who answers whom.
    if (action().canCounter) ai.interceptMode = ai.interceptMode == kTargetStruckFirst ? kRolesSwapped : kUsualRoles;
    strike(archer, attacked, ActionMarks::kMainAttack, false);
    --ai.interceptCount;
}

void BattleControler::FollowUps::counter() {
    // Cleared before any check, so that a refused or impossible counter is used up as well and is
    // not tried again.
    action().canCounter = 0;
    if (!target()) return;
    // Usually the target answers the actor. After a swapped interception the general whose turn it
    // is answers the target. The mode is reset in the same step, so it holds for one counter.
    const bool isSwapped = std::exchange(ai.interceptMode, kUsualRoles) == kRolesSwapped;
    HistoryActor* striker = isSwapped ? history->curActor : target();
    HistoryActor* struck = isSwapped ? target() : ai.actor;
    const int refusal = action().firstEntry()->skillBackBlock;
    if (refusal && rollsBelow(refusal)) return;
    ai.targetSkillBack = 0;
    if (!canStrike(striker, struck)) return;

    // Bonus, shift and roll come before the resolution, and after canStrike, so that nobody is
    // shifted for a counter that does not take place.
    takeCounterBonus(striker);
    shift(striker, struck);
    rollSecondCounter(striker, struck, false);
    // This does not go through strike, because the counter is played only if its resolution has
    // struck somebody.
    ai.GenerateGain_AttackType(striker, struck->cellX, struck->cellY, ActionMarks::kCounterAttack, false);
    if (hasStruck(ai.mostGain.get())) controler.playAction();
    // Cleared once more, because resolving the counter may have set it again, and a counter must
    // not be answered by another.
    action().canCounter = 0;
}

void BattleControler::FollowUps::counterAgain() {
    // The mark stays in place with this flag while the blow is resolved and played, and is dropped
    // afterwards even if no blow was possible.
    ai.specialAttackMap->isBeingStruck = true;
    HistoryActor* striker = fighterByHeroId(ai.specialAttackMap->striker);
    HistoryActor* struck = fighterByHeroId(ai.specialAttackMap->struck);
    // Asks for life and reach, but not for mayStrike as the first counter does.
    if (isAlive(striker) && isAlive(struck) && reaches(striker, struck)) {
        takeCounterBonus(striker);
        shift(striker, struck);
        strike(striker, struck, ActionMarks::kDoubleAttack, false);
    }
    ai.specialAttackMap.reset();
}

void BattleControler::FollowUps::strikeMutually() {
    HistoryActor* striker = fighterByHeroId(ai.chainAttackMap->striker);
    HistoryActor* struck = fighterByHeroId(ai.chainAttackMap->struck);
    // Both directions are tested, so a striker who reaches further than his opponent gets no
    // mutual strike.
    if (canStrike(striker, struck) && canStrike(struck, striker)) {
        rollSecondCounter(striker, struck, true);
        takeCounterBonus(striker);
        strike(striker, struck, ActionMarks::kMutualAttack, false);
    }
    ai.chainAttackMap.reset();
}

// --- earned blows ------------------------------------------------------------------

// After a kill he strikes the next one within reach; while he does, he does not break through.
void BattleControler::FollowUps::induct() {
    HistoryActor* striker = fighterByHeroId(ai.inductFollowMap->striker);
    // The mark for breaking through is taken away before the search for a target, and put back if
    // there is none.
    const auto breaking = std::exchange(ai.destroyFollowMap, {});
    if (!striker || !ai.GenerateAttackHighestGain(striker, ActionMarks::kInductAttack, nullptr)) {
        ai.destroyFollowMap = breaking;
        return ai.inductFollowMap.reset();
    }
    // The breaking ends here without stopBreaking, so the player's auto_run has to be restored at
    // this point. If none was saved, the present value stays.
    if (breaking) auto_run = breaking->formerAutoRun.value_or(auto_run);
    controler.playAction();
    action().roleMap["induct"] = heroIdOf(striker);
    // With an effect value of 3, the third strike is the last. A strike that does not kill ends
    // the series sooner.
    const bool isLast = ++ai.inductFollowMap->strikes >= striker->getSpecialInt(kStrikesOnAfterKill);
    if (isLast || !killsTarget(action())) ai.inductFollowMap.reset();
    if (!target()) return;
    if (action().canCounter) rollMutualStrike(striker, target());
    // He is measured against himself here, while the mutual strike above is rolled only if the
    // blow may be countered.
    rollSecondBlow(striker, target(), striker);
}

// After a kill he walks to another opponent and strikes him. The controller leads that walk,
// also for the player's generals.
void BattleControler::FollowUps::breakThrough() {
    BreakThrough& mark = *ai.destroyFollowMap;
    HistoryActor* breaker = fighterByHeroId(mark.breaker);
    // planBreak comes last because it changes auto_run and the current actor, which must not
    // happen when the last one struck still stands.
    if (!isAlive(breaker) || isAlive(fighterByHeroId(mark.lastStruck)) || !planBreak(breaker)) return stopBreaking();

    HistoryActor* struck = target();
    rollMutualStrike(breaker, struck);
    rollSecondBlow(breaker, struck, struck, SecondBlow::kBreakThrough);
    shift(breaker, struck);
    // Keyed by actorId, while lastStruck holds a hero id.
    mark.struck[struck->actorId] = 1;
    mark.lastStruck = heroIdOf(struck); // whether he has fallen is asked when the blow has run
    ++mark.strikes;

    // The value is set for the resolution alone; left at 1, it would also count in later actions.
    breaker->tempSeidValues[kBreaksThrough] = 1;
    ai.GenerateRealGain();
    breaker->tempSeidValues[kBreaksThrough] = 0;
    ai.inductFollowMap.reset();
    history->CheckPosActor(breaker);
    // The action is not played here, since the walk to the chosen cell has to come first.
    controler.startWalk(action().pointIndex, kBreaking);
    action().roleMap["destroys"] = heroIdOf(breaker);
}

bool BattleControler::FollowUps::planBreak(HistoryActor* breaker) {
    BreakThrough& mark = *ai.destroyFollowMap;
    // With a value of 2 he may break through at 0 and 1 strikes, and no longer at 2. Without the
    // effect this line sets no limit.
    if (breaker->isHadSpecial(kBreaksThrough) && mark.strikes >= breaker->getSpecialInt(kBreaksThrough)) return false;
    // Saved on the first pass only. On later ones auto_run is already 1, and saving that would
    // lose the player's own setting.
    if (!mark.formerAutoRun) mark.formerAutoRun = auto_run;
    auto_run = 1;
    history->curActor = breaker;
    if (breaker->isHadSpecial(kCountedInAction)) breaker->seidCounters[kCountedInAction] = 0;
    ai.GenerateMoveList(breaker, true);
    ai.GeneratePoZhenAttackMostGain(mark.struck);
    return target() != nullptr;
}

void BattleControler::FollowUps::stopBreaking() {
    if (ai.destroyFollowMap) auto_run = ai.destroyFollowMap->formerAutoRun.value_or(auto_run);
    ai.destroyFollowMap.reset();
}

// He strikes everyone within reach, one after another.
void BattleControler::FollowUps::fightOn() {
    FightOn& mark = *ai.fightFollowMap;
    HistoryActor* fighter = fighterByHeroId(mark.fighter);
    // The search is given those already fought, and the series ends when it finds no target. No
    // kill is needed to go on.
    if (!fighter || !ai.GenerateAttackHighestGain(fighter, ActionMarks::kFightAttack, &mark.fought) || !target())
        return ai.fightFollowMap.reset();
    rollMutualStrike(fighter, target());
    rollSecondBlow(fighter, target(), fighter);
    controler.playAction();
    action().roleMap["fight"] = heroIdOf(fighter);
    // Entered by hero id after the blow, so that the next search knows him.
    mark.fought[heroIdOf(target())] = 1;
}

void BattleControler::FollowUps::sweep() {
    if (!ai.splashTargets.empty()) {
        const HistoryActor* struck = ai.splashTargets.front();
        // Removed before the blow, so each call uses up one target even if he or the striker has
        // fallen.
        ai.splashTargets.erase(ai.splashTargets.begin());
        if (isAlive(ai.splashActor) && isAlive(struck)) strike(ai.splashActor, struck, ActionMarks::kSweepAttack, true);
    }
    if (ai.splashTargets.empty()) ai.splashActor = nullptr;
}

// --- comrades ----------------------------------------------------------------------

void BattleControler::FollowUps::joinPincer() {
    // A copy, so that the pincer's data stay as they were while the partner's blow is resolved.
    const Pincer pincer = *action().pincerMap;
    const int done = pincer.partnersDone;
    const bool isLeft = done < std::ssize(pincer.partners);
    HistoryActor* partner = isLeft ? fighterByHeroId(pincer.partners[done]) : nullptr;
    HistoryActor* struck = fighterByHeroId(pincer.target);
    if (canStrike(partner, struck, false)) {
        // Set before the blow: the struck may answer only if he reaches this partner, whatever
        // held for the leader.
        action().canCounter = reaches(struck, partner);
        strike(partner, struck, ActionMarks::kPincerAttack, true);
        shift(partner, struck);
        // The first partner counts for the leader as well.
        if (partner->camp == kOwnCamp)
            AchievementTool::getInstance()->setBattleAchievementData(kPincerAchievement, done == 0 ? 2 : 1);
    } else if (HistoryActor* leader = fighterByHeroId(pincer.leader)) {
        // When a partner cannot strike or none is left, the turn goes back to the leader.
        history->curActor = leader;
    }
    // With two partners, the calls at 0 and 1 let them strike, and the call at 2 finds nobody and
    // drops the pincer. A partner who could not strike is counted too, or the same one would be
    // tried for ever.
    if (isLeft)
        action().pincerMap->partnersDone = done + 1;
    else
        action().pincerMap.reset();
}

void BattleControler::FollowUps::pursue() {
    HistoryActor* struck = fighterByHeroId(ai.pursued);
    HistoryActor* pursuer = fighterByHeroId(ai.pursuers.back());
    // Taken off before the checks, so each pursuer has one chance. A fallen target ends the
    // pursuit for all, an unfit pursuer only for himself.
    ai.pursuers.pop_back();
    if (!isAlive(struck) || struck->get775SeidEffect()) return ai.pursuers.clear();
    if (!isAlive(pursuer) || pursuer->stateBlock || !pursuer->isPursuitAttackArea(struck->cellX, struck->cellY)) return;

    ai.ClearGain(); // nothing of the former action is carried over
    // Raised for this one blow and lowered right after it.
    ai.consumeCharge1083 = 1;
    strike(pursuer, struck, ActionMarks::kPursuitAttack, false);
    ai.consumeCharge1083 = 0;
    // Set after the blow has been resolved, so that the pursued may counter.
    action().canCounter = 1;
    ++pursuer->pursuitCount;
    const bool liesInWait = pursuer->isHadSpecial(kLiesInWait) && counterOf(*pursuer, kLiesInWait) > 0;
    if (!liesInWait) rollSecondBlow(pursuer, struck, pursuer, SecondBlow::kPursuit);
}
