#pragma once

#include "server/AccountFunctions.h"

struct Account;
struct ServerCall;

// A record with every member that the client looks for, and nothing in them.
Json::Value emptyPlayer(const std::string& nickname, const std::string& code, int serverId, long now);
void finishTutorial(Json::Value& player);
// Of the list that no name, no notice and no comment may hold.
bool hasForbiddenWord(const std::string& text);
// Whether a player or a guild may be called so: others can read all of it. Lengths are in bytes.
bool isProperName(const std::string& name, size_t shortest, size_t longest);
// It neither breaks its line nor turns what stands beside it.
bool isOneLine(const std::string& text);
// The role's record as its login sends it, with a new game token.
Json::Value enterRole(AccountCall& call, Account& account, const std::string& server);
// For the poll: the day, and from the first midnight after his login on what that told of the day and the week, anew.
// What a day's first login gives him he gets now.
void tellNewDay(ServerCall& call, Json::Value& result);
// The servers that a login offers.
Json::Value areaList();
