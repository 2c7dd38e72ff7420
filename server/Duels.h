// What the wars between two players' line-ups share: teams that are limited by grades, the start, the records.
#pragma once

#include "server/LineUps.h"

// As readLineUp; refuses a team that breaks the limit of grades, too.
std::optional<LineUp> readGradedLineUp(ServerCall& call, const char* teamField, const char* formationField);

// A side as the list of fights shows it.
Json::Value shownSide(const Json::Value& player, const LineUp& lineUp);
// The caller's latest fights of that kind, with "indx", "updatedAt" and "fighterIsMe". Each was kept with its
// "attacker"'s code, and with "seconds" if its length is known.
Json::Value shownFights(ServerCall& call, const std::string& kind, int failPoints);
