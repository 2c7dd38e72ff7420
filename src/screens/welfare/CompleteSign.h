#pragma once

#include "core/YxLayer.h"
#include "ui/kit/FigureFile.h"

// Congratulates on the day's sign-in reward, which its opener has booked. Any tap closes it.
class CompleteSign : public YxLayer {
public:
    // The custom event of its closing. Its data is the std::string of the class's name, which
    // lives as long as the event.
    static constexpr const char* kClosed = "SIGN_LAYER_CLOSE";

    static CompleteSign* create(int goodsId, int count) { return createRef<CompleteSign>(goodsId, count); }
    const char* className() const override { return "CompleteSign"; }

    using YxLayer::init;
    bool init(int goodsId, int count);
    void onEnter() override;
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchEnded(Touch*, Event*) override { removeLayer(); }

private:
    void addReward(int goodsId, int count);
    void removeLayer();

    FigureFile light{"item_light_2"};
    Sprite* bgSprite = nullptr;
    bool isLeaving = false;
};
