#pragma once

#include "core/YxLayer.h"

// Stands in for a screen that is not built yet: a panel with the screen's name that
// closes at a tap. The screen's header derives from it, with `// Placeholder` on top.
class PlaceholderPanel : public YxLayer {
public:
    bool init() override;
    void onTouchEnded(Touch* touch, Event* event) override;
};
