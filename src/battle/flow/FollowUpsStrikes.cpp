// The blows that follow an action. ActionMarks tells what the keys of the marks hold.
#include "battle/flow/Armies.h"
#include "battle/flow/FollowUps.h"
#include "battle/rules/Arithmetic.h"
#include "battle/rules/Figures.h"
#include "battle/view/BattleActor.h"
#include "data/EffectTypes.h"
#include "data/GameIds.h"
#include "model/AchievementTool.h"

namespace {

constexpr int kCounterBonuses[] = {233, 1208};
constexpr int kPincerAchievement = 13;

using enum ActionMarks::SecondBlowKey;
using enum ActionMarks::SecondCounterKey;
using enum ActionMarks::MutualStrikeKey;
using enum ActionMarks::InductKey;
using enum ActionMarks::BreakKey;
using enum ActionGain::PincerKey;
enum InterceptMode { kUsualRoles, kTargetStruckFirst, kRolesSwapped };

bool reaches(HistoryActor* striker, const HistoryActor* struck, bool extended = true) {
    return striker->isAttackArea(struck->cellX, struck->cellY, extended, nullptr);
}

bool canStrike(HistoryActor* striker, const HistoryActor* struck, bool extended = true) {
    return mayStrike(striker) && isAlive(struck) && striker != struck && reaches(striker, struck, extended);
}

// The action is resolved but has not run yet, so he still has the HP before the blow.
bool killsTarget(const ActionGain& action) {
    const ActionSingleGain* entry = action.firstEntry();
    return entry && entry->hitActor && !entry->shareActor && entry->hitActor->GetCurHp() + entry->gain_hp < 1;
}

void clearKeys(std::map<int, int>& mark, std::initializer_list<int> keys) {
    for (const int key : keys) mark.erase(key);
}

} // namespace

void BattleControler::FollowUps::strike(HistoryActor* striker, const HistoryActor* struck, int kind, bool rollDouble) {
    ai.GenerateGain_AttackType(striker, struck->cellX, struck->cellY, kind, rollDouble);
    controler.playAction();
}

void BattleControler::FollowUps::shift(HistoryActor* striker, HistoryActor* struck) {
    DPoint cell;
    controler.shiftTarget(striker, struck, cell);
}

void BattleControler::FollowUps::takeCounterBonus(HistoryActor* striker) {
    ai.followUpBonus = 0;
    for (const int effect : kCounterBonuses) ai.followUpBonus += striker->getSpecialInt(effect);
}

// --- rolls -----------------------------------------------------------------------

bool BattleControler::FollowUps::rollsTwice(HistoryActor* against, bool isMainBlow) {
    const float chance = ai.GetAttackTwiceProbably(against, isMainBlow);
    return chance > static_cast<float>(rand() % 100);
}

void BattleControler::FollowUps::rollSecondCounter(HistoryActor* striker, HistoryActor* struck, int origin) {
    ai.actor = striker;
    if (rollsTwice(struck, false))
        ai.specialAttackMap = {{kCounterer, heroIdOf(striker)}, {kCountered, heroIdOf(struck)}, {origin, 1}};
}

// against: whose speed his own is measured by. After most earned blows that is himself.
void BattleControler::FollowUps::rollSecondBlow(HistoryActor* striker, HistoryActor* struck, HistoryActor* against,
                                                int origin) {
    if (!rollsTwice(against, true)) return;
    ai.attackTwiceMap = {{kDue, 2}, {kStriker, heroIdOf(striker)}, {kStruck, heroIdOf(struck)}, {kAfterFollowUp, 1}};
    if (origin) ai.attackTwiceMap[origin] = 1;
}

void BattleControler::FollowUps::rollMutualStrike(HistoryActor* striker, HistoryActor* struck) {
    if (rollsBelow(striker->getSpecialInt(kMutualStrike)))
        ai.chainAttackMap = {{kMutualStriker, heroIdOf(striker)}, {kMutuallyStruck, heroIdOf(struck)}};
}

// --- second blows and counters -----------------------------------------------------

void BattleControler::FollowUps::strikeAgain() {
    Ids& mark = ai.attackTwiceMap;
    HistoryActor* striker = fighterByHeroId(valueAt(mark, kStriker));
    HistoryActor* struck = fighterByHeroId(valueAt(mark, kStruck));
    const bool isPossible = isAlive(striker) && isAlive(struck);
    if (isPossible) {
        AchievementTool::getInstance()->setIsDoubleHit(heroIdOf(striker));
        strike(striker, struck, ActionMarks::kDoubleAttack, false);
        if (valueAt(mark, kAfterBreak)) ai.inductFollowMap.clear();
    }
    if (!isPossible)
        ai.repeatCount = 0;
    else if (!valueAt(mark, kDue))
        ai.repeatCount = rollsBelow(ai.repeatChance) ? ai.repeatCount - 1 : 0;
    clearKeys(mark, {kDue, kAfterFollowUp, kAfterBreak, kAfterPursuit});
}

