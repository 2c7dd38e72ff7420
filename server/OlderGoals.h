#pragma once

#include "server/ServerFunctions.h"

// The goals of the older seven days, which only the gallery opens. They share functions with those
// of the first week.

// A field that no screen sends brings them.
inline constexpr const char* kOlderGoalsField = "older";

bool asksForOlderGoals(const ServerCall& call);
Json::Value describeOlderGoals(const ServerCall& call);
Json::Value claimOlderGoal(ServerCall& call);
