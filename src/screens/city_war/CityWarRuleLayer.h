#pragma once

#include "core/YxLayer.h"

// The rules of the city war. A tap beside them closes the dialog.
class CityWarRuleLayer : public YxLayer {
public:
    static CityWarRuleLayer* create() { return createRef<CityWarRuleLayer>(); }
    const char* className() const override { return "CityWarRuleLayer"; }
    bool init() override;

private:
    void initControl();
};
