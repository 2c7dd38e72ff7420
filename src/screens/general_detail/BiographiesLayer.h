#pragma once

#include "core/YxLayer.h"

// Who a general was, and what his troop is good at.
class BiographiesLayer : public YxLayer {
public:
    static BiographiesLayer* create(int generalId) { return createRef<BiographiesLayer>(generalId); }
    const char* className() const override { return "BiographiesLayer"; }
    using YxLayer::init;
    bool init(int generalId);
};
