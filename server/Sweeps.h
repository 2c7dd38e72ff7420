#pragma once

// Seconds by which a client's countdown may run ahead of the server.
inline constexpr long kHeadStart = 1;
inline constexpr const char* kNoSweepTicket = "讨伐券不足。";

// With the day's free sweeps first, then with tickets; false when these don't suffice.
bool paySweeps(Json::Value& player, int count);
