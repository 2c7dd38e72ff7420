#pragma once

#include "core/EventDelegate.h"

class MenuListData;

// A drop-down list while it is closed: a button with the entry that counts. The screen,
// which must be a layer, hears of a new choice through updateRTDate(tag, entry).
class MenuListSprite : public Sprite, public EventDelegate {
public:
    static MenuListSprite* create(EventDelegate* screen, MenuListData* data);
    using Sprite::init;
    bool init(EventDelegate* screen, MenuListData& data);

    // Shows the first entry again; the screen hears nothing.
    void resetMenuShow();
    // The open list reports the entry that was tapped.
    void RunFunction(int entry) override;
    void callBackAddSprite();

private:
    float buttonHeight = 0;
    bool dropsDown = true;
    std::string bgImagePath;
    std::map<int, std::string> entries;
    Weak<EventDelegate> delegate;
    Label* caption = nullptr;
    Vec2 dialogPos;
    int tag = -1;
    int currentIndex = 0;
    int initialIndex = 0;
};
