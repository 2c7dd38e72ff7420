#pragma once

#include "core/YxLayer.h"

// Announces a day on which strengthening succeeds more often, in the words of the player's
// record. It opens with the city and from the strengthening pane.
class StrengthDayLayer : public YxLayer {
public:
    static StrengthDayLayer* create() { return createRef<StrengthDayLayer>(); }
    const char* className() const override { return "StrengthDayLayer"; }
    bool init() override;
    void onEnter() override;

private:
    bool initElemShow();
};
