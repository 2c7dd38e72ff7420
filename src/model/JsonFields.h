// Members of server replies: whatever the reply looks like, a missing or wrongly typed
// member reads as the neutral value.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include <json/json.h>

// Null for a text that is no JSON.
Json::Value parseJson(std::string_view text);

// Null when the value is no object or has no such member.
const Json::Value& jsonMember(const Json::Value& value, const char* name);
int jsonInt(const Json::Value& value, const char* name, int fallback = 0);
// Bounded, so that no loop over a level lasts and no sum or product of such numbers overflows.
int jsonLevel(const Json::Value& value, const char* name, int fallback = 0);
int jsonCount(const Json::Value& value, const char* name, int fallback = 0); // goods, balances, experience
int jsonFigure(const Json::Value& value, const char* name);                  // abilities and their bonuses
bool jsonBool(const Json::Value& value, const char* name);
std::string jsonText(const Json::Value& value, const char* name);
// A number too large for an int, such as a time in milliseconds; cut to whole ones.
int64_t jsonLong(const Json::Value& value, const char* name);

// An object's names as numbers, or an array's positions, to its whole numbers.
std::map<int, int> jsonIds(const Json::Value& value);
std::map<int, std::map<int, int>> jsonIdGroups(const Json::Value& value);
// The whole numbers of an array, each to 1.
std::map<int, int> jsonIdSet(const Json::Value& array);
// The members "1", "2", ... of an object in their order; null where one is missing.
std::vector<Json::Value> jsonNumbered(const Json::Value& object);
