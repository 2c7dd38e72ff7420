#pragma once

// Sets a treasure's "goodSTlv". Each casting level that it reaches for the first time adds a
// lesser effect of chance to its "sts", one that it does not have yet.
void setStrengthenLevel(Json::Value& treasure, int level);
// An effect of chance, of a kind that is not yet among those of a treasure.
int newCastEffect(const Json::Value& effects, bool isGreater);
