// Carrying a chosen action out, and ending a general's turn.
#include "battle/ai/Aiming.h"
#include "battle/flow/Armies.h"
#include "battle/flow/BattleControler.h"
#include "battle/records/BattleRepelData.h"
#include "battle/records/BattleReplay.h"
#include "battle/rules/Figures.h"
#include "battle/rules/Params.h"
#include "battle/view/BattleActor.h"
#include "battle/view/BattleScreen.h"
#include "data/EffectTypes.h"
#include "data/GameIds.h"
#include "model/AchievementTool.h"
#include "model/ActorBuff.h"
#include "model/BattleField.h"
#include "model/HistoryActorHooks.h"
#include "script/commands/ActorStateCommands.h"

namespace {

constexpr int kStrikesFirst = 201;
constexpr int kNeverStruckFirst = 386;
constexpr int kWalksOnAfterStriking = 603;
constexpr int kGainsByDeaths = 1331;

constexpr int kSkillGrantsBlows = 71;
constexpr int kSkillJumpsOn = 102;
constexpr int kBlowsCounted = 3; // the skill and the two blows that it grants

constexpr int kStepsAchievement = 9;
constexpr size_t kMostAssists = 8;
constexpr int kLastAssistedSkillType = 2;

// Adds the entry's gain, negative for damage, to the present hp: 50 hp with a gain of -60 makes
// -10, so he does not survive.
bool survives(const ActionSingleGain& entry) {
    return entry.hitActor && entry.hitActor->GetCurHp() + entry.gain_hp > 0;
}

// Whom the comrades of the acting general may cast at.
HistoryActor* assistTarget(const ActionGain& action) {
    // hasStruck is false for an empty list, which is what makes reading the first entry possible.
    // If that first one falls, nobody assists, even when others were hit and live.
    if (!hasStruck(&action) || !survives(*action.firstEntry())) return nullptr;
    // The current general is passed over because he can be the one hit, namely when his target
    // struck first. Appended entries do not count either.
    for (const auto& entry : action.singleGains)
        if (entry->hitActor != history->curActor && !entry->isExtraGain && survives(*entry)) return entry->hitActor;
    return nullptr;
}

bool assists(HistoryActor* general, DPoint cell) {
    // The second parameter is the skill he casts, the third the number of follow-ups at which he
    // stops assisting.
    const Params p(*general, kAssistsWithSkill);
    if (!p || !isOnField(general) || !isAwake(general) || general->followUpCount >= p[2]) return false;
    const SkillAttr* skill = vxData->skillById(p[1]);
    if (!skill) return false;
    // A skill that reaches anywhere has no offset to test, so only the ability to cast decides.
    // Otherwise the offset runs from general to cell: from (5,5) to (7,4) it is (2,-1).
    if (vxData->m_aAtkRange[skill->atkid].count == aiming::kAnywhere) return mayCast(general);
    return rangeHolds(skill->atkid, cell.x - general->cellX, cell.y - general->cellY);
}

} // namespace

// --- carrying out ----------------------------------------------------------------

void BattleControler::beginAction() {
    // These facts are copied because mostGain may be replaced later, at the earliest by
    // letTargetStrikeFirst. The caller must have made sure that there is an action.
    const ActionGain& action = *ai.mostGain;
    mainAction.general = history->curActor;
    mainAction.isFreeSkill = action.skill && action.skill->no_cost;
    mainAction.isBossSkill = action.isBossSkill;
    // An item has entries too, but using one does not count as reaching somebody.
    mainAction.reachedSomebody = !action.singleGains.empty() && !action.good;
    ai.actionType = ActionMarks::kMainAttack;
    ai.skillActionType = ActionMarks::kMainCast;
}

void BattleControler::ActorDoAction() {
    if (!ai.mostGain || !history->curActor) return backToScript();
    ai.actor = history->curActor;
    // Has to come before beginAction, which fills mainAction.general: while that is still null,
    // this is the first action after the walk and its steps have not been counted.
    countSteps();
    beginAction();
    expireHiding(ai.actor);
    letTargetStrikeFirst();
    // Rolls for whatever mostGain holds now, which is the target's blow if he struck first.
    rollAction();

    // Read only now, because after a first strike the target is the original attacker. An action
    // without a target uses the cell it was aimed at.
    HistoryActor* target = ai.mostGain->firstTarget();
    DPoint struckCell = target ? DPoint{target->cellX, target->cellY} : ai.mostGain->hit;
    // Only a plain blow shifts its target. shiftTarget can rewrite struckCell, and both the
    // pursuit and the assists below work with the result.
    if (target && !ai.mostGain->skill && !ai.mostGain->good && shiftTarget(ai.actor, target, struckCell))
        ai.mostGain->canCounter = 1;

    ai.GenerateRealGain();
    playAction();
    ClearGain();
    if (!ai.noSpecialAttack) need_pursuit_attack(struckCell.x, struckCell.y);
    findAssists(struckCell);
    // Comes last so that the saved AI already holds the assistants found above.
    BattleReplay::getInstance()->saveOrDeleteAI(&ai);
}

