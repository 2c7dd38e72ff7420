// Placeholder
// A general's walk, as far as the lists of actions need it on the battle map.
#pragma once

#include "script/Forces.h"
#include "script/Script.h"
#include "script/Units.h"

class ScriptActorMove : public Script {
public:
    ScriptActorMove(short actorId, int x, int y) : Script(kActorMove), actorId(actorId), x(x), y(y) {}

    int HandleScript() override {
        if (HistoryActor* general = isFirstCall() ? scriptGeneral(actorId) : nullptr)
            holdFrames = walkOnMap(*general, x, y, facing);
        return countDown();
    }

    short actorId;
    int x;
    int y;
    int facing = -1; // at arrival
};
