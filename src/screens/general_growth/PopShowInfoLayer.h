#pragma once

#include "core/YxLayer.h"

// One picture over a dimmed screen, until the player taps anywhere.
class PopShowInfoLayer : public YxLayer {
public:
    static PopShowInfoLayer* create(const std::string& path) { return createRef<PopShowInfoLayer>(path); }
    const char* className() const override { return "PopShowInfoLayer"; }
    using YxLayer::init;
    bool init(const std::string& path);

    void onTouchEnded(Touch*, Event*) override { removeFromParent(); }
};
