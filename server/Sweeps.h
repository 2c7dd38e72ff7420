#pragma once

#include "server/Wars.h"

// Seconds by which a client's countdown may run ahead of the server.
inline constexpr long kHeadStart = 1;
inline constexpr const char* kNoSweepTicket = "讨伐券不足。";

// Empty when he may sweep it now.
std::string whyNotSwept(ServerCall& call, const War& war);
// Pays a share of the stage's rewards, and counts it as won today.
void reap(Json::Value& player, const War& war, Json::Value& result, int percent = 100);
// With the day's free sweeps first, then with tickets; false when these don't suffice.
bool paySweeps(Json::Value& player, int count);
