// Placeholder
// Commands that change a general on the battle map, and show it.
#pragma once

#include "script/Script.h"

class HistoryActor;

// Changes HP and MP; a negative loss is a gain.
class ScriptChangeActorState : public Script {
public:
    ScriptChangeActorState(short actorId, int hpLoss, int mpLoss, int = 0, short = 0, short = 0, short = 0)
        : Script(77), actorId(actorId), hpLoss(hpLoss), mpLoss(mpLoss) {}

    short actorId;
    int hpLoss;
    int mpLoss;
};

// Gives a unit a pose and the figures that float up from it; a loss is positive.
class ScriptBattleActorAction : public Script {
public:
    ScriptBattleActorAction(short actorId, int) : Script(80), actorId(actorId) {}

    short actorId;
    short hpFigure = 0;
    short mpFigure = 0;
};

// Plays a state's animation over a general.
class ScriptRunBuffAction : public Script {
public:
    ScriptRunBuffAction(HistoryActor* actor, int buffId) : actor(actor), buffId(buffId) {}

    HistoryActor* actor;
    int buffId;
};