// A state that hides him ends when he walks or acts with enough stacks of it.
void BattleControler::expireHiding(HistoryActor* general) {
    const Params p(*general, kHiddenByStacks);
    if (!p) return;
    const int stateType = stateTypeOf(p[1]);
    const ActorBuff* buff = general->getBuffElem(stateType);
    // The first parameter is the number of stacks needed: with 3, two stacks leave him hidden and
    // the third ends the state.
    if (!buff || buff->stacks < p[0]) return;
    removeState(*general, stateType);
    general->updateBuffDisplay(screen->mapLayer);
}

// A skill can grant further blows after the same walk.
void BattleControler::countSteps() const {
    // A general already in mainAction means that this walk was counted with an earlier action.
    const MovePath* way = mainAction.general ? nullptr : BattleActor::chosenWay();
    if (way && history->curActor->camp == kOwnCamp)
        AchievementTool::getInstance()->setBattleAchievementData(kStepsAchievement, way->path.size());
}

// The attacker's own blow then comes as the counter to it.
void BattleControler::letTargetStrikeFirst() {
    HistoryActor* attacker = ai.actor;
    HistoryActor* target = ai.mostGain->firstTarget();
    // Cleared for each action, since the value left by an earlier first strike would suppress this
    // action's pursuit.
    ai.noSpecialAttack = 0;
    if (!target || !ai.mostGain->canCounter || !target->isHadSpecial(kStrikesFirst)) return;
    // The attacker's blow goes ahead as chosen, and the counter notes that the effect was used.
    // This is decided before the target's range is looked at.
    if (attacker->isHadSpecial(kBarsFirstStrike)) {
        attacker->seidCounters[kBarsFirstStrike] = 1;
        return;
    }
    if (attacker->isHadSpecial(kNeverStruckFirst) || target->isHadSpecial(kBarsAttacks)) return;
    int extension = 0;
    // Measured to the cell the attacker strikes from. A target who reaches it only by an extension
    // of his range does not strike first.
    if (!target->isAttackArea(ai.mostGain->move.x, ai.mostGain->move.y, true, &extension) || extension != 0) return;

    // Assigning the new action below drops the old one, so its pincer map is held here and handed
    // on.
    const auto pincer = ai.mostGain->pincerMap;
    // The roles are exchanged for the AI only; history->curActor remains the attacker, and
    // assistTarget relies on that.
    ai.actor = target;
    ai.noSpecialAttack = 1;
    ai.interceptMode = ActionMarks::kTargetStruckFirst;
    recordStep(BattleRepelData::kActionBegin, attacker);
    ai.mostGain = ai.GetAttackGain(target->cellX, target->cellY, attacker->cellX, attacker->cellY, nullptr, true, -1);
    ai.mostGain->canCounter = 1;
    ai.mostGain->pincerMap = pincer;
}

// An item rolls nothing, a plain blow rolls its attack type, and a skill rolls first for its main
// target and then for the whole action.
void BattleControler::rollAction() {
    ActionGain* action = ai.mostGain.get();
    if (action->good) return;
    if (!action->skill) return ai.GenerateAttackType(true);
    ai.GenerateSkillType(action->skill, action->firstTarget());
    ai.GenerateSkillType(action);
    // A boss's skill stops here, so it neither grants blows nor jumps on.
    if (action->isBossSkill) return;
    if (action->skill->seid == kSkillGrantsBlows) ai.actAgainCount = kBlowsCounted;
    if (action->skill->seid == kSkillJumpsOn && action->firstTarget())
        ai.jumpingCast = {action->skill, action->firstTarget()->actorId};
}

void BattleControler::findAssists(DPoint pushedTo) {
    const ActionGain& action = *ai.mostGain;
    // Assistants already found are kept, so a follow-up does not gather a second group.
    const HistoryActor* target = action.good || !ai.assistants.empty() ? nullptr : assistTarget(action);
    if (!target || ai.actor->camp == kFriendCamp) return;
    if (action.skill && action.skill->type > kLastAssistedSkillType) return;
    // If the blow moves the first target, range is measured to the cell he ends on.
    const DPoint cell =
        ai.assaultState == ActionMarks::kMovesFirstTarget ? pushedTo : DPoint{target->cellX, target->cellY};
    ai.assisted = heroIdOf(target);
    // Taken in army order until eight are found; later comrades are left out even if they could
    // reach the cell.
    for (HistoryActor* comrade : armyOf(ai.actor->camp))
        if (comrade != ai.actor && ai.assistants.size() < kMostAssists && assists(comrade, cell))
            ai.assistants.push_back(heroIdOf(comrade));
}

// --- bosses ----------------------------------------------------------------------

