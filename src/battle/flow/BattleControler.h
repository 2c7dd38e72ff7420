#pragma once

#include "battle/ai/BattleAI.h"
#include "core/DList.h"
#include "core/Geometry.h"
#include "core/VxGameArchitecture.h"
#include "data/GameIds.h"
#include "script/ScriptHandler.h"

class BattleActor;
class BattleScreen;
class GoodsItem;
class HistoryActor;
class SkillAttr;

// Leads a battle, one step of one state in each frame. The battle screen holds it and
// ticks it; taps, the HUD and the scripts give it commands or set its state. What
// outlasts a step (armies, map, round, whose turn it is) is in the game state.
class BattleControler : public IData {
public:
    // The numbers travel in room messages.
    enum State {
        kScript = 0,             // scene 1 runs its tests
        kFreeCommand = 1,        // the next general is picked
        kShowingWay = 2,         // the computer's move region
        kWalking = 3,            // then the action menu
        kIdle = 4,               // the units only breathe
        kActing = 5,             // an action's list, then what follows from it
        kCasualties = 6,         // the fallen leave
        kDeathEffects = 7,       // those who gain by a death
        kChoosingTarget = 8,     // aims are offered
        kShowingTarget = 9,      // the computer's aim
        kOpening = 10,           // scene 0
        kTitle = 11,             // the map and the units are set up
        kVictory = 12,           // scene 2, then the result screen
        kDefeat = 13,            // the result screen at once
        kOwnRound = 14,          // the round-start list is built
        kEnemyRound = 15,        // likewise
        kRoundEffects = 16,      // it runs
        kRoundBegun = 17,        // it is cleared
        kDuel = 18,              // until the duel puts the former state back
        kLeaving = 19,           // waits for the result screen
        kChoosingWay = 20,       // the player's move region
        kBothRounds = 21,        // the round-start lists of both sides
        kAbandoned = 22,         // a defeat without result screen
        kDispatching = 23,       // another general is told where to go
        kDispatchWalk = 24,      // he goes
        kWalkingToStrike = 25,   // then the blow
        kBreaking = 26,          // the walk of one who breaks through
        kBeforeBreakStrike = 27, // a pause before his blow
        kMenuOnly = 28,          // the general may not attack
    };

    // What SelectAction takes.
    enum MenuChoice {
        kAttack = 0,
        kStrategy = 1,
        kItem = 2,
        kStandBy = 3,
        kUndoMove = 4,
        kStrategyFromHud = 5,
        kAttackAlone = 6,
        kPincerAttack = 7,
    };

    // HistoryActor::moveAgainPhase.
    enum { kWalkGranted = 1, kWalkingAgain = 2 };

    static constexpr int kTitleFrames = 201; // the countdown with which kTitle begins

    // Loads the script and the map of the game state's current war.
    BattleControler();
    ~BattleControler() override;

    // While its screen is on the stack it is the current controller.
    BattleControler* onInit();
    void onDestroy();

    // --- the current controller; nothing happens without one ---------------
    static BattleControler* current() { return currentControler; }
    static BattleActor* getBattleActor(int actorId);
    // Units forget their previews: all of them, or those whose hero ids are keys.
    static void ClearGain();
    static void ClearGain(std::map<int, int> heroIds);
    // Whether he strikes as a partner in the pincer attack that is being weighed.
    static bool joinsPincer(const HistoryActor* general);
    static void calculateFogMap();
    static void Resetbust_style();

    // --- one frame ---------------------------------------------------------
    void Ontimer();
    void OntimerAuto();     // a recorded battle
    void OnlinetimerAuto(); // a battle in a real-time room

    // --- start and rounds --------------------------------------------------
    void GenerateActorList();
    void EnterBattle();
    void battleInit(bool);
    void RoundStartOwn();
    void RoundStartEnemy();
    void RoundStartFriend();
    void RoundStartFriendNew();
    void startNextRound();
    // Ends a battle that cannot be fought or shown, and leads back to where the player came from.
    void abandon(const char* reason);

    // --- commands for the game state's current general ----------------------
    void ShowMoveRegion();
    void getMoveListAtkGain();
    void CancelMoveRegion();
    // index: a way of BattleActor::moveList.
    void MoveActor(int index);
    void MoveActorAddAtack(int index);
    void DispatchActorMove(int index);
    void setActorLastXAndY(int x, int y, int facing);
    void CancelMoveActor();
    void SelectAction(int choice);
    // Null: the picker was closed without a choice.
    void SelectSkill(SkillAttr* skill, int imitated);
    void SelectGood(GoodsItem* item);
    // The best candidate that aims at the cell.
    ActionGain* getActionGain(int x, int y);
    // The first entry of the candidate that aims at the cell; take makes that the current action.
    ActionSingleGain* getSingleGain(int x, int y, int take);
    // Takes the candidate out of the AI's list and makes it the current action.
    void chooseAction(ActionGain* candidate);
    void ActorDoAction();
    void SetActionfinish(HistoryActor* actor);
    void autoRunAction();
    void onTriggerActionFinished();
    // Forgets the chosen skill, item and way, and lets scene 1 run its tests.
    void backToScript();

