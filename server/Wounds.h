// Wounds that last from fight to fight, in towers, sieges and event wars. `progress` is what such a mode keeps
// of a player: wounds stand there in "heroHpArr" and "heroMpArr", the fallen in "dealHeroArr", and they heal
// when the mode clears it.
#pragma once

#include "server/ServerFunctions.h"

// For the start of a fight: tells the wounds in its reply. False, and the call is refused, when one of the
// team has fallen.
bool carryWounds(ServerCall& call, const Json::Value& progress, const std::vector<int>& team, Json::Value& result);
// For its end: takes over what the client's report says, also after a defeat.
void noteWounds(ServerCall& call, Json::Value& progress);
