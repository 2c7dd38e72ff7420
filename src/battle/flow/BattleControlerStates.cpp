// One frame of a battle that is really fought, and the steps that played-back battles share with it.
#include "battle/flow/Armies.h"
#include "battle/flow/FollowUps.h"
#include "battle/flow/WayBack.h"
#include "battle/hud/BarrageLayer.h"
#include "battle/hud/BattlefieldInfoLayer.h"
#include "battle/hud/TalkLayer.h"
#include "battle/records/BattleRepelRecord.h"
#include "battle/records/BattleReplay.h"
#include "battle/view/BattleActor.h"
#include "battle/view/BattleScreen.h"
#include "data/GameIds.h"
#include "model/MapScroll.h"

namespace {

constexpr int kTitleSound = 4;
constexpr int kUnitsFrame = 101; // of the title's countdown
// Added to each fall's own frames, so a fall that shows nothing still holds the next one back for
// ten frames.
constexpr int kPauseAfterFall = 10;

// Whether he has something to say before he leaves.
bool sayLastWords(HistoryActor* general, TalkLayer* window) {
    // Only the player's own generals speak. A hero without data, an empty text and the literal
    // text "null" all count as having nothing to say, and deathLineCount then stays as it is.
    const ActorAttr* hero = vxData->m_mDicHero[general->actorId];
    if (general->camp != kOwnCamp || !hero || hero->retreat.empty() || hero->retreat == "null") return false;
    ++general->deathLineCount;
    window->updateLayer(hero->retreat, general->actorId, false, false);
    return true;
}

// The enemy's last move may have led the view far away from those who are to be moved now.
void lookAtOwnArmy() {
    // The view moves only when fewer than half of those on the field are visible: with two of five
    // in view 4 < 5 centres it, with three 6 < 5 does not. With nobody on the field the test is 0
    // < 0, which is what keeps front() from being called on an empty vector.
    std::vector<HistoryActor*> army = armyOf(kOwnCamp);
    std::erase_if(army, [](const HistoryActor* general) { return !isOnField(general); });
    const auto inView =
        std::ranges::count_if(army, [](const HistoryActor* each) { return isCellOnScreen(each->cellX, each->cellY); });
    if (2 * inView < std::ssize(army)) history->CenterActor(army.front());
}

// Returns the frames that it takes.
int fall(HistoryActor* general) {
    // A general without a unit on the screen counts as a fall of 0 frames, the same as a unit that
    // has nothing to play, and is hidden at once.
    BattleActor* unit = BattleControler::getBattleActor(general->actorId);
    const bool isCommander = general->actorId == history->keyOwnActor;
    const int frames = unit ? unit->setState(isCommander ? BattleActor::kFadingAway : BattleActor::kDying) : 0;
    // One whose fall cannot be shown would be found dead again and again.
    if (frames == 0) general->hidden = 1;
    return frames;
}

} // namespace

// Each call does one frame's work for the current state and returns. The handlers choose the next
// state themselves, so a step begun here is usually carried on by another case in a later frame.
// Cases guarded by countdownEnds() wait for a time to run out, those guarded by listEnds() for a
// script list.
void BattleControler::Ontimer() {
    switch (state) {
    case kScript: return runTests();
    case kFreeCommand: ++BattleActor::normal_frame; return pickGeneral();
    case kShowingWay:
    case kDispatching: ++BattleActor::normal_frame; return leadComputersWay();
    case kWalking:
    case kDispatchWalk:
        if (countdownEnds()) endWalk();
        return;
    case kWalkingToStrike:
        if (!countdownEnds()) return;
        ActorDoAction();
        return screen->hidePanels();
    case kChoosingTarget: ++BattleActor::normal_frame; return showComputersTarget();
    case kShowingTarget:
        if (auto_run && countdownEnds()) tapComputersTarget();
        return;
    case kActing:
        if (listEnds()) FollowUps(*this).startNext();
        return;
    case kBreaking:
        if (!countdownEnds()) return;
        state = kBeforeBreakStrike;
        countdown = kPauseFrames;
        return;
    case kBeforeBreakStrike:
        ++BattleActor::normal_frame;
        if (countdownEnds()) playAction();
        return;
    case kCasualties:
        if (countdownEnds()) removeFallen();
        return;
    case kDeathEffects:
        // The order of the two tests counts: repeatTests() clears its mark when asked, so it may
        // be asked only after the list has ended.
        if (listEnds() && !repeatTests()) awaitCommand();
        return;
    case kOpening:
        if (openingEnds()) battleInit(false);
        return;
    case kTitle: return showTitle();
    case kOwnRound: showHud(); return beginRoundEffects(kOwnCamp);
    case kEnemyRound: return beginRoundEffects(kEnemyCamp);
    case kBothRounds: return beginBothRoundEffects();
    case kRoundEffects: return runRoundList(kRoundBegun);
    case kRoundBegun: return runRoundList(kScript);
    case kVictory:
        if (listEnds()) endInVictory(true);
        return;
    case kDefeat:
    case kAbandoned: return endInDefeat(true);
    case kLeaving:
        if (leaveScreen(true)) leadBackFromBattle();
        return;
    case kIdle:
    case kChoosingWay:
    case kMenuOnly: ++BattleActor::normal_frame; return;
    }
}

