// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// Says what a consumable is good for.
class ConsumeInfoLayer : public PlaceholderPanel {
public:
    static ConsumeInfoLayer* create(int /*goodsId*/, bool /*showOwned*/) { return createRef<ConsumeInfoLayer>(); }
    const char* className() const override { return "ConsumeInfoLayer"; }
    void setIsCanUse(int /*action*/, EventDelegate* /*opener*/, bool /*preview*/) {}
};
