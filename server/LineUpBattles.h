// What the modes share whose battles begin with a call of their own.
#pragma once

#include "server/Wars.h"

inline constexpr const char* kNoOpponent = "没有找到该对手。";

// Nothing, and the call is refused, unless it names a war of that table that is open to him.
War openWarOf(ServerCall& call, const char* table);
// The towers' replies list a side and its formation under members of their own.
void listSide(const Json::Value& side, const std::string& prefix, Json::Value& result);
