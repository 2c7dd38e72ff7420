// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

class EventDelegate;

// The battle's confirmations, and the notice that a reply was tampered with (kind 5).
class ShortcutFunctionLayer : public PlaceholderPanel {
public:
    static ShortcutFunctionLayer* create(EventDelegate*, int, int, int) { return createRef<ShortcutFunctionLayer>(); }
    const char* className() const override { return "ShortcutFunctionLayer"; }
};
