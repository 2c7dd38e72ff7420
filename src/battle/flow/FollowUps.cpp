/*
 * Works off what an action has left to do once its list has run. Each call of startNext writes
 * down whom the action moved, drops the played list and runs the first due link of a table, so
 * that one call starts at most one follow-up. The marks that make a link due lie in the
 * controller's ai, and the count of follow-ups in its mainAction. When no link is due, finish
 * closes the action and sends the controller back to the tests. Two links hand over control
 * instead: actAgain lets a further target be chosen, and dispatch lets another general be moved.
 */
#include "battle/flow/FollowUps.h"

#include "battle/flow/Armies.h"
#include "battle/records/BattleRepelData.h"
#include "battle/view/BattleActor.h"

namespace {

// Effects that answer each other could go on for ever; no real action comes near this.
constexpr int kMostFollowUps = 300;

// An action's step in the record does not tell whom the skill itself has moved.
void recordMovesOf(const ActionGain& action, const HistoryActor* caster) {
    // The three checks are independent, so one entry may record the caster, the one he hit and a
    // third who was pushed. Only an id that belongs to a fighter leads to the last of these.
    for (const auto& entry : action.singleGains) {
        if (entry->dash) recordStep(BattleRepelData::kPlacement, caster);
        if (entry->effect39 && entry->hitActor) recordStep(BattleRepelData::kPlacement, entry->hitActor);
        if (const HistoryActor* pushed = fighterByActorId(entry->dashHitActorId))
            recordStep(BattleRepelData::kPlacement, pushed);
    }
}

} // namespace

// In this order.
const BattleControler::FollowUps::Link BattleControler::FollowUps::kChain[] = {
    {[](FollowUps& f) { return f.ai.specialSkillGiven != 0; }, &FollowUps::castSpecialSkill},
    {[](FollowUps& f) { return f.ai.targetSkillBack && !f.ai.attackTwiceMap && f.controler.canSkillBack(f.target()); },
     &FollowUps::castBack},
    {[](FollowUps& f) { return f.ai.attackTwiceMap.has_value(); }, &FollowUps::strikeAgain},
    {[](FollowUps& f) { return f.ai.skillFollowMap.has_value(); }, &FollowUps::castChain},
    {[](FollowUps& f) { return f.ai.skillTwice != 0; }, &FollowUps::castAgain},
    {[](FollowUps& f) { return f.ai.assaultState != 0; }, &FollowUps::push},
    {[](FollowUps& f) { return f.ai.dragState != 0; }, &FollowUps::pull},
    {[](FollowUps& f) { return f.ai.swapFlag == 1 && f.target(); }, &FollowUps::swap},
    {[](FollowUps& f) { return f.ai.shoveSteps && f.target(); }, &FollowUps::shove},
    {[](FollowUps& f) { return f.ai.assault113Flag && f.target(); }, &FollowUps::stepIn},
    {[](FollowUps& f) { return f.ai.assault105Flag && f.target(); }, &FollowUps::tradePlaces},
    {[](FollowUps& f) { return f.ai.dragFlag && f.target(); }, &FollowUps::drawIn},
    {[](FollowUps& f) { return f.ai.interceptCount != 0; }, &FollowUps::intercept},
    {[](FollowUps& f) { return f.action().canCounter != 0; }, &FollowUps::counter},
    {[](FollowUps& f) { return f.ai.specialAttackMap.has_value(); }, &FollowUps::counterAgain},
    {[](FollowUps& f) { return f.ai.chainAttackMap && f.target(); }, &FollowUps::strikeMutually},
    {[](FollowUps& f) { return f.ai.jumpingCast.has_value(); }, &FollowUps::jumpOn},
    {[](FollowUps& f) { return f.ai.inductFollowMap.has_value(); }, &FollowUps::induct},
    {[](FollowUps& f) { return f.ai.destroyFollowMap.has_value(); }, &FollowUps::breakThrough},
    {[](FollowUps& f) { return f.ai.fightFollowMap.has_value(); }, &FollowUps::fightOn},
    {[](FollowUps& f) { return f.ai.splashActor || !f.ai.splashTargets.empty(); }, &FollowUps::sweep},
    {[](FollowUps& f) { return f.ai.actAgainCount != 0; }, &FollowUps::actAgain},
    {[](FollowUps& f) { return f.action().pincerMap.has_value(); }, &FollowUps::joinPincer},
    {[](FollowUps& f) { return !f.ai.pursuers.empty(); }, &FollowUps::pursue},
    {[](FollowUps& f) { return !f.ai.assistants.empty(); }, &FollowUps::assist},
    {[](FollowUps& f) { return f.ai.strikeListCount != 0; }, &FollowUps::relay},
    {[](FollowUps& f) { return f.ai.effect130ActorId != 0; }, &FollowUps::dispatch},
};