void BattleControler::ShowBossSkill(int skillId, HistoryActor* boss) {
    SkillAttr* skill = vxData->skillById(skillId);
    if (!skill) return;
    // Set before the candidates are known, so the boss stays the current general even if the skill
    // finds nothing to do.
    history->curActor = boss;
    ai.GenerateBossSkillGainList(skill, boss);
    if (ai.gainList.empty()) return;
    chooseAction(ai.gainList.front().get());
    // Must be set before BossDoAction, since beginAction copies it and rollAction stops early
    // because of it.
    ai.mostGain->isBossSkill = true;
    if (hasTargets()) BossDoAction();
}

// A boss's skill is weighed with its real result, so nothing is resolved.
void BattleControler::BossDoAction() {
    beginAction();
    ai.mostGain->runWhenChosen();
    if (ai.mostGain->skill) rollAction();
    playAction();
    ClearGain();
}

// --- ending ----------------------------------------------------------------------

void BattleControler::SetActionfinish(HistoryActor* actor) {
    BattleReplay* replay = BattleReplay::getInstance();
    replay->saveOrDeleteMove();
    // If the action belonged to somebody else, or there was none, its flags must not earn this
    // general another action or walk.
    if (actor != mainAction.general) mainAction = {};

    if (mainAction.isBossSkill) {
        finishGeneral(actor);
        // Clearing the flag after finishGeneral leaves the boss his regular turn, as the skill
        // does not use it up.
        actor->set_action_finished(0);
    } else if (actor->moveAgainPhase == kWalkingAgain) {
        finishGeneral(actor);
    } else if (grantsAnotherAction(actor)) {
        actor->extraActionUsed = 1;
    } else if (actor->moveAgainPhase == kWalkGranted || grantsAnotherWalk(actor)) {
        // The next call finds this phase and finishes him, so one grant gives one more walk. When
        // the phase was already granted, grantsAnotherWalk is not called and his points stay as
        // they are.
        actor->moveAgainPhase = kWalkingAgain;
    } else {
        finishGeneral(actor);
    }

    // Must precede forgetAction, which empties the AI. In kActing it is skipped, because
    // ActorDoAction makes this call itself.
    if (state != kActing) replay->saveOrDeleteAI(&ai);
    forgetAction();
    if (actor->camp == kOwnCamp) history->updateGuide();
}

void BattleControler::forgetAction() {
    mainAction = {};
    ai.clearMarks();
    ai.ClearGain();
    ai.ClearGainList();
}

bool BattleControler::grantsAnotherAction(HistoryActor* general) const {
    if (general->extraActionUsed) return false;
    if (general->isHadSpecial(kActsTwice)) return true;
    if (mainAction.isFreeSkill && BattleActor::move_index == 0) return true;
    // A count of 1 is an unspent kill. Raising it to 2 spends it, so the same kill does not pay
    // twice.
    if (!mainAction.general || !general->isHadSpecial(kActsAfterKill) || counterOf(*general, kActsAfterKill) != 1)
        return false;
    general->seidCounters[kActsAfterKill] = 2;
    return true;
}

// Gives him the move points of that walk.
bool BattleControler::grantsAnotherWalk(HistoryActor* general) const {
    // A reference, so each assignment below changes the general himself although the method is
    // const.
    int& points = general->postActionMove;
    const bool walksOn = general->isHadSpecial(kWalksOnAfterStriking);
    if (walksOn && auto_run && points != 0) return false;
    if (walksOn && !auto_run && mainAction.reachedSomebody) {
        const MovePath* way = BattleActor::chosenWay();
        // What the walk left over: speed 6 and a way of cost 4 give 2 points. Points still there
        // from an earlier grant become 0 instead, which ends the chain.
        points = points != 0 ? 0 : general->GetActorSpeed(1) - (way ? way->cost : 0);
    }
    if (general->isHadSpecial(kWalksAgain) && general->seidCounters.count(kWalksAgain)) {
        // The walk is refused once the counter exceeds the effect's value. A general with both
        // effects gets the result of this one, as it overwrites the points set above.
        const bool isUsedUp = counterOf(*general, kWalksAgain) > general->getSpecialInt(kWalksAgain);
        points = isUsedUp || points != 0 ? 0 : general->GetActorSpeed(1);
    }
    return points > 0;
}

void BattleControler::finishGeneral(HistoryActor* general) {
    general->handleActionFinished();
    general->moveAgainPhase = 0;
    general->postActionMove = 0;
    recordStep(BattleRepelData::kActionEnd, general);
}

void BattleControler::onTriggerActionFinished() {
    // Emptied first, so that only the commands added below are in the list.
    scripts.setScriptListIsNuLL();
    for (HistoryActor* general : generalsOnField(Side::both)) {
        const Params p(*general, kGainsByDeaths);
        if (!p) continue;
        // The gain grows with the number of deaths: 2 per death and three deaths add 6 to the buff
        // named by the first parameter.
        general->updateActorBuff({{p[0], p[1] * history->deathCount}}, nullptr, nullptr, false);
        for (const auto& [index, buffId] : general->GetRunActionBuffList())
            scripts.add<ScriptRunBuffAction>(general, buffId);
    }
}
