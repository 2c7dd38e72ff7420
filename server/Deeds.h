#pragma once

#include "server/Clock.h"

struct ServerCall;

// What a player has done, in the words of which tables ask for it: tasks, goals, quests, missions.
// A row names a "deed", and "of" narrows it with a number or a list of them:
//     {"deed": "generals", "of": 10}           generals of level 10 and more
//     {"deed": "victories", "of": [3, 9]}      battles won on maps of these types
// How often it is wanted and what it is worth stand in columns of the table's own.
//
// What the record shows by itself, such as a level, is told as it stands now. The rest is counted,
// for ever and by the day, and the days of two months stay: what was done yesterday, or before a
// task was looked at, still pays today.

int deedsDone(const Json::Value& player, const Json::Value& row);
// Those of the round's days: roundOf(kDay, now) is today.
int deedsDone(const Json::Value& player, const Json::Value& row, const Round& round);
// Whether any rule furthers it.
bool isDeed(const std::string& name);

// For what is more than a granted call, which counts by itself (kCalls of Deeds.cpp). Rows that name
// no "of" count it whatever it was.
void countDeed(Json::Value& player, const std::string& deed, int count = 1, int of = 0);

// Sees the caller's deeds at the end of each granted call, in the same write: for what pays or adds
// points as soon as enough is done.
//     const FollowsDeeds missions([](ServerCall& call) { … });
struct FollowsDeeds {
    explicit FollowsDeeds(void (*follow)(ServerCall&));
};
// For the cloud: counts the call itself, and tells those who follow.
void noteCall(ServerCall& call);
