// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The teams of the city war: to prepare them (0) or to attack with one (1).
class QuicklyPrepareAndFight : public PlaceholderPanel {
public:
    static QuicklyPrepareAndFight* create(Json::Value, int) { return createRef<QuicklyPrepareAndFight>(); }
    const char* className() const override { return "QuicklyPrepareAndFight"; }
};
