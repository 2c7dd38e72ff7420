#pragma once

#include "core/YxLayer.h"

// Two doors, to the defensive war and to the boss war. It stays open below them.
class BossWithDefensiveLayer : public YxLayer {
public:
    static BossWithDefensiveLayer* create() { return createRef<BossWithDefensiveLayer>(); }
    const char* className() const override { return "BossWithDefensiveLayer"; }
    bool init() override;
};
