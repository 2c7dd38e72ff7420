// Battles that others have decided: a record of the server, or the steps that arrive in a room.
#include "battle/flow/Armies.h"
#include "battle/flow/BattleControler.h"
#include "battle/flow/WayBack.h"
#include "battle/hud/BattlefieldInfoLayer.h"
#include "battle/records/BattleRepelTool.h"
#include "battle/view/BattleActor.h"
#include "battle/view/BattleScreen.h"
#include "data/EffectTypes.h"
#include "data/GameIds.h"
#include "model/BattleField.h"

namespace {

using Step = BattleRepelData;

// Plays a battle frame by frame from recorded steps, either as a replay or in a room. Each timer
// call builds a short-lived Playback whose tick acts on controler.state, so whatever must last
// between frames is kept in the controler, the record or history. A step is looked at through
// nextStep and used up by advance once its content has been taken. An action runs from beginAction
// through leadWay, endWalk and playAction to playNextStep, which goes on to further steps or hands
// over to the scripts.
constexpr int kFineWeather = 1;
constexpr int kMostIdlePhases = 4;

// The frames of the title's countdown at which it sounds and the units are made.
struct TitleFrames {
    int sound;
    int units;
};
constexpr TitleFrames kReplayTitle{BattleControler::kTitleFrames, 101};
// The countdown runs downwards, so the units appear ten frames after the sound.
constexpr TitleFrames kRoomTitle{21, 11};

// The kinds whose curActorId is a hero's id. A weather step keeps the weather in that field, so it
// must not be looked up as a general.
bool concernsGeneral(const Step& step) {
    return step.state == Step::kAction || step.state == Step::kActionEnd || step.state == Step::kPlacement ||
           step.state == Step::kActionBegin;
}

bool isPlayable(const Step& step) {
    if (step.state == Step::kRoundStart || step.state == Step::kWeather) return true;
    if (!concernsGeneral(step) || !fighterByHeroId(step.curActorId)) return false;
    // A skillId of 0 is an action without a skill and passes; a negative or unknown one makes the
    // step unplayable.
    if (step.state == Step::kAction && step.skillId != 0 && (step.skillId < 0 || !vxData->skillById(step.skillId)))
        return false;
    // Only these two kinds have their cell used later, so the others may carry anything there.
    return (step.state != Step::kAction && step.state != Step::kPlacement) || isOnMap(step.move_x, step.move_y);
}

int countAlive(int camp) {
    return static_cast<int>(
        std::ranges::count_if(armyOf(camp), [](const HistoryActor* general) { return general->GetCurHp() > 0; }));
}

// In a room no enemy round begins, which would do this.
void readyForRoomRound() {
    for (HistoryActor* general : armyOf(kOwnCamp)) general->updateRoundState();
    for (HistoryActor* general : armyOf(kEnemyCamp))
        if (general->isHadSpecial(kSurvivesWithOneHp) && general->savedRound < history->GetCurRound())
            general->savedRound = 0;
}

void restoreGeneral(const Json::Value& info) {
    HistoryActor* general = fighterByActorId(jsonInt(info, "actorId", -1));
    if (!general) return;
    general->SetCurHp(std::max(jsonFigure(info, "curHp"), 0), 0);
    general->SetCurMp(std::max(jsonFigure(info, "curMp"), 0), 0);
    general->set_action_finished(jsonInt(info, "actionFinished") || jsonBool(info, "actionFinished"));
    // Missing coordinates become -1, which is off the map, and the general stays where he is.
    const int x = jsonInt(info, "pointX", -1), y = jsonInt(info, "pointY", -1);
    if (isOnMap(x, y)) place(general, x, y);
    std::map<int, int> stacks;
    // An id listed more than once counts as stacks: 7, 7, 9 gives two of 7 and one of 9.
    for (const Json::Value& buff : jsonMember(info, "buffList")) ++stacks[jsonInt(buff, "iBuffId")];
    general->updateActorBuff(stacks, nullptr, nullptr, false);
    if (general->GetCurHp() < 1) general->hidden = 1;
}

} // namespace

