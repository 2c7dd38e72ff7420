// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// What a general gains from his strengthened and inlaid equipment.
class ArtifactProtectLayer : public PlaceholderPanel {
public:
    static ArtifactProtectLayer* create(int) { return createRef<ArtifactProtectLayer>(); }
    const char* className() const override { return "ArtifactProtectLayer"; }
};
