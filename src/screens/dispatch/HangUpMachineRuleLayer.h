#pragma once

#include "core/YxLayer.h"

// The rules of the hang-up as a picture. A tap beside it closes them.
class HangUpMachineRuleLayer : public YxLayer {
public:
    static HangUpMachineRuleLayer* create() { return createRef<HangUpMachineRuleLayer>(); }
    const char* className() const override { return "HangUpMachineRuleLayer"; }
    bool init() override;
};
