#pragma once

#include "server/ServerFunctions.h"

// The share of "getActivitiesReward" that names a "type": a level of the star-and-track event war.
Json::Value claimTrackLevel(ServerCall& call);
