/*
 * Declares the helper that decides what comes after a played action. It has no state of its own,
 * only references to the controller and its ai, so whatever must outlast one step has to be stored
 * there. The controller enters by startNext alone; the private methods are reached from there
 * through a table that pairs a test with the method to run.
 */
#pragma once

#include "battle/flow/BattleControler.h"

// What follows from an action whose list has run: second blows, counters, pushes, further
// casts. The controller makes one each time; the first mark that is set moves somebody or
// plays one more action, and is cleared. With no mark left the general's action ends.
class BattleControler::FollowUps {
public:
    explicit FollowUps(BattleControler& controler) : controler(controler), ai(controler.ai) {}

    void startNext();

private:
    // The test is a plain function pointer, so only lambdas without captures fit. The method takes
    // no arguments and has to find all it needs in the ai and the controller.
    struct Link {
        bool (*isDue)(FollowUps&);
        void (FollowUps::*run)();
    };
    static const Link kChain[];

    // Needs a mostGain; startNext checks for it before any link is tried.
    ActionGain& action() const { return *ai.mostGain; }
    // May be null, which is why many links test it before their method runs.
    HistoryActor* target() const { return action().firstTarget(); }

    // --- FollowUps.cpp -----------------------------------------------------
    void actAgain();
    void dispatch();
    void finish();

    // --- FollowUpsStrikes.cpp ----------------------------------------------
    void strikeAgain();
    void intercept();
    void counter();
    void counterAgain();
    void strikeMutually();
    void induct();
    void breakThrough();
    void fightOn();
    void sweep();
    void joinPincer();
    void pursue();

    void strike(HistoryActor* striker, const HistoryActor* struck, int kind, bool rollDouble);
    void shift(HistoryActor* striker, HistoryActor* struck);
    void takeCounterBonus(HistoryActor* striker);
    bool rollsTwice(HistoryActor* against, bool isMainBlow);
    void rollSecondCounter(HistoryActor* striker, HistoryActor* struck, bool ofMutualStrike);
    void rollSecondBlow(HistoryActor* striker, HistoryActor* struck, HistoryActor* against,
                        SecondBlow::Occasion occasion = SecondBlow::kFollowUp);
    void rollMutualStrike(HistoryActor* striker, HistoryActor* struck);
    bool planBreak(HistoryActor* breaker);
    void stopBreaking();

    // --- FollowUpsCasts.cpp ------------------------------------------------
    void castSpecialSkill() { controler.processSpecialSkill(); }
    void castBack() { controler.processSkillBack(); }
    void castChain();
    void castAgain();
    void jumpOn();
    void assist();
    void relay();

    bool castChainLink(const SkillAttr& source, const HistoryActor* struck);
    void restartChain(SkillAttr* source, const HistoryActor* struck);
    void castWithoutIntro(SkillAttr* skill, HistoryActor* caster, const HistoryActor* struck, int kind);
    void playSecondCast();

    // --- FollowUpsMoves.cpp ------------------------------------------------
    void push();
    void pull();
    void swap();
    void shove();
    void stepIn();
    void tradePlaces();
    void drawIn();

    void shiftStruck(int mark, bool (HistoryActor::*findCell)(HistoryActor*, int&, int&));

    BattleControler& controler;
    // The controller's own object, not a copy: a mark cleared here is cleared for the controller
    // too.
    BattleAI& ai;
};
