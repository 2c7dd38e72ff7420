// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The pack that is offered for an hour.
class PopGiftLayer : public PlaceholderPanel {
public:
    static PopGiftLayer* create() { return createRef<PopGiftLayer>(); }
    const char* className() const override { return "PopGiftLayer"; }
};
