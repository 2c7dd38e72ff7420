// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The book of the famous generals.
class HeroPedigreeTableView : public PlaceholderPanel {
public:
    static HeroPedigreeTableView* create() { return createRef<HeroPedigreeTableView>(); }
    const char* className() const override { return "HeroPedigreeTableView"; }
};
