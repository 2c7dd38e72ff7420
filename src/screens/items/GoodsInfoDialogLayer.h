// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

class HistoryGoods;

// Shows an item with its values and what can be done with it.
class GoodsInfoDialogLayer : public PlaceholderPanel {
public:
    // On its own; mode 5 offers no action.
    static GoodsInfoDialogLayer* create(HistoryGoods* /*goods*/, int /*mode*/) {
        return createRef<GoodsInfoDialogLayer>();
    }
    // In a general's slot. viewKind: 1 in battle, 2 on his own screens.
    static GoodsInfoDialogLayer* create(HistoryGoods* /*goods*/, int /*actorId*/, EventDelegate* /*opener*/,
                                        int /*viewKind*/) {
        return createRef<GoodsInfoDialogLayer>();
    }
    const char* className() const override { return "GoodsInfoDialogLayer"; }
    void updateShow() {}
};
