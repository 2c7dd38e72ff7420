#pragma once

#include "core/YxLayer.h"

class PictureButton;
class Screen;
struct ButtonLook;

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

    void callBackSetting();
    void callBackRetreat();
    void callBackFinish();
    void callBackSpeed();
    void callBackMenu();
    void callBackCollect(Ref*);
    void callBackAutoRun(Ref*);

    // Whether the first item can be tapped.
    static bool getMenuEnabled(Menu* menu);
    static void SetMenuEnabled(Menu* menu, bool enabled);

private:
    void addButtons(const Vec2& origin);
    PictureButton* addToBar(const char* name, const ButtonLook& look, std::function<void()> onTap);
    void addMenuButton(const Vec2& origin);
    void waitToSlide();
    void slideOut(float);

    Menu* buttonMenu = nullptr;
    Screen* screen = nullptr;
    PictureButton* menuButton = nullptr;
    PictureButton* speedButton = nullptr;
    Vec2 menuButtonHome;
    float menuButtonWidth = 0;
    int speedIndex = 0;
};
