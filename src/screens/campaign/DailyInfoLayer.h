// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The stages of one daily chapter.
class DailyInfoLayer : public PlaceholderPanel {
public:
    static DailyInfoLayer* create(int /*mapId*/) { return createRef<DailyInfoLayer>(); }
    const char* className() const override { return "DailyInfoLayer"; }
};
