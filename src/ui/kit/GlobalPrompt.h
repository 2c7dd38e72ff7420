#pragma once

#include "core/YxLayer.h"

// A line of text that pops open over whatever is on the screen, stays a second and
// floats away. Made through ITools; touches pass through it.
class GlobalPrompt : public YxLayer {
public:
    // style: good news, else a refusal.
    static GlobalPrompt* create(std::string text, bool style);
    const char* className() const override { return "GlobalPrompt"; }

    GlobalPrompt() : YxLayer(false) {}
    using YxLayer::init;
    virtual bool init(std::string text, bool style);

private:
    void removeSelf(Node*) { removeFromParent(); }
};
