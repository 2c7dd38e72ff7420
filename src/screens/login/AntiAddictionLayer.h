#pragma once

#include "core/YxLayer.h"

// The first picture of the game: the advice for healthy playing. It can't be skipped, and
// makes room for the update after four seconds.
class AntiAddictionLayer : public YxLayer {
public:
    static AntiAddictionLayer* create() { return createRef<AntiAddictionLayer>(); }
    const char* className() const override { return "AntiAddictionLayer"; }

    bool init() override;
    // Neither the layer manager nor the tutorial hears of this screen.
    void onEnter() override { Layer::onEnter(); }
    void onExit() override { Layer::onExit(); }
    bool onTouchBegan(Touch*, Event*) override { return true; }

    void ShowLogoLayer(float);

    // A film of the makers' logo in place of the advice, for builds that have one.
    void showVideo();
    void videoEventCallback(Ref* player, VideoPlayer::EventType event);
    void videoPlayOverCallback(float);
    void clickSkipMenu();
};
