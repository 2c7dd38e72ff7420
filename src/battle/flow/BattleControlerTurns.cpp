// Whose turn it is, and how the computer leads a general by the taps that a player would make.
#include "battle/flow/Armies.h"
#include "battle/flow/BattleControler.h"
#include "battle/hud/BattlefieldInfoLayer.h"
#include "battle/records/BattleRepelData.h"
#include "battle/records/BattleReplay.h"
#include "battle/view/BattleActor.h"
#include "battle/view/BattleScreen.h"
#include "data/EffectTypes.h"
#include "data/GameIds.h"

namespace {

constexpr int kConfirmed = 3; // for BattleScreen::RunFunction

// Any camp other than the own and the friendly one is treated as the enemy's.
HistoryActor* nextActive(int camp) {
    if (camp == kOwnCamp) return history->getNextActiveOwn();
    return camp == kFriendCamp ? history->getNextActiveFriend() : history->getNextActiveEnemy();
}

// The current general may be anyone whom the player has last looked at.
HistoryActor* currentOrNext(int camp) {
    HistoryActor* general = history->curActor;
    // All four conditions must hold to keep him. One of another camp, or one who has already
    // acted, gives way to the next in line, and the result is null when the camp has nobody left
    // to act.
    const bool isReady = isOnField(general) && general->camp == camp && !general->action_finished() && isAwake(general);
    return isReady ? general : nextActive(camp);
}

// Tells whether a plan is worth no tap, and each camp is judged differently. A plan with
// pointIndex 0 and no gains makes an enemy wait, but an own or friendly general still acts on it.
// Where nothing was found, an own general waits only if there are no gains either, the others in
// any case.
bool onlyWaits(const ActionGain* plan, int camp) {
    if (!plan) return true;
    const bool foundNothing = plan->pointIndex == ActionGain::kNothingFound;
    if (camp == kOwnCamp) return foundNothing && plan->singleGains.empty();
    return foundNothing || (camp == kEnemyCamp && plan->pointIndex == 0 && plan->singleGains.empty());
}

} // namespace

// --- turns -----------------------------------------------------------------------

void BattleControler::pickGeneral() {
    // The turn passes from the own camp to the friends and then to the enemy, one general for each
    // call. The last two sides are led by the computer, so auto_run is set for them before anybody
    // is picked.
    if (history->turnSide == kOwnCamp) return playOwnTurn();
    auto_run = 1;
    if (history->turnSide == kFriendCamp) return playAlliedTurn();
    playEnemyTurn();
}

void BattleControler::playAlliedTurn() {
    history->curActor = currentOrNext(kFriendCamp);
    if (history->curActor) return playGeneral(history->curActor);
    // Reached when no friend is left to act, which hands the turn to the enemy.
    clearInterception();
    openRound(kEnemyCamp);
}

void BattleControler::playEnemyTurn() {
    HistoryActor* general = nextActive(kEnemyCamp);
    // When the player leads the enemy, this undoes the auto_run that pickGeneral has set. A
    // missing general is not caught here, so a led camp also gets to the end of its round below.
    if (general && ledCamp == kEnemyCamp) {
        auto_run = 0; // for a tap
        return;
    }
    history->curActor = general;
    if (!general) {
        // Only a mark: the tests run first, and runTests then begins the new round.
        roundEnds = true;
        return backToScript();
    }
    if (!playNextBossSkill(general)) playGeneral(general);
}

// Each of his skills is an action of its own, after which he is picked again.
bool BattleControler::playNextBossSkill(HistoryActor* boss) {
    // The count goes up before the state is looked at, so a skill that starts no action is passed
    // over and not tried again. With three skills and a count of 1 the second is shown next; after
    // the third the boss moves like any other general.
    while (boss->bossMarker && boss->bossSkillsShown < static_cast<int>(boss->roundBossSkills.size())) {
        ShowBossSkill(std::next(boss->roundBossSkills.begin(), boss->bossSkillsShown++)->first, boss);
        if (state == kActing) return true;
    }
    return false;
}

