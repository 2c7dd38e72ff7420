#pragma once

struct ServerCall;

// Once a day, with the first look at the welfare hub: pays that day of the calendar, and tells
// the calendar ("dicSign"), the days so far ("signNum") and what has just been paid ("today").
void signIn(ServerCall& call, Json::Value& result);
bool hasSignedIn(const Json::Value& player);
