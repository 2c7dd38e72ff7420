#pragma once

#include "core/YxLayer.h"

// The same choice where another store wants its own sign-in first; no service stands
// behind its buttons.
class AppleEnterLayer : public YxLayer {
public:
    static AppleEnterLayer* create() { return createRef<AppleEnterLayer>(); }
    const char* className() const override { return "AppleEnterLayer"; }
    bool init() override;
};