void BattleControler::playOwnTurn() {
    // Automatic play is switched off once neither enemies nor their assistants are left, and the
    // menu is told of it.
    if (history->autoBattle && history->getBattleEnemyNum() + history->getBattleAssistNum() == 0) {
        history->autoBattle = 0;
        screen->infoLayer->setAutoMenuState(false);
    }
    auto_run = history->autoBattle ? 1 : 0;
    if (auto_run) playOwnGeneralOnAuto();
    // Starting a general may have changed the state, and the turn must not end under him. One who
    // was merely passed leaves the state alone, so the end is checked in the same frame.
    if (state == kFreeCommand) checkOwnTurnEnd();
}

void BattleControler::playOwnGeneralOnAuto() {
    BattleReplay* replay = BattleReplay::getInstance();
    // A playback follows the recorded decisions instead of picking the next active general, and
    // asks for one only when nobody is current. When the record has no more for this turn, the
    // friends' round starts.
    if (replay->getCurStatus() != BattleReplay::kPlaying) {
        history->curActor = currentOrNext(kOwnCamp);
    } else if (!history->curActor) {
        const BattleAI* decision = replay->getBattleAI(false);
        history->curActor = decision ? decision->actor : nullptr;
        if (!history->curActor) RoundStartFriendNew();
    }
    if (history->curActor) playGeneral(history->curActor);
}

void BattleControler::checkOwnTurnEnd() {
    if (history->getBattleOwnNum() == 0) return RoundStartFriend();
    if (history->getActiveOwnNum() > 0) {
        if (!auto_run) countdown = 0;
        return;
    }
    // The mark is set on the first look, so the player is asked once and not again in every frame.
    // On automatic play the turn ends without asking.
    const bool wasOffered = std::exchange(endTurnOffered, true);
    if (history->autoBattle)
        RoundStartFriend();
    else if (!wasOffered)
        screen->RunFunction(kConfirmed);
}

void BattleControler::autoRunAction() {
    auto_run = history->autoBattle;
    // With all three camps through, the round effects of both sides are run in one go by way of
    // kBothRounds. That state is set after startNextRound, so it holds whatever state the call
    // leaves behind.
    if (!nextActive(kOwnCamp) && !nextActive(kFriendCamp) && !nextActive(kEnemyCamp)) {
        selectedSkill = nullptr;
        selectedGood = nullptr;
        roundEnds = true;
        BattleActor::clearMoveList();
        startNextRound();
        state = kBothRounds;
        return;
    }
    history->curActor = nextActive(history->turnSide);
    if (history->curActor) playGeneral(history->curActor);
}

// --- the computer's general --------------------------------------------------------

void BattleControler::tap(int x, int y) {
    // Turns a cell into a point on the screen: its pixel on the map less what the map is scrolled
    // by. Cell 5 on a map scrolled by two cells lies three cells from the edge.
    screen->autopointClicked(x * History::kCellSize - history->mapScrollX,
                             y * History::kCellSize - history->mapScrollY);
}

void BattleControler::playGeneral(HistoryActor* general) {
    // The ways have to be listed before the best gain among them is sought. A plan that only waits
    // ends his action here without a tap.
    ai.GenerateMoveList(general, false);
    ai.GenerateMostGain();
    if (onlyWaits(ai.mostGain.get(), history->turnSide)) return passGeneral(general);
    // For an own general the skill selected before is left as it is.
    if (history->turnSide != kOwnCamp) selectedSkill = ai.mostGain->skill;
    history->CheckPosActor(general);
    tap(general->cellX, general->cellY);
    // The tap finds another when two stand on one cell.
    history->curActor = general;
}

void BattleControler::passGeneral(HistoryActor* general) {
    selectedSkill = nullptr;
    selectedGood = nullptr;
    // Without this he would be picked again in the next frame. The state is not touched, so the
    // caller goes on in the one it was in.
    SetActionfinish(general);
    BattleActor::clearMoveList();
    history->curActor = nullptr;
}

