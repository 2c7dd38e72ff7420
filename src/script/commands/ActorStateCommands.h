// The commands that change a general on the battle map and show it. Scene files have some of
// them; the lists that play an action or the start of a round consist of little else.
#pragma once

#include "script/Script.h"

class HistoryActor;

// A rectangle of cells, both corners included, and a group of generals as scene files number it.
struct AreaSelection {
    enum Group { kOwn, kFriends, kEnemies, kAssists, kOwnSide, kEnemySide, kAll };

    void read(ScriptReader& in);
    bool covers(const HistoryActor& general) const;
    // The camps of the group; the enemy's assist units are no camp.
    bool includes(int camp) const;
    // The group's generals who stand there, row by row; at most 100.
    std::vector<int> actorIds() const;

    short x1 = 0, y1 = 0, x2 = 0, y2 = 0;
    short group = kOwn;
};

// Changes HP and MP of one general or of many; a negative loss is a gain. Only a command that
// code made shows the gain panel, and only such a one can take the last HP.
class ScriptChangeActorState : public Script {
public:
    static constexpr int kCode = 77;
    static constexpr short kMissedFlag = 32;
    // A state as scene files number it. It only decides whether the change takes a frame.
    enum class State : short { none = -2 };

    ScriptChangeActorState() : Script(kCode) {}
    // markFigure: the unit shows a miss when nothing changes.
    ScriptChangeActorState(short actorId, int hpLoss, int mpLoss, int markFigure = 0, short = 0, short = 0,
                           short flags = 0);
    ScriptChangeActorState(short actorId, short flags) : Script(kCode), actorId(actorId), flags(flags) {}
    ScriptChangeActorState(short actorId, State state, State) : Script(kCode), actorId(actorId), state(state) {}

    void initPara(ScriptReader& in) override;
    int HandleScript() override;

    short actorId = 0;
    int hpLoss = 0;
    int mpLoss = 0;
    int markFigure = 0;

private:
    enum Mode { kOneGeneral, kByOwnIndex, kByArea };
    // What each target goes through, one phase for each value of callCount.
    enum Phase { kPanel, kChange, kAuras, kFirstFlag, kSecondFlag, kThirdFlag, kNextTarget, kPhases };

    void getActorList();
    // These answer whether they take a frame.
    bool runPhase(int phase, HistoryActor& general);
    bool showPanel(HistoryActor& general);
    bool change(HistoryActor& general) const;
    bool liftAuras(HistoryActor& general) const;
    bool hasFlag(int bits) const { return flags != -1 && (flags & bits); }

    short mode = kOneGeneral;
    short ownIndex = 0;
    AreaSelection area;
    State state = State::none;
    short flags = 0;
    bool madeByCode = false;

    std::vector<int> targets;
    int workingHpLoss = 0;
    int workingMpLoss = 0;
};

// A general turns towards another, or into a direction.
class ScriptBattleActorTurn : public Script {
public:
    static constexpr int kCode = 79;
    // With frames to hold, the view also centres on him.
    explicit ScriptBattleActorTurn(short actorId = 0, short facedId = -1, int hold = 0)
        : Script(kCode), actorId(actorId), facedId(facedId), hold(hold) {}

    void initPara(ScriptReader& in) override;
    int HandleScript() override;

private:
    void turn(HistoryActor& general) const;

    short actorId;
    short facedId;
    short direction = -1;
    int delay = 0;
    int hold;
};

// Gives a unit a pose and the figures that float up from it; a loss is positive.
class ScriptBattleActorAction : public Script {
public:
    static constexpr int kCode = 80;
    // state: a BattleActor::State.
    explicit ScriptBattleActorAction(short actorId = 0, int state = 0)
        : Script(kCode), actorId(actorId), state(state) {}

    void initPara(ScriptReader& in) override;
    int HandleScript() override;

    short actorId;
    int state;
    int delay = 0;       // frames before the pose
    int extraFrames = 0; // and after it
    int hpFigure = 0;
    int mpFigure = 0;
    int extraFigure = 0;
    int shieldFigure = 0;
    int otherFigure = 0; // a change of HP beside the blow
    bool criticalMark = false;
    int figureActorId = -1; // whose unit shows the figures, -1 his own

private:
    void pose();
};

// All units stand again.
class ScriptBattleFightEnd : public Script {
public:
    int HandleScript() override;
};

// Starts the animation of a skill or a blow, which runs on by itself.
class ScriptRunAction : public Script {
public:
    explicit ScriptRunAction(HistoryActor* target) : target(target) {}

    int HandleScript() override;

    int effectId = 0;
    int effectKind = 0; // an ActionLayer::Kind
    HistoryActor* attacker = nullptr;
    HistoryActor* target;
    std::string effectName; // stands for the number
    bool onAttacker = false;
    int skillSoundId = 0;
};

// Plays the gain or the loss of a state over a general; the battle waits for it.
class ScriptRunBuffAction : public Script {
public:
    ScriptRunBuffAction(HistoryActor* actor, int buffId) : actor(actor), buffId(buffId) {}

    int HandleScript() override;

    HistoryActor* actor;
    int buffId;
};
