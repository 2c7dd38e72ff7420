#pragma once

#include "server/Clock.h"

inline constexpr int kWheelCharm = 5195; // the goods that draws cost
inline constexpr long kLuckyWheelDays = 3;
Round luckyWheelRound(long now);
// What the player has done in the present round: "luck", "draws", and the numbers of the chests that he has "claimed".
Json::Value& luckyWheelOf(Json::Value& player, long now);
