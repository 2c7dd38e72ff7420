#pragma once

#include "core/YxLayer.h"

// Announces the last half hour of the day's city war, five minutes before it begins.
class CityBattlePromptMessageLayer : public YxLayer {
public:
    static CityBattlePromptMessageLayer* create() { return createRef<CityBattlePromptMessageLayer>(); }
    const char* className() const override { return "CityBattlePromptMessageLayer"; }
    bool init() override;

private:
    void initShow();
};
