// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// Chooses between the arena and the glorious war.
class PvpChooseMainLayer : public PlaceholderPanel {
public:
    static PvpChooseMainLayer* create(Json::Value) { return createRef<PvpChooseMainLayer>(); }
    const char* className() const override { return "PvpChooseMainLayer"; }
};
