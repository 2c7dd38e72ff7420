#pragma once

#include "core/YxLayer.h"

// One of the three panels that open above the tabs of a general's card. It reads him once.
// A touch outside closes it, and the opener hears of that touch, so that one tap leads
// from tab to tab.
class UnitPanel : public YxLayer {
public:
    enum Number { kAttributes = 1, kCounts, kStates };

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;

protected:
    explicit UnitPanel(Number number) : number(number) {}

    // The ground, and below it the tip that points at the tab; answers the tip.
    Sprite* addFrame(const char* picture, float left, float tipX);
    // Whether a touch on the panel itself leaves it open.
    virtual bool keepsTouches() const { return true; }

    Sprite* m_panel = nullptr;
    Weak<EventDelegate> m_delegate;

private:
    const Number number;
    bool m_touchInside = false;
};
