#pragma once

#include "core/YxLayer.h"

class Screen;

// A bar at the lower left of a story or battle: settings, retreat, win condition, end of
// the round and game speed, and a button at the right edge that slides half out of sight
// when it is left alone. The story scene keeps one, hidden.
class MenuBarLayer : public YxLayer {
public:
    static MenuBarLayer* create(Screen* screen);
    const char* className() const override { return "MenuBarLayer"; }
    bool init(Screen* screen);

    // Takes only the touch that puts the bar away.
    bool onTouchBegan(Touch* touch, Event* event) override;

    void callBackSetting(Ref*);
    void callBackRetreat(Ref*);
    void callBackWinCondition(Ref*);
    void callBackFinish(Ref*);
    void callBackSpeed(Ref*);
    void callBackMenu(Ref*);
    void callBackCollect(Ref*);
    void callBackAutoRun(Ref*);

    // Whether the first item can be tapped.
    static bool getMenuEnabled(Menu* menu);
    static void SetMenuEnabled(Menu* menu, bool enabled);

private:
    void addButtons(const Vec2& origin);
    void addButton(int place, MenuItemSprite* button);
    void addMenuButton(const Vec2& origin);
    void addSpeedButton();
    void waitToSlide();
    void slideOut(float);

    Menu* toggleMenu = nullptr;
    Menu* buttonMenu = nullptr;
    Screen* screen = nullptr;
    MenuItemSprite* menuButton = nullptr;
    Sprite* speedNormal = nullptr;
    Sprite* speedPressed = nullptr;
    Sprite* speedDisabled = nullptr;
    Vec2 menuButtonHome;
    float menuButtonWidth = 0;
    int speedIndex = 0;
};
