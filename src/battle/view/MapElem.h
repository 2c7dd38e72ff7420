// Placeholder
#pragma once

// A picture on one cell of the battle map: a marker, a barrier, a gate.
class MapElem {
public:
    MapElem(int x, int y) : x(x), y(y) {}

    int x;
    int y;
    unsigned int terrainKind = 26; // it moves like this terrain
};
