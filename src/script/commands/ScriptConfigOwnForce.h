// Placeholder
#pragma once

// Chooses who of the team enters the battle.
class ScriptConfigOwnForce {
public:
    inline static int scene_flag = -1; // the scene for which he was last asked
};
