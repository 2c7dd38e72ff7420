// What a faulty line or a worn disk makes of a reply, a table or a record.
#pragma once

#include <random>

#include <json/json.h>

// Replaces, cuts, repeats or takes out one thing, at whatever depth.
void damage(Json::Value& whole, std::mt19937& dice);
