// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

class HistoryGoods;

// Shows what an operation of the treasure workshop has made.
class AddTreasureLayer : public PlaceholderPanel {
public:
    // Both by position. Of an extra, key 0 is the goods id and key 1 the count. kind: the workshop's function id.
    static AddTreasureLayer* create(std::map<int, HistoryGoods*> /*gained*/,
                                    std::map<int, std::map<int, int>> /*extras*/, int /*kind*/) {
        return createRef<AddTreasureLayer>();
    }
    const char* className() const override { return "AddTreasureLayer"; }
};