// One frame of such a battle. It takes from the record who acts, what comes of it, the weather
// and what a round's start brings; every follow-up is a step of its own there.
class BattleControler::Playback {
public:
    Playback(BattleControler& controler, bool inRoom)
        : controler(controler), screen(*controler.screen), record(*screen.repelTool), inRoom(inRoom) {}

    void tick();

private:
    Step* nextStep() { return record.getNextRepel(); }
    bool nextIs(Step::Kind kind) { return nextStep() && nextStep()->state == kind; }
    void advance();
    bool checkRecord();

    void showTitle();
    void openReplay();
    void openRoom();
    void runTests();
    void takeScriptsVerdict();
    bool takeWeather();
    void beginRound(int camp);

    void pickInReplay();
    void endPhase();
    void decideReplay();
    void pickInRoom();
    void end(bool won);

    void beginAction(const Step& step, bool deadDontBlock);
    void leadWay();
    void endWalk();
    void awaitStep();
    void playNextStep();
    void removeFallen();

    // The order of these members matters: record is initialised from screen, and members are
    // initialised as declared.
    BattleControler& controler;
    BattleScreen& screen;
    BattleRepelTool& record;
    const bool inRoom;
};

void BattleControler::OntimerAuto() { Playback(*this, false).tick(); }
void BattleControler::OnlinetimerAuto() { Playback(*this, true).tick(); }

void BattleControler::Playback::tick() {
    // Comes before the state is acted on, because the functions below use the due step without
    // testing it again.
    if (!checkRecord()) return;
    switch (controler.state) {
    case kOpening:
        if (controler.openingEnds()) inRoom ? openRoom() : openReplay();
        return;
    case kTitle: return showTitle();
    case kScript: return runTests();
    case kOwnRound: return beginRound(kOwnCamp);
    case kEnemyRound: return beginRound(kEnemyCamp);
    case kFreeCommand: ++BattleActor::normal_frame; return inRoom ? pickInRoom() : pickInReplay();
    case kShowingWay:
    case kDispatching: ++BattleActor::normal_frame; return leadWay();
    case kWalking:
    case kDispatchWalk:
        if (controler.countdownEnds()) endWalk();
        return;
    case kShowingTarget:
        // While auto_run is off the countdown stands still, since the test stops before
        // countdownEnds.
        if (auto_run && controler.countdownEnds()) controler.hasTargets() ? controler.playAction() : awaitStep();
        return;
    case kActing:
        if (controler.listEnds()) playNextStep();
        return;
    case kCasualties:
        if (controler.countdownEnds()) removeFallen();
        return;
    case kVictory:
        if (controler.listEnds()) controler.endInVictory(false);
        return;
    case kDefeat:
    case kAbandoned: return controler.endInDefeat(false);
    case kLeaving:
        // The way back is taken once the result has been closed and the screen is down; until then
        // leaveScreen returns false.
        if (controler.leaveScreen(false)) leadBackFromReplay();
        return;
    case kChoosingTarget:
    case kChoosingWay:
    case kMenuOnly:
        // A replay, or a room still catching up, uses the ordinary timer here. Once the room is
        // live the next step is asked of the screen.
        if (!inRoom || auto_run) return controler.Ontimer();
        ++BattleActor::normal_frame;
        return screen.pvpOnlineNextStep();
    case kIdle:
    case kRoundEffects:
    case kRoundBegun:
    case kBothRounds: return controler.Ontimer();
    }
}

void BattleControler::Playback::advance() {
    record.RepelAddIndex();
    // A used step proves that the record still goes on, so the count of phases without one, kept
    // by endPhase, starts over.
    controler.idlePhases = 0;
}

// A step is looked at only when it is due, since scripts and skills bring generals in late.
bool BattleControler::Playback::checkRecord() {
    const int state = controler.state;
    // A battle that is already ending is not checked, or a damaged record would abandon it again
    // on each frame.
    if (state == kVictory || state == kDefeat || state == kAbandoned || state == kLeaving) return true;
    // While a script command runs in kActing the step is not due yet, as its general may still be
    // on the way in.
    const bool stepIsDue = state == kFreeCommand || (state == kActing && !controler.scripts.currentCommand);
    if (!record.isDamaged() && !(stepIsDue && nextStep() && !isPlayable(*nextStep()))) return true;
    controler.abandon("its record is damaged");
    return false;
}

