#pragma once

// Whether the arena's building offers him the glorious war too: from its third division on, and for good.
bool hasGloriousWar(const Json::Value& player);
