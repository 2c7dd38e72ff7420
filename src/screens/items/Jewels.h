// What the screens of the jewels share. A general has five sockets; the jewel in one gives
// him up to three lines, each an effect with a value that was rolled.
#pragma once

#include "model/ServerRecords.h"

inline constexpr int kJewelSockets = 5;
inline constexpr int kJewelLines = 3;
// A socket has changed.
inline constexpr const char* kJewelryUpdateNotice = "ACTORLAYER_JEWELRY_UPDATE";

struct JewelLine {
    int seid = 0;
    int value = 0; // in hundredths
    bool operator==(const JewelLine&) const = default;
};

// Empty when nothing is set there.
JewelryPos jewelSocketOf(int heroId, int socket);
// An effect of 0 where it has none.
JewelLine jewelLineAt(const JewelryPos& socket, int line);
// Those that it has, in their order.
std::vector<JewelLine> jewelLinesOf(const JewelryPos& socket);
// Goods ids, ascending.
std::vector<int> ownedJewels();
// In silver; 0 for what is no jewel.
int inlayPrice(int goodsId);

// A row of icons becomes as wide as its first ones, so that these stand in its middle.
void fitIconRow(ListView* row, int shown);
