#pragma once

// Sets a treasure's "goodSTlv". Each casting level that it reaches for the first time adds a
// lesser effect of chance to its "sts", one that it does not have yet.
void setStrengthenLevel(Json::Value& treasure, int level);
