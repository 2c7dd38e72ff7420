// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The sign-in and the other gifts of every day.
class OperateWelfareLayer : public PlaceholderPanel {
public:
    static OperateWelfareLayer* create(Json::Value) { return createRef<OperateWelfareLayer>(); }
    const char* className() const override { return "OperateWelfareLayer"; }
};
