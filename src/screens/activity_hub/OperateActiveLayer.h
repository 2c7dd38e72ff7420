// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The running activities.
class OperateActiveLayer : public PlaceholderPanel {
public:
    static OperateActiveLayer* create(Json::Value) { return createRef<OperateActiveLayer>(); }
    const char* className() const override { return "OperateActiveLayer"; }
};
