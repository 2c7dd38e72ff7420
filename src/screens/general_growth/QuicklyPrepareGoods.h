// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The plans of the quick equipment, of which one is put on a general at once.
class QuicklyPrepareGoods : public PlaceholderPanel {
public:
    static QuicklyPrepareGoods* create(HistoryActor*, EventDelegate*, int /*rosterMode*/) {
        return createRef<QuicklyPrepareGoods>();
    }
    const char* className() const override { return "QuicklyPrepareGoods"; }
};
