// The month event. server_monthActivities lists its activities: their days, and the place of their button from the
// middle of the hub's picture. What one does stands in a file of its own. Everybody shares the rounds of 28 days, and
// what a player has done, with his coins, ends with them. Where a screen takes no price off by itself, `tellCount` lets
// the reply say how many of an item are left.
#pragma once

#include "model/AcData.h"
#include "server/Clock.h"
#include "server/ServerFunctions.h"

constexpr int kMonthCoin = 5120;
constexpr int kBreakTally = 5196; // gives the break's stages other enemies

// Its number is the "aid" of the event's calls.
Round monthRound(long now);
// The part of the round in which an activity runs.
Round monthDaysOf(LimitedLoopAcType kind, long now);

// What the screen of an activity reads, from the file of its own rules:
//     const ServesMonthActivity mine(AC_MINE, describeMine);
// One that nobody serves is listed, but never opens.
struct ServesMonthActivity {
    ServesMonthActivity(LimitedLoopAcType kind, Json::Value (*describe)(ServerCall&));
};

// Empty when the player may take part in it now.
std::string whyMonthActivityIsClosed(const ServerCall& call, LimitedLoopAcType kind);
// The same, for calls that name the round as "aid". False when it has refused the call.
bool admitsMonthCall(ServerCall& call, LimitedLoopAcType kind);

// What the player has done of it in this round; null at first. Whoever changes it begins the round for him: his
// coins of the one before are gone then. The client hears of that with the event's configuration, so nothing that
// has no part in the event may do so.
Json::Value& monthProgress(ServerCall& call, LimitedLoopAcType kind);
const Json::Value& readMonthProgress(const ServerCall& call, LimitedLoopAcType kind);
void beginMonthRound(Json::Value& player, long now);

// He learns twice as much from the victories in which he fights.
bool isInTraining(const ServerCall& call, int heroId);