// --- scripts ---------------------------------------------------------------------

// False also when a command has chosen another state, which then holds.
bool BattleControler::listEnds() {
    // Kept from before the list runs, since a command may change the state. Callers act on a true
    // result by setting a state of their own, which would overwrite the one that the command
    // chose.
    const int running = state;
    const bool holds = scripts.RunScript() != 0;
    if (entered) addMissingUnits();
    return !holds && state == running;
}

bool BattleControler::openingEnds() {
    if (!listEnds()) return false;
    // The list has ended without bringing the battle to its start, so waiting longer would change
    // nothing. The false returned here keeps Ontimer from calling battleInit.
    if (!entered) abandon("its script is missing or does not start it");
    return entered;
}

bool BattleControler::testsEnd() {
    // Automatic play is off while the tests run and comes back only when they end in the same
    // state. Each frame in which the list goes on, or a command changes the state, sets scriptRan,
    // which later calls for another pass.
    auto_run = 0;
    if (!listEnds()) {
        scriptRan = true;
        return false;
    }
    auto_run = 1;
    return true;
}

// What one test has set off may make another true.
bool BattleControler::repeatTests() {
    // Reading the mark also clears it, so a pass that ends in its first frame without setting it
    // again is the last one. Without this the tests would be loaded for ever.
    if (!std::exchange(scriptRan, false)) return false;
    state = kScript;
    scripts.SetScriptList(ScriptHandler::kTestsScene);
    return true;
}

void BattleControler::runTests() {
    // The tests are repeated until a pass sets nothing off. Only then does a finished round give
    // way to the next one, and only if no round has finished are the fallen looked for.
    if (!testsEnd() || repeatTests()) return;
    if (roundEnds) return beginNewRound();
    lookForFallen();
    history->deathCount = 0;
}

void BattleControler::backToScript() {
    // Drops what was chosen for the last action before the tests start, so that the next general
    // does not begin with another's skill, good or move list.
    selectedSkill = nullptr;
    selectedGood = nullptr;
    BattleActor::clearMoveList();
    state = kScript;
    scripts.ClearScriptList();
    scripts.SetScriptList(ScriptHandler::kTestsScene);
}

void BattleControler::playAction() {
    state = kActing;
    scripts.GenerateScriptListFromAI(ai, true);
}

// --- the title and the rounds ----------------------------------------------------

void BattleControler::showTitle() {
    // The value from before the decrement is compared, so the sound plays in the frame that starts
    // with kTitleFrames, the units appear in the one that starts with 101, and the frame that
    // starts with 1 enters the battle.
    const int frame = countdown--;
    if (frame == kTitleFrames) playTitleSound();
    if (frame == kUnitsFrame) GenerateActorList();
    if (frame > 1) return;
    history->changeAir(-1);
    history->SetCurRound(1, 0);
    EnterBattle();
}

void BattleControler::playTitleSound() { playSound(kTitleSound); }

void BattleControler::countRound() {
    history->SetCurRound(-1, 1);
    screen->infoLayer->updataRoundShow();
    // Must be cleared here: runTests would otherwise begin yet another round after the next tests.
    roundEnds = false;
}

