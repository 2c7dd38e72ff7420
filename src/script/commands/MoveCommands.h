// The commands that place, move, turn and pose the generals of the battle map and of a story.
// Those that only the decoder makes are known to the source file alone.
#pragma once

#include "script/Script.h"

// On the map the script waits for the walk; in a story the walks of commands that follow
// each other start together.
class ScriptActorMove : public Script {
public:
    explicit ScriptActorMove(short actorId = 0, int x = 0, int y = 0)
        : Script(kActorMove), actorId(actorId), x(x), y(y) {}

    void initPara(ScriptReader& in) override;
    int HandleScript() override;
    int HandleRScript(RedeScreen* screen) override;

    short actorId;
    int x;
    int y;
    int facing = -1; // at arrival; -1 as he comes

private:
    HistoryActor* walker(bool byOwnIndex);

    int mode = 0;
    int ownIndex = 0;
};
