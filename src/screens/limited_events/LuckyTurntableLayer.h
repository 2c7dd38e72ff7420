#pragma once

#include "core/YxLayer.h"
#include "ui/kit/FigureFile.h"

class LuckyTurntableData;

// How the light runs around the wheel: so many steps at each speed. Each step lights a slot,
// and the last one the slot that was won.
struct WheelSpin {
    static WheelSpin to(int target);

    int position = 0; // the slot of the first step
    int fast = 0, medium = 0, slow = 0;
};

// The lucky wheel: a light runs around fourteen prizes and stops at the one that was won.
// The reply that loads the wheel's record opens it; whatever it shows stands there.
class LuckyTurntableLayer : public YxLayer {
public:
    static LuckyTurntableLayer* create() { return createRef<LuckyTurntableLayer>(); }
    const char* className() const override { return "LuckyTurntableLayer"; }
    bool init() override;
    void onEnter() override;

private:
    bool initElemShow();
    bool initExtraReward();
    bool initItemCells();
    bool initInfo();
    void loadDataToShow();

    void onClickBuy(int times);
    void sendDrawRequest(int times);
    void sendReceiveExtraRequest(int chestId);
    void onHttpRequestDrawRequest(const Json::Value& result);
    void onHttpRequestReceiveRequest(const Json::Value& result);

    void playDrawAnimate();
    void lightNextSlot();
    void finishDraw();

    void generateExtraBoxes();
    void updateExtraBoxes();
    void onClickExtraBox(int index);
    void updateInfoShow();
    void updateItemsShow();

    const FigureFile lights{"box_light"};
    bool isDrawing = false; // no draw and no closing until the light has stopped
    int position = 0;
    std::vector<Widget*> slots;
    std::map<int, Widget*> chests; // by place
    Widget *buyOneButton = nullptr, *buyTenButton = nullptr, *coinNum = nullptr;
    Widget *extraRewardBoxes = nullptr, *boxBg = nullptr;
    LoadingBar* extraBar = nullptr;
    ProgressTimer* luckGauge = nullptr;
    Text *luckyNumText = nullptr, *extraNumText = nullptr, *timeText = nullptr;
};
