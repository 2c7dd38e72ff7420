// What the modes share whose battles begin with a call of their own.
#pragma once

#include "server/Wars.h"

inline constexpr const char* kNoOpponent = "没有找到该对手。";

// Nothing, and the call is refused, unless it names a war of that table that is open to him.
War openWarOf(ServerCall& call, const char* table);
// Wounds last through a tower or a siege. `progress` is what its results have noted:
// "heroHpArr", "heroMpArr" and the fallen in "dealHeroArr". False when the call was refused.
bool carryWounds(ServerCall& call, const Json::Value& progress, const std::vector<int>& team, Json::Value& result);
// The towers' replies list a side under two members of their own.
void listSide(const Json::Value& side, const std::string& prefix, Json::Value& result);