void BattleControler::beginNewRound() {
    // Comes first because the record of the round is looked up by the current round's number.
    countRound();
    BattleReplay* replay = BattleReplay::getInstance();
    ReplayRound* round = replay->getRepRound(history->GetCurRound());
    // A played-back battle takes its weather from the record. A fought one changes it and writes
    // the result into the round, where a later playback finds it.
    if (replay->getCurStatus() == BattleReplay::kPlaying) {
        history->updateWeather(round->getCurAir(), false);
    } else {
        history->changeAir(-1);
        round->setCurAir(history->getCurAir());
    }
    if (history->battleRecordOn)
        BattleRepelRecord::getInstance()->saveBattleRecord(BattleRepelData::kWeather, history->getCurAir(), nullptr, 0,
                                                           0);
    openRound(kOwnCamp);
}

void BattleControler::beginRoundEffects(int camp) {
    state = kRoundEffects;
    // runRoundList reads this side later to decide whether to look at the own army.
    history->turnSide = camp;
    scripts.GenerateScriptListActorState(camp, history);
}

// Each side's list replaces the one before, so the second is appended to the first.
void BattleControler::beginBothRoundEffects() {
    state = kRoundEffects;
    scripts.GenerateScriptListActorState(kOwnCamp, history);
    // This pointer keeps the first list alive after the second call has put another in
    // commandList.
    const std::shared_ptr<ScriptList> own = scripts.commandList;
    scripts.GenerateScriptListActorState(kEnemyCamp, history);
    const std::shared_ptr<ScriptList> enemy = scripts.commandList;
    scripts.setScriptListIsNuLL();
    for (const auto& list : {own, enemy})
        for (auto& command : *list) scripts.addScript(std::move(command));
}

// Runs twice for each start of a round: first with kRoundBegun as the next state, then with
// kScript, and only the second pass loads the tests and may move the view.
void BattleControler::runRoundList(State next) {
    auto_run = 0;
    if (!listEnds()) return;
    auto_run = 1;
    state = next;
    scripts.ClearScriptList();
    if (next != kScript) return;
    scripts.SetScriptList(ScriptHandler::kTestsScene);
    if (history->turnSide == kOwnCamp && !history->autoBattle) lookAtOwnArmy();
}

// --- the fallen ------------------------------------------------------------------

void BattleControler::lookForFallen() {
    state = kCasualties;
    // removeNextFallen takes a current general for one who has already spoken, so one left over
    // from the last action would be removed though alive.
    history->curActor = nullptr;
    countdown = 0;
}

// False when nobody is left to remove. One who speaks first stays the current general meanwhile.
bool BattleControler::removeNextFallen() {
    // One with last words takes two calls: the first finds him and opens his text, the second
    // skips the search and lets him fall. One without them falls in the first.
    if (!history->curActor) {
        history->curActor = history->getNextDeadActor();
        if (!history->curActor) return false;
        countdown = 0;
        if (sayLastWords(history->curActor, screen->talkLayer)) return true;
    }
    // The exchange empties the current general, so the next call searches for another. A fall of
    // 20 frames gives a countdown of 30.
    countdown = fall(std::exchange(history->curActor, nullptr)) + kPauseAfterFall;
    // A removal may make further tests true, so they are run once more after the effects.
    scriptRan = true;
    ++history->deathCount;
    return true;
}

void BattleControler::removeFallen() {
    if (removeNextFallen()) return;
    // Reached once nobody is left to remove. If anyone fell, the effects of the deaths run first
    // and the kDeathEffects case then repeats the tests; otherwise the command is free at once.
    if (history->deathCount > 0) {
        onTriggerActionFinished();
        state = kDeathEffects;
        history->deathCount = 0;
    } else if (!repeatTests()) {
        awaitCommand();
    }
}

// --- the panels ------------------------------------------------------------------

void BattleControler::awaitCommand() {
    // pickGeneral runs from this state for every camp, so the computer's turns pass through here
    // as well as the player's.
    state = kFreeCommand;
    countdown = 1;
    showHud();
    screen->setBattleShow(BattlefieldInfoLayer::kOverview);
}

void BattleControler::showHud() {
    screen->infoLayer->setVisible(true);
    screen->barrageLayer->setVisible(history->getShowBarrageLayer());
}