    // --- follow-ups --------------------------------------------------------
    // Whither a pushes or pulls t: 1 and the cell when it is free.
    int needAssault(HistoryActor* a, HistoryActor* t, int& x, int& y);
    int needAssault(HistoryActor* a, HistoryActor* t);
    int needAssaultRev(HistoryActor* a, HistoryActor* t, int& x, int& y);
    int needAssaultRev(HistoryActor* a, HistoryActor* t);
    // Whither a knocks t back: 2 and the cell when it is free, else 0.
    int ActorAssault(HistoryActor* a, HistoryActor* t, int& x, int& y, int steps, bool force);
    void need_pursuit_attack(int x, int y);
    void processSpecialSkill();
    bool canSkillBack(HistoryActor* t);
    void processSkillBack();
    void ShowBossSkill(int skillId, HistoryActor* boss);
    void BossDoAction();

    // 1 while the controller moves on by itself, 0 while a script runs or the player is awaited.
    inline static int auto_run = 0;

    BattleScreen* screen = nullptr; // sets itself
    int state = kOpening;
    int onlineNextState = 0; // in a room: follows the walk that is under way, 0 none
    int countdown = 0;       // of n acts in frame n + 1
    // Whose generals a player's taps lead. Only a referee of two players changes it, with the turn.
    int ledCamp = kOwnCamp;
    BattleAI ai;
    ScriptHandler scripts;
    SkillAttr* selectedSkill = nullptr;
    GoodsItem* selectedGood = nullptr;
    DList<BattleActor> units{true};
    // Where the current general stood before his walk.
    int lastX = 0;
    int lastY = 0;
    int lastFacing = 0;

private:
    class FollowUps;
    class Playback;

    // What the ending of an action has to know of its beginning; follow-ups replace the AI's action.
    struct MainAction {
        HistoryActor* general = nullptr; // null when he only walks or stands by
        bool isFreeSkill = false;
        bool isBossSkill = false;
        bool reachedSomebody = false; // by a blow or a skill
        int followUps = 0;
    };

    enum class WayStep { wait, arrived, walk };

    static constexpr int kPauseFrames = 10; // for the eye, between the steps of the computer's general

    // --- start (BattleControler.cpp) ---------------------------------------
    void loadWar();
    void addMissingUnits();
    void openRound(int camp);
    void openFirstRound(int camp);

    // --- states (BattleControlerStates.cpp) --------------------------------
    bool countdownEnds() { return countdown-- <= 0; }
    bool listEnds();
    bool openingEnds();
    void runTests();
    bool testsEnd();
    bool repeatTests();
    void playAction();
    void countRound();
    void beginNewRound();
    void showTitle();
    static void playTitleSound();
    void beginRoundEffects(int camp);
    void beginBothRoundEffects();
    void runRoundList(State next);
    void lookForFallen();
    bool removeNextFallen();
    void removeFallen();
    void awaitCommand();
    void showHud();

    // --- turns (BattleControlerTurns.cpp) ----------------------------------
    void pickGeneral();
    void playAlliedTurn();
    void playEnemyTurn();
    void playOwnTurn();
    void playOwnGeneralOnAuto();
    void checkOwnTurnEnd();
    bool playNextBossSkill(HistoryActor* boss);
    void playGeneral(HistoryActor* general);
    void passGeneral(HistoryActor* general);
    void tap(int x, int y);
    bool hasTargets() const { return ai.mostGain && !ai.mostGain->singleGains.empty(); }
    bool standsOnMoveCell() const;
    WayStep showWay();
    void leadComputersWay();
    void tapComputersWay();
    void endWalk();
    void endPlayersWalk();
    void showComputersTarget();
    void tapComputersTarget();

    // --- commands (BattleControlerCommands.cpp) ----------------------------
    void startWalk(int index, State walking);
    void clearInterception();
    void offerAttacks(bool pincer);
    void openPicker(int kind);
    void standBy();
    bool castAtOnce(int shape);
    void refuseSkill();
    void backToMenu();

    // --- actions (BattleControlerActions.cpp) ------------------------------
    void beginAction();
    void expireHiding(HistoryActor* general);
    void countSteps() const;
    void letTargetStrikeFirst();
    void rollAction();
    void findAssists(DPoint pushedTo);
    bool grantsAnotherAction(HistoryActor* general) const;
    bool grantsAnotherWalk(HistoryActor* general) const;
    static void finishGeneral(HistoryActor* general);
    void forgetAction();

    // --- answers (BattleControlerAnswers.cpp) ------------------------------
    bool shiftTarget(HistoryActor* striker, HistoryActor* target, DPoint& cell);
    void castAtOwnLevel(HistoryActor* caster, SkillAttr* skill, const HistoryActor* target, int kind);

    // --- the end (BattleControlerEnd.cpp) ----------------------------------
    void endInVictory(bool isFought);
    void endInDefeat(bool isFought);
    void openResult(bool defeat, bool isFought);
    void clearField();
    bool leaveScreen(bool isFought);

    inline static BattleControler* currentControler = nullptr;

    MainAction mainAction;
    bool entered = false;       // the map is shown, and every general has a unit
    bool scriptRan = false;     // a command held since scene 1 was last begun
    bool roundEnds = false;     // the next finished script begins a new round
    bool endTurnOffered = true; // in this round
    int idlePhases = 0;         // of a record: turns in a row that took no step from it
};
