#pragma once

// Has two line-ups fight it out on auto, undrawn, as fast as the machine can. The battle is that of a replay's
// reply, but for the steps, with the field's "warID" and a "seed" beside it. Answers whether the side that
// opens has "won", the steps in "zdhf", and in "ends" where everybody stands with how many HP and MP.
// Null when the battle can't be fought.
Json::Value fightUnwatched(const Json::Value& battle);

// Of such a battle: its beginning under a type, the generals at its end, and clearing it away.
void beginRefereed(const Json::Value& battle, int battleType);
bool isDecided();
void clearRefereed();
