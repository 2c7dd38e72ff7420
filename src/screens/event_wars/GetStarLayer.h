#pragma once

#include "core/YxLayer.h"

// What earns the stars of a stage, or how much of its progress each of them is. A tap beside the panel closes it.
class GetStarLayer : public YxLayer {
public:
    enum Mode { kConditions, kProgress };

    static GetStarLayer* create(int warId, int mode) { return createRef<GetStarLayer>(warId, mode); }
    const char* className() const override { return "GetStarLayer"; }
    using YxLayer::init;
    bool init(int warId, int mode);
};

// In percent: a victory, and each of its stars.
int stageProgress(int stars);
