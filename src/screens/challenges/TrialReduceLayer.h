/*
 * Shows the rules as one ready-made picture centred on a panel over the base class's veil, and
 * gives up if the veil cannot be set up.
 */
#pragma once

#include "screens/treasure_making/RuleLayers.h"
#include "ui/kit/Pictures.h"

// The rules of the trial.
class TrialReduceLayer : public RuleInfoLayer {
public:
    static TrialReduceLayer* create() { return createRef<TrialReduceLayer>(); }
    const char* className() const override { return "TrialReduceLayer"; }

    bool init() override {
        if (!initVeil(kGuideVeil)) return false;
        addCentred(addPanel(), uiPicture("img_ui/shilian/pic_2.png"));
        return true;
    }
};
