// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// Chooses between battle tower and thousand-mile journey. Without its panel it stands
// behind the one that a battle returns to.
class ExpeditionMainLayer : public PlaceholderPanel {
public:
    static ExpeditionMainLayer* create(Json::Value, bool) { return createRef<ExpeditionMainLayer>(); }
    const char* className() const override { return "ExpeditionMainLayer"; }
};
