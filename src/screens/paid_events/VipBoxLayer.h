#pragma once

#include "core/YxLayer.h"

// What the free reward of a VIP level holds, four goods to a row. A tap beside the panel closes it.
class VipBoxLayer : public YxLayer {
public:
    static VipBoxLayer* create(int level) { return createRef<VipBoxLayer>(level); }
    const char* className() const override { return "VipBoxLayer"; }

    using YxLayer::init;
    virtual bool init(int level);
};