void BattleControler::FollowUps::startNext() {
    // A list that is still there is the sign that something has just been played, so this has to
    // come before the clearing.
    if (controler.scripts.commandList && ai.mostGain && ai.actor) recordMovesOf(action(), ai.actor);
    controler.scripts.ClearScriptList();
    // The links below read mostGain without asking, so this check must stay ahead of them.
    if (!ai.mostGain || !history->curActor) return finish();
    // The count is kept in the controller because this object is made anew for each step. The
    // 300th follow-up still runs; the 301st call ends the action.
    if (++controler.mainAction.followUps > kMostFollowUps) {
        log("An action of general %d does not come to an end", heroIdOf(history->curActor));
        return finish();
    }
    // The order of the table is the order of precedence, and only the first due link runs. The
    // cast back stands above the second blow but is not due while attackTwiceMap is set, so the
    // blow is struck first.
    for (const Link& link : kChain)
        if (link.isDue(*this)) return (this->*link.run)();
    finish();
}

// He picks the target of a blow that his skill has granted him.
void BattleControler::FollowUps::actAgain() {
    // The count is lowered before it is tested: 2 grants one more blow, 1 grants none. After a
    // return the link is no longer due at 0, and the next call goes on down the table.
    if (--ai.actAgainCount <= 0) return;
    HistoryActor* general = history->curActor;
    ai.ClearGainList();
    ai.actor = general;
    // The way he chose still serves if he stands at its end. If the action has moved him, his ways
    // are listed anew from where he is now.
    const MovePath* way = BattleActor::chosenWay();
    if (!way || !standsOn(general, way->x, way->y)) ai.GenerateMoveList(general, false);
    if (mayStrike(general)) ai.GenerateAttackGainList(BattleActor::move_index, true);
    if (ai.gainList.empty()) {
        // With nobody in reach the rest of the count is dropped, or this link would be due again
        // each time.
        ai.actAgainCount = 0;
        return;
    }
    controler.selectedSkill = nullptr;
    controler.selectedGood = nullptr;
    controler.state = kChoosingTarget;
    controler.countdown = kPauseFrames;
    const auto damage = [](const GainPtr& candidate) { return candidate->totalGain; };
    // The computer takes the candidate with the highest totalGain, the first one if several are
    // equal. The list cannot be empty here, so there is always an element to point to.
    if (auto_run) controler.chooseAction(std::ranges::max_element(ai.gainList, {}, damage)->get());
}

void BattleControler::FollowUps::dispatch() {
    // Looked up before finish, which forgets the action.
    HistoryActor* moved = fighterByHeroId(ai.effect130ActorId);
    finish();
    if (!isAlive(moved)) return;
    // Has to follow finish, whose last step sets the state for the tests. If the one to be moved
    // is no longer alive, those tests simply run.
    controler.state = kDispatching;
    history->curActor = moved;
    ai.GenerateDispatchMoveList(moved);
}

void BattleControler::FollowUps::finish() {
    // The order matters: the breaking is stopped and the acting general restored before he is
    // marked as finished, and the action is forgotten only after its general has been read.
    stopBreaking();
    // One who broke through in a counter has been the current general meanwhile.
    if (controler.mainAction.general) history->curActor = controler.mainAction.general;
    if (history->curActor) controler.SetActionfinish(history->curActor);
    controler.forgetAction();
    controler.backToScript();
}
