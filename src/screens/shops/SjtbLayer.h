#pragma once

#include "core/YxLayer.h"

class FashionShopPage;
class LotteryWheel;

// The crystal treasure hunt: the wheel, and the shop of outfits that takes what it yields.
class SjtbLayer : public YxLayer {
public:
    static SjtbLayer* create() { return createRef<SjtbLayer>(); }
    const char* className() const override { return "SjtbLayer"; }

    bool init() override;

private:
    enum Page { kWheelPage, kShopPage };

    void addPageMenu();
    void switchShow(int page);
    void showWheel();
    void showShopLayer();

    Sprite* bgSp = nullptr;
    // Each is built when it is first shown.
    LotteryWheel* wheel = nullptr;
    FashionShopPage* shopLayer = nullptr;
};
