#pragma once

#include "model/HistoryActor.h"

// A unit's figure comes in a colour for each side; a general may have been given one of his own.

// Images from here on have one look for all sides.
inline bool isColoured(HistoryActor& general) {
    constexpr int kLastColouredImage = 100;
    return general.getHistoryImageFight(true) <= kLastColouredImage;
}

// Counted from 0, or -1.
int ownColourOf(const HistoryActor& general);
// Else that of his side. A captured enemy keeps his.
int colourOf(const HistoryActor& general);
// What his image id goes by in History::unitSheets, beside the id itself.
inline int sheetColourOf(HistoryActor& general) { return isColoured(general) ? colourOf(general) : 0; }
