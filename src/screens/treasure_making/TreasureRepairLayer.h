// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

class HistoryGoods;

// Mends a broken treasure.
class TreasureRepairLayer : public PlaceholderPanel {
public:
    static TreasureRepairLayer* create(HistoryGoods* /*goods*/) { return createRef<TreasureRepairLayer>(); }
    const char* className() const override { return "TreasureRepairLayer"; }
};
