// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The task guide, open at one of its tabs.
class OperateManualLayer : public PlaceholderPanel {
public:
    static OperateManualLayer* create(Json::Value, int) { return createRef<OperateManualLayer>(); }
    const char* className() const override { return "OperateManualLayer"; }
};
