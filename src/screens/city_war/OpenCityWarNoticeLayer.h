#pragma once

#include "core/YxLayer.h"

// Announces that the city war opens. Both of its buttons only close it.
class OpenCityWarNoticeLayer : public YxLayer {
public:
    static OpenCityWarNoticeLayer* create() { return createRef<OpenCityWarNoticeLayer>(); }
    const char* className() const override { return "OpenCityWarNoticeLayer"; }
    bool init() override;

private:
    void initControl();
};