// --- the opening and the rounds ----------------------------------------------------

void BattleControler::Playback::showTitle() {
    const TitleFrames frames = inRoom ? kRoomTitle : kReplayTitle;
    // Takes the frame before counting down, so the sound's frame is compared with the full
    // countdown.
    const int frame = controler.countdown--;
    if (frame == frames.sound) {
        playTitleSound();
        screen.infoLayer->updataRoundShow();
    }
    if (frame == frames.sound && !inRoom) {
        screen.infoLayer->setSettingIsVisible();
        screen.infoLayer->setAutoMenuEnable(false);
        screen.infoLayer->setReplayMenuState();
    }
    if (frame == frames.units) controler.GenerateActorList();
    if (frame > 1) return;
    history->changeAir(kFineWeather);
    history->SetCurRound(1, 0);
    controler.EnterBattle();
    if (inRoom) screen.setPvpOnlineShowElem(true);
    // After EnterBattle and the fine weather set above, so that a recorded weather replaces it.
    takeWeather();
}

void BattleControler::Playback::openReplay() {
    history->autoBattle = 1;
    screen.infoLayer->updataRoundShow();
    controler.openFirstRound(record.getFirstRandom() ? kEnemyCamp : kOwnCamp);
}

void BattleControler::Playback::openRoom() {
    history->autoBattle = 1;
    screen.infoLayer->updataRoundShow();
    screen.infoLayer->setSettingIsVisible();
    controler.openFirstRound(kOwnCamp);
    readyForRoomRound();
    const Json::Value& reconnect = jsonMember(history->netBattleData, "pvpReconnect");
    if (reconnect.isNull()) return;
    // The saved state is laid over the freshly opened first round, so it has to come after
    // openFirstRound and readyForRoomRound.
    history->SetCurRound(jsonLevel(reconnect, "curRound", 1), 0);
    history->updateWeather(jsonInt(reconnect, "air", kFineWeather), false);
    screen.infoLayer->updataRoundShow();
    screen.infoLayer->updateAutoMenuState();
    screen.onlineAutoResult = jsonInt(history->netBattleData, "autoPVPBattle");
    for (const Json::Value& info : jsonMember(reconnect, "actorInfo")) restoreGeneral(info);
}

void BattleControler::Playback::runTests() {
    if (!controler.testsEnd()) return takeScriptsVerdict();
    if (!inRoom && controler.repeatTests()) return;
    // Within a round the scripts are followed by the search for the fallen; after its last phase
    // the round is counted and the next one opened.
    if (!controler.roundEnds) return controler.lookForFallen();
    controler.countRound();
    takeWeather();
    // A room counts both sides as one round and starts with the own camp; a replay asks the record
    // who goes first.
    controler.openRound(!inRoom && record.getIsFirstRandom() ? kEnemyCamp : kOwnCamp);
}

// A script only tells how the first side has fared, which is the other player's for whoever has challenged
// him. The server's word may still wait behind the last steps.
void BattleControler::Playback::takeScriptsVerdict() {
    constexpr int kChallenger = 0; // as roomType
    const bool firstHasWon = controler.state == kVictory;
    if (!inRoom || (!firstHasWon && controler.state != kDefeat)) return;
    Json::Value& status = history->netBattleData["status"];
    // Written only if the server has said nothing. If the first side has won, a challenger gets 0
    // (true == false) and the other player 1 (true == true); if it has lost, the two are swapped.
    if (status.isNull()) status = firstHasWon == (screen.roomType != kChallenger) ? 1 : 0;
}

bool BattleControler::Playback::takeWeather() {
    if (!nextIs(Step::kWeather)) return false;
    history->updateWeather(nextStep()->curActorId, true);
    advance();
    return true;
}