// Archers of the other side shoot at one who has struck within their reach.
void BattleControler::FollowUps::intercept() {
    if (!target()) return controler.clearInterception();
    HistoryActor* attacker = ai.actor;
    HistoryActor* attacked = target();
    if (ai.interceptMode == kTargetStruckFirst) std::swap(attacker, attacked);
    attacker->handleActionFinished();
    ClearGain();
    const bool goesOn = ai.interceptCount != 1 && isAlive(attacked);
    HistoryActor* archer = goesOn ? attacked->RangeOfEnemy(history->curActor->actorId) : nullptr;
    if (!archer) {
        ai.interceptCount = 0;
        return;
    }
    archer->interceptMark = 1;
    if (action().canCounter) ai.interceptMode = ai.interceptMode == kTargetStruckFirst ? kRolesSwapped : kUsualRoles;
    strike(archer, attacked, ActionMarks::kMainAttack, false);
    --ai.interceptCount;
}

void BattleControler::FollowUps::counter() {
    action().canCounter = 0;
    if (!target()) return;
    const bool isSwapped = std::exchange(ai.interceptMode, kUsualRoles) == kRolesSwapped;
    HistoryActor* striker = isSwapped ? history->curActor : target();
    HistoryActor* struck = isSwapped ? target() : ai.actor;
    const int refusal = action().firstEntry()->skillBackBlock;
    if (refusal && rollsBelow(refusal)) return;
    ai.targetSkillBack = 0;
    if (!canStrike(striker, struck)) return;

    takeCounterBonus(striker);
    shift(striker, struck);
    rollSecondCounter(striker, struck, kOfCounter);
    ai.GenerateGain_AttackType(striker, struck->cellX, struck->cellY, ActionMarks::kCounterAttack, false);
    if (hasStruck(ai.mostGain.get())) controler.playAction();
    action().canCounter = 0;
}

void BattleControler::FollowUps::counterAgain() {
    Ids& mark = ai.specialAttackMap;
    mark.erase(kOfCounter);
    mark[kBeingStruck] = 1;
    HistoryActor* striker = fighterByHeroId(valueAt(mark, kCounterer));
    HistoryActor* struck = fighterByHeroId(valueAt(mark, kCountered));
    if (isAlive(striker) && isAlive(struck) && reaches(striker, struck)) {
        takeCounterBonus(striker);
        shift(striker, struck);
        strike(striker, struck, ActionMarks::kDoubleAttack, false);
    }
    mark.clear();
}

void BattleControler::FollowUps::strikeMutually() {
    HistoryActor* striker = fighterByHeroId(valueAt(ai.chainAttackMap, kMutualStriker));
    HistoryActor* struck = fighterByHeroId(valueAt(ai.chainAttackMap, kMutuallyStruck));
    if (canStrike(striker, struck) && canStrike(struck, striker)) {
        rollSecondCounter(striker, struck, kOfMutualStrike);
        takeCounterBonus(striker);
        strike(striker, struck, ActionMarks::kMutualAttack, false);
    }
    ai.chainAttackMap.clear();
}

// --- earned blows ------------------------------------------------------------------

// After a kill he strikes the next one within reach; while he does, he does not break through.
void BattleControler::FollowUps::induct() {
    HistoryActor* striker = fighterByHeroId(valueAt(ai.inductFollowMap, kInductor));
    const Ids breaking = std::exchange(ai.destroyFollowMap, {});
    if (!striker || !ai.GenerateAttackHighestGain(striker, ActionMarks::kInductAttack, nullptr)) {
        ai.destroyFollowMap = breaking;
        return ai.inductFollowMap.clear();
    }
    if (breaking.count(kFormerAutoRun)) auto_run = breaking.at(kFormerAutoRun);
    controler.playAction();
    action().roleMap["induct"] = heroIdOf(striker);
    const bool isLast = ++ai.inductFollowMap[kInductions] >= striker->getSpecialInt(kStrikesOnAfterKill);
    if (isLast || !killsTarget(action())) ai.inductFollowMap.clear();
    if (!target()) return;
    if (action().canCounter) rollMutualStrike(striker, target());
    rollSecondBlow(striker, target(), striker);
}

// After a kill he walks to another opponent and strikes him. The controller leads that walk,
// also for the player's generals.
void BattleControler::FollowUps::breakThrough() {
    Ids& mark = ai.destroyFollowMap;
    HistoryActor* breaker = fighterByActorId(valueAt(mark, kBreaker));
    if (!isAlive(breaker) || isAlive(fighterByHeroId(valueAt(mark, kSurvivor))) || !planBreak(breaker))
        return stopBreaking();

    HistoryActor* struck = target();
    rollMutualStrike(breaker, struck);
    rollSecondBlow(breaker, struck, struck, kAfterBreak);
    shift(breaker, struck);
    mark.emplace(std::max<int>(kFurtherVictims, mark.rbegin()->first + 1), struck->actorId);
    // Whether he has fallen is asked when the blow has run.
    mark[kSurvivor] = heroIdOf(struck);
    ++mark[kBreaks];

    breaker->tempSeidValues[kBreaksThrough] = 1;
    ai.GenerateRealGain();
    breaker->tempSeidValues[kBreaksThrough] = 0;
    ai.inductFollowMap.clear();
    history->CheckPosActor(breaker);
    controler.startWalk(action().pointIndex, kBreaking);
    action().roleMap["destroys"] = heroIdOf(breaker);
}

