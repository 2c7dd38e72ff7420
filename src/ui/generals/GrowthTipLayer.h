#pragma once

#include "core/YxLayer.h"

// What the pop-ups that celebrate growth in a battle share: the battle script opens them
// and goes on after a pause of its own, so they close by themselves after a second. Until
// then they keep every touch.
class GrowthTipLayer : public YxLayer {
public:
    const char* className() const override { return "GrowthTipLayer"; }

    void onEnter() override;
    void onExit() override;
    bool onTouchBegan(Touch* touch, Event* event) override;

protected:
    // Where the pop-up's texts and pictures stand.
    void addPanel(const char* picture);
    void addTitle(const std::string& text, float fromTop);
    Label* addText(const std::string& text, float size, const Vec2& place);
    Vec2 place(float x, float y) const; // x from the middle, y from the bottom
    void closeSoon();

    Sprite* bgSprite = nullptr;

private:
    void updateClose(float);
};
