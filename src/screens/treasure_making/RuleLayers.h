// The pop-ups that tell the rules and odds of making.
#pragma once

#include "core/YxLayer.h"

// Any tap closes it.
class RuleInfoLayer : public YxLayer {
public:
    void onTouchEnded(Touch*, Event*) override { removeFromParent(); }

protected:
    bool initVeil(const Color4B& colour);
    Sprite* addPanel();
    bool initWithPicture(const char* rules);
};

// The odds of making and composing.
class ProbabilityInfoLayer : public RuleInfoLayer {
public:
    const char* className() const override { return "ProbabilityInfoLayer"; }
    bool init() override;
};

class DrawingRuleInfoLayer : public RuleInfoLayer {
public:
    const char* className() const override { return "DrawingRuleInfoLayer"; }
    bool init() override { return initWithPicture("img_ui/treasure/pic_1.png"); }
};

// What decomposing an artifact gives.
class SQFJRuleInfoLayer : public RuleInfoLayer {
public:
    const char* className() const override { return "SQFJRuleInfoLayer"; }
    bool init() override { return initWithPicture("img_ui/treasure/new/1/pic_3.png"); }
};

// How generals merge.
class WillRuleInfoLayer : public RuleInfoLayer {
public:
    const char* className() const override { return "WillRuleInfoLayer"; }
    bool init() override;
};

// A long page of odds that scrolls; only its button closes it.
class DailyProbabilityLayer : public YxLayer {
public:
    const char* className() const override { return "DailyProbabilityLayer"; }
    bool init() override;
};