bool BattleControler::FollowUps::planBreak(HistoryActor* breaker) {
    Ids& mark = ai.destroyFollowMap;
    if (breaker->isHadSpecial(kBreaksThrough) && valueAt(mark, kBreaks) >= breaker->getSpecialInt(kBreaksThrough))
        return false;
    Ids alreadyStruck;
    for (const auto& [key, actorId] : mark)
        if (key == kFirstVictim || key >= kFurtherVictims) alreadyStruck[actorId] = 1;
    mark.try_emplace(kFormerAutoRun, auto_run);
    auto_run = 1;
    history->curActor = breaker;
    if (breaker->isHadSpecial(kCountedInAction)) breaker->seidCounters[kCountedInAction] = 0;
    ai.GenerateMoveList(breaker, true);
    ai.GeneratePoZhenAttackMostGain(alreadyStruck);
    return target() != nullptr;
}

void BattleControler::FollowUps::stopBreaking() {
    if (ai.destroyFollowMap.count(kFormerAutoRun)) auto_run = ai.destroyFollowMap.at(kFormerAutoRun);
    ai.destroyFollowMap.clear();
}

// He strikes everyone within reach, one after another.
void BattleControler::FollowUps::fightOn() {
    HistoryActor* fighter = fighterByHeroId(valueAt(ai.fightFollowMap, ActionMarks::kFighter));
    const Ids fought = ai.fightFollowMap;
    if (!fighter || !ai.GenerateAttackHighestGain(fighter, ActionMarks::kFightAttack, &fought) || !target())
        return ai.fightFollowMap.clear();
    rollMutualStrike(fighter, target());
    rollSecondBlow(fighter, target(), fighter);
    controler.playAction();
    action().roleMap["fight"] = heroIdOf(fighter);
    ai.fightFollowMap[heroIdOf(target())] = 1;
}

void BattleControler::FollowUps::sweep() {
    if (!ai.splashTargets.empty()) {
        const HistoryActor* struck = ai.splashTargets.extract(ai.splashTargets.begin()).mapped();
        if (isAlive(ai.splashActor) && isAlive(struck)) strike(ai.splashActor, struck, ActionMarks::kSweepAttack, true);
    }
    if (ai.splashTargets.empty()) ai.splashActor = nullptr;
}

// --- comrades ----------------------------------------------------------------------

void BattleControler::FollowUps::joinPincer() {
    const Ids pincer = action().pincerMap;
    const int done = valueAt(pincer, kPartnersDone);
    HistoryActor* partner = fighterByHeroId(valueAt(pincer, kFirstPartner + done));
    HistoryActor* struck = fighterByHeroId(valueAt(pincer, kPincerTarget));
    if (canStrike(partner, struck, false)) {
        action().canCounter = reaches(struck, partner);
        strike(partner, struck, ActionMarks::kPincerAttack, true);
        shift(partner, struck);
        // The first partner counts for the leader as well.
        if (partner->camp == kOwnCamp)
            AchievementTool::getInstance()->setBattleAchievementData(kPincerAchievement, done == 0 ? 2 : 1);
    } else if (HistoryActor* leader = fighterByHeroId(valueAt(pincer, kPincerLeader))) {
        history->curActor = leader;
    }
    if (pincer.count(kFirstPartner + done))
        action().pincerMap[kPartnersDone] = done + 1;
    else
        action().pincerMap.clear();
}

void BattleControler::FollowUps::pursue() {
    HistoryActor* struck = fighterByActorId(valueAt(ai.pursuers, ActionMarks::kPursued));
    HistoryActor* pursuer = fighterByActorId(valueAt(ai.pursuers, ai.pursuerCount--));
    if (!isAlive(struck) || struck->get775SeidEffect()) {
        ai.pursuerCount = 0;
        return;
    }
    if (!isAlive(pursuer) || pursuer->stateBlock || !pursuer->isPursuitAttackArea(struck->cellX, struck->cellY)) return;

    ai.ClearGain(); // nothing of the former action is carried over
    ai.consumeCharge1083 = 1;
    strike(pursuer, struck, ActionMarks::kPursuitAttack, false);
    ai.consumeCharge1083 = 0;
    action().canCounter = 1;
    ++pursuer->pursuitCount;
    const bool liesInWait = pursuer->isHadSpecial(kLiesInWait) && counterOf(*pursuer, kLiesInWait) > 0;
    if (!liesInWait) rollSecondBlow(pursuer, struck, pursuer, kAfterPursuit);
}
