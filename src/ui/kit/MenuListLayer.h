#pragma once

#include "core/YxLayer.h"

// The entries of a drop-down list, over everything else until the next tap. It tells the
// list's button which of them was tapped.
class MenuListLayer : public YxLayer {
public:
    static MenuListLayer* create(bool dropsDown, std::string background, std::map<int, std::string> entries,
                                 EventDelegate* button);
    const char* className() const override { return "MenuListLayer"; }
    using YxLayer::init;
    bool init(bool dropsDown, const std::string& background, const std::map<int, std::string>& entries,
              EventDelegate* button);

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;

private:
    enum { kNoSlot = -1 };

    int touchedSlot = kNoSlot; // from 1 at the bottom
    int entryCount = 0;
    float rowHeight = 0;
    Sprite* bg = nullptr;
    Weak<EventDelegate> delegate;
};
