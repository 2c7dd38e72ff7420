#pragma once

#include "server/ServerFunctions.h"

inline constexpr const char* kJourneyStages = "thousand_miles_walk";

// Who holds the bosses' places of the journey's stages in the week of that time: war id, boss
// number, row of net_qianli_boss.
Json::Value journeyBosses(long now);
// Answers a sweep of the journey, of at least one war: what was won last week counts as won in this
// one, and its rewards wait in the chest.
Json::Value sweepJourney(ServerCall& call, const std::set<int>& warIds);