bool BattleControler::standsOnMoveCell() const {
    // Reads the plan unchecked; leadComputersWay makes sure beforehand that there is one.
    return standsOn(history->curActor, ai.mostGain->move.x, ai.mostGain->move.y);
}

// The region is shown for six frames; one who stays where he is needs only the first.
BattleControler::WayStep BattleControler::showWay() {
    // The countdown has to start at kPauseFrames, for only that value leads to the check for one
    // who stays. If it were 10, it would go 9, 7, 5, 3, 1, -1, and the walk would start in the
    // sixth frame.
    if (countdown == kPauseFrames) {
        --countdown;
        return standsOnMoveCell() ? WayStep::arrived : WayStep::wait;
    }
    countdown -= 2;
    return countdown < 0 ? WayStep::walk : WayStep::wait;
}

void BattleControler::leadComputersWay() {
    if (!auto_run) return;
    // The computer has no plan for a general whom a skill lets it move.
    if (!ai.mostGain || !history->curActor) return backToScript();
    const WayStep step = showWay();
    if (step == WayStep::walk) return tapComputersWay();
    if (step != WayStep::arrived) return;
    // He is already where he wants to be, so the walk is left out and the choice of a target
    // follows at once.
    countdown = 0;
    if (hasTargets()) {
        state = kChoosingTarget;
        return;
    }
    SetActionfinish(history->curActor);
    backToScript();
}

void BattleControler::tapComputersWay() {
    // Kept from before the tap, which may make somebody else the current general.
    HistoryActor* general = history->curActor;
    tap(ai.mostGain->move.x, ai.mostGain->move.y);
    if (state == kWalking || state == kDispatchWalk) return;
    // The screen has refused his way; he would choose it again and again.
    SetActionfinish(general);
    backToScript();
}

void BattleControler::endWalk() {
    HistoryActor* general = history->curActor;
    if (!general) return backToScript();
    if (!auto_run) {
        endPlayersWalk();
    } else if (hasTargets()) {
        state = kChoosingTarget;
        countdown = kPauseFrames;
    } else {
        // A walk that leads to no blow is recorded here as an action of its own, before the
        // general is marked as finished.
        if (ai.mostGain) recordStep(BattleRepelData::kAction, general, ai.mostGain.get());
        countSteps();
        SetActionfinish(general);
        backToScript();
    }
    // Comes last and uses the general kept from the start, so it is reached whether player or
    // computer led the walk and whether or not a blow follows.
    expireHiding(general);
}

void BattleControler::endPlayersWalk() {
    ai.ClearGainList();
    // A general moved by a skill is recorded by his placement alone. His own action is not marked
    // as finished by this.
    if (state == kDispatchWalk) {
        recordStep(BattleRepelData::kPlacement, history->curActor);
        return backToScript();
    }
    // One who walks a second time may only stand by. Otherwise the attack is offered, unless an
    // effect bars it and leaves him just the menu.
    if (history->curActor->moveAgainPhase == kWalkingAgain) return SelectAction(kStandBy);
    if (history->curActor->isHadSpecial(kBarsAttacks))
        state = kMenuOnly;
    else
        SelectAction(kAttack);
    screen->infoLayer->updateActionMenu();
}

void BattleControler::showComputersTarget() {
    // With auto_run off nothing moves on here, and the choice stays with the player.
    if (!auto_run || !countdownEnds() || !hasTargets()) return;
    state = kShowingTarget;
    countdown = kPauseFrames;
}

void BattleControler::tapComputersTarget() {
    const HistoryActor* target = ai.mostGain ? ai.mostGain->firstTarget() : nullptr;
    if (target) return tap(target->cellX, target->cellY);
    // An action without a target cannot be tapped on the map, so it is started directly.
    ActorDoAction();
}
