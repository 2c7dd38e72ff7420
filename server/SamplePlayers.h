#pragma once

#include "server/Clock.h"

// Players that nobody has played. They are made from the design tables, so they grow with
// the sample game, and are the same on every machine.

constexpr int kVeteranLevel = 80;
constexpr int kVeteranGuildLevel = 3;
constexpr int kVeteranRising = 14; // his general who has all that the next quality asks for
constexpr int kRivals = 46;

// Has every feature open, the tutorial behind him, most generals, treasures and materials
// of every kind, and the first chapter's stages.
Json::Value veteranRecord(int serverId, long now);
// Who has played every day and paid nothing until his lord reached the level: how hard a stage is, is measured by him.
Json::Value usualRecord(int level, int serverId, long now);
// From 0, a beginner, to kRivals - 1, who is stronger than the veteran.
Json::Value rivalRecord(int index, int serverId, long now);
std::string rivalCode(int index);
bool isRival(const std::string& code);
int rivalIndex(const std::string& code);
std::string rivalNickname(int index);
// In the round's days up to now: nobody plays him, yet events rank him, each in another order.
int rivalSpending(const std::string& code, int event, const Round& round, long now);
