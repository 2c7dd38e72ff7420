#pragma once

struct ServerCall;

// A new player's first seven days, and the goals that he has in them.

// In seconds; 0 when it is over.
int leftOfFirstWeek(const Json::Value& player, long now);
bool hasFirstWeekReward(const ServerCall& call);
