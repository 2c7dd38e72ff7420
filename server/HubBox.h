#pragma once

struct ServerCall;

// Among the kinds of chests that "openTreasure" names; the others are the mall's.
inline constexpr int kHubBox = 5;
// Opens the box of the activity that the call names.
Json::Value openHubBox(ServerCall& call);
