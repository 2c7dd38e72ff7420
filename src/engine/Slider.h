// A value by the finger.
#pragma once

#include <functional>
#include <string>

#include "engine/Scale9Sprite.h"
#include "engine/Sprite.h"
#include "engine/Widget.h"

namespace engine {

// A whole value up to a settable maximum, 100 at first, whose change keeps the value.
// Nothing is reported when code sets it.
class Slider : public Widget {
public:
    enum class EventType { ON_PERCENTAGE_CHANGED, ON_SLIDEBALL_DOWN, ON_SLIDEBALL_UP, ON_SLIDEBALL_CANCEL };
    using Callback = std::function<void(Ref*, EventType)>;
    static Slider* create(const std::string& bar = "", const std::string& ball = "");
    bool init() override;
    void loadBarTexture(const std::string& path);
    void loadProgressBarTexture(const std::string& path);
    void loadSlidBallTextures(const std::string& normal, const std::string& pressed = "",
                              const std::string& disabled = "");
    void setPercent(int value);
    int getPercent() const { return value; }
    void setMaxPercent(int value);
    int getMaxPercent() const { return maximum; }
    void addEventListener(Callback value) { callback = std::move(value); }
    // The ball takes children.
    Node* getSlidBallRenderer() const { return ball; }
    Size getVirtualRendererSize() const override;
    // The bar, and the ball where it reaches over it.
    bool hitTest(const Vec2& world) const override;

protected:
    Widget* createCloned() const override { return Slider::create(); }
    void copyFrom(const Widget* model) override;
    void onLookChanged() override;
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;

private:
    void fitParts() override;
    void placeBall();
    void followTouch(const Touch* touch);
    void tell(EventType type);
    bool overBall(const Vec2& world) const;

    Scale9Sprite* bar = nullptr;
    Scale9Sprite* progress = nullptr;
    Sprite* ball = nullptr;
    enum File { BAR, PROGRESS, BALL, BALL_PRESSED, BALL_DISABLED };
    std::string files[5];
    int value = 0;
    int maximum = 100;
    float grip = 0; // from the ball's middle to the finger
    Callback callback;
};

} // namespace engine
