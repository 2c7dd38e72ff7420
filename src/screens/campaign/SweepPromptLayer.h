#pragma once

#include "core/YxLayer.h"

// Asks whether to sweep, and says whether that is free or costs a ticket. The opener hears a
// SweepAnswer in updateRTDate(int), and nothing of a tap outside.
class SweepPromptLayer : public YxLayer {
public:
    static SweepPromptLayer* create(EventDelegate* delegate) { return createRef<SweepPromptLayer>(delegate); }
    const char* className() const override { return "SweepPromptLayer"; }

    using YxLayer::init;
    bool init(EventDelegate* opener);

private:
    void clickSureMenu();
    void clickCancleMenu();
    void closeWith(int answer);

    Weak<EventDelegate> delegate;
};
