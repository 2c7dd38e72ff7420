#pragma once

#include "core/YxLayer.h"

// A picture that explains the journey's stages. Its button or a tap beside it closes it.
class ThousandGkInfoLayer : public YxLayer {
public:
    const char* className() const override { return "ThousandGkInfoLayer"; }
    bool init() override;
};
