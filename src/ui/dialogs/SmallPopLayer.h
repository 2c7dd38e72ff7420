#pragma once

#include "core/YxLayer.h"

// A panel with two lines of text, such as how to reach the customer service. A tap beside
// the panel closes it.
class SmallPopLayer : public YxLayer {
public:
    static SmallPopLayer* create() { return createRef<SmallPopLayer>(); }
    const char* className() const override { return "SmallPopLayer"; }

    bool init() override;
    void setLabel(std::string upper, std::string lower);

private:
    Sprite* bgSprite = nullptr;
    Label* upperLabel = nullptr;
    Label* lowerLabel = nullptr;
};