void BattleControler::Playback::beginRound(int camp) {
    controler.state = kRoundEffects;
    history->turnSide = camp;
    // A weather step may stand before the round's start and would hide it from the test below.
    takeWeather();
    // Emptied first, so that without a recorded start no old commands are played.
    controler.scripts.setScriptListIsNuLL();
    if (!nextIs(Step::kRoundStart)) return;
    controler.scripts.GenerateScriptListFromRepel(nextStep());
    advance();
}

// --- whose turn it is --------------------------------------------------------------

void BattleControler::Playback::pickInReplay() {
    auto_run = 1;
    const bool isEnemyTurn = history->turnSide == kEnemyCamp;
    HistoryActor* active = isEnemyTurn ? history->getNextActiveEnemy() : history->getNextActiveOwn();
    if (isEnemyTurn) history->curActor = active;
    const Step* step = nextStep();
    // With the record at its end, a side that could still act settles the battle by count, and one
    // that could not just ends its phase.
    if (!step) return active ? decideReplay() : endPhase();
    // The record holds also for one who seems unable to act: it does not tell when states wear off.
    const bool isOfThisSide =
        concernsGeneral(*step) && (fighterByHeroId(step->curActorId)->camp == kEnemyCamp) == isEnemyTurn;
    if (!active && !isOfThisSide) return endPhase();
    if (step->state == Step::kAction) return beginAction(*step, false);
    // Placements, beginnings and ends of actions are taken by playNextStep, to which awaitStep
    // leads.
    if (concernsGeneral(*step)) return awaitStep();
    // After a weather step the state stays the same and the next frame looks at the step behind
    // it; a round's start ends the phase.
    if (!takeWeather()) endPhase();
}

void BattleControler::Playback::endPhase() {
    // The fifth phase in a row without a used step decides the battle, so a record that fits
    // neither side cannot make the phases alternate for ever.
    if (++controler.idlePhases > kMostIdlePhases) return decideReplay();
    const bool isEnemyTurn = history->turnSide == kEnemyCamp;
    // The side on turn has opened the round if it is the one the record names as first. Then the
    // other side follows; otherwise both have had their phase and the round ends.
    const bool hasOpenedRound = isEnemyTurn == (record.getIsFirstRandom() != 0);
    if (hasOpenedRound) return controler.openRound(isEnemyTurn ? kOwnCamp : kEnemyCamp);
    controler.roundEnds = true;
    controler.backToScript();
}

void BattleControler::Playback::decideReplay() {
    // Equal numbers count as a victory, but not in the last round: 3 against 3 wins in round 9 of
    // 20 and loses in round 20.
    end(countAlive(kOwnCamp) >= countAlive(kEnemyCamp) && history->GetCurRound() < history->GetMaxRound());
}

void BattleControler::Playback::end(bool won) {
    controler.state = won ? kVictory : kDefeat;
    if (won) {
        controler.scripts.setScriptListIsNuLL(); // for a script without that scene
        controler.scripts.SetScriptList(ScriptHandler::kVictoryScene);
    } else {
        BattleScreen::resetWindow();
        ChessStopMp3();
    }
}

void BattleControler::Playback::pickInRoom() {
    // In a room a weather step marks the end of a round. It is not used up here: runTests sees
    // roundEnds, counts the round and takes the weather then.
    if (nextIs(Step::kWeather)) {
        controler.state = kScript;
        controler.scripts.setScriptListIsNuLL();
        controler.roundEnds = true;
        return readyForRoomRound();
    }
    // Out of the automatic run, steps that have arrived are left to be played elsewhere, and the
    // verdict below waits until none is left.
    if (!auto_run && nextStep()) return;
    // The first turn begins: now he may retreat.
    if (std::exchange(history->autoBattle, 0)) screen.infoLayer->setBattleShow(BattlefieldInfoLayer::kOverview);
    // Passed once, when the steps to catch up with are through: the index starts over and the
    // screen is told that live play begins.
    if (std::exchange(auto_run, 0)) {
        record.resetRepelIndex();
        return screen.onlinePvpPlayVideoEnd();
    }
    if (!jsonMember(history->netBattleData, "status").isNull()) end(jsonInt(history->netBattleData, "status") == 1);
    screen.pvpOnlineNextStep();
}

