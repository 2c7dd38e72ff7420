// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The choice of the player's face and of the frame around it. The opener hears
// updateState() when it changed.
class FaceLayer : public PlaceholderPanel {
public:
    static FaceLayer* create(EventDelegate*) { return createRef<FaceLayer>(); }
    const char* className() const override { return "FaceLayer"; }
};