// --- an action ---------------------------------------------------------------------

void BattleControler::Playback::beginAction(const Step& step, bool deadDontBlock) {
    HistoryActor* general = history->curActor = fighterByHeroId(step.curActorId);
    history->CheckPosActor(general);
    controler.state = kShowingWay;
    controler.countdown = kPauseFrames;
    controler.onlineNextState = 0; // it was meant for a walk that has not come
    controler.ai.GenerateMoveList(general, deadDontBlock);
    // Reads the same step that is passed in, so advance has to wait until the action has been
    // built from it.
    controler.ai.GenerateMostGainRepel(nextStep());
    advance();
}

void BattleControler::Playback::leadWay() {
    if (!auto_run) return;
    if (!controler.ai.mostGain || !history->curActor) return awaitStep();
    const WayStep step = controler.showWay();
    if (step == WayStep::wait) return;
    const DPoint goal = controler.ai.mostGain->move;
    const DList<MovePath>* ways = BattleActor::moveList;
    // Looks for the recorded goal among the ways and walks by its index. If it is not there, or
    // showWay asks for no walk, the general is placed on the goal directly.
    for (int i = 0; step == WayStep::walk && ways && i < ways->size(); ++i)
        if (ways->elementAt(i)->x == goal.x && ways->elementAt(i)->y == goal.y)
            return controler.MoveActor(controler.ai.mostGain->pointIndex = i);
    place(history->curActor, goal.x, goal.y);
    endWalk();
    // After endWalk, which may have set a pause; one who has already arrived does not wait for it.
    if (step == WayStep::arrived) controler.countdown = 0;
}

void BattleControler::Playback::endWalk() {
    // A state announced for the time after the walk goes before the usual choice and is used up by
    // it.
    const int announced = std::exchange(controler.onlineNextState, 0);
    if (announced) {
        controler.state = announced;
    } else if (controler.hasTargets()) {
        controler.state = kChoosingTarget;
        controler.countdown = kPauseFrames;
    } else {
        awaitStep();
    }
}

// With the script list empty, listEnds lets the next frame through to playNextStep.
void BattleControler::Playback::awaitStep() {
    controler.state = kActing;
    controler.scripts.setScriptListIsNuLL();
}

void BattleControler::Playback::playNextStep() {
    awaitStep();
    for (; nextIs(Step::kPlacement) || nextIs(Step::kActionBegin); advance()) {
        // The check at the start of the frame covered one step, while this loop may use several,
        // so each is tested before its general is placed.
        if (!checkRecord()) return;
        const Step& step = *nextStep();
        if (step.state == Step::kPlacement) place(fighterByHeroId(step.curActorId), step.move_x, step.move_y);
    }
    if (!checkRecord()) return;
    if (nextIs(Step::kAction)) return beginAction(*nextStep(), nextStep()->iIsPozheng);

    // Looked up before the action is forgotten and the state changes; the step is used up after
    // the general has finished.
    HistoryActor* finished = nextIs(Step::kActionEnd) ? fighterByHeroId(nextStep()->curActorId) : nullptr;
    controler.forgetAction();
    controler.backToScript();
    if (finished) {
        finished->handleActionFinished();
        advance();
    } else if (inRoom) {
        // Overrides the state set by backToScript: in a room, with no end of the action recorded,
        // more may follow from the same general.
        controler.state = kFreeCommand;
        // What has been played cannot be taken back when the next message selects somebody else.
        if (const HistoryActor* general = history->curActor)
            controler.setActorLastXAndY(general->cellX, general->cellY, general->facing);
    }
}

void BattleControler::Playback::removeFallen() {
    // Takes one of the fallen at a time and returns; repeated tests come next, and only when
    // neither has anything left is the field open for the next step.
    if (controler.removeNextFallen() || controler.repeatTests()) return;
    controler.state = kFreeCommand;
    controler.countdown = 1;
    if (!inRoom) return;
    screen.infoLayer->setVisible(true);
    screen.infoLayer->setBattleShow(BattlefieldInfoLayer::kOverview);
}
