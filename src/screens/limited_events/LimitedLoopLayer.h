#pragma once

#include "core/YxLayer.h"
#include "model/AcData.h"

// The month event: its activities on one picture, the player's event coins and the calendar. The reply with the
// event's configuration opens it, also after a battle of the event; it then goes on to the screen of that kind.
class LimitedLoopLayer : public YxLayer {
public:
    static constexpr const char* kName = "LimitedLoopLayer"; // by which it is found among the open screens
    static LimitedLoopLayer* create() { return createRef<LimitedLoopLayer>(); }
    const char* className() const override { return "LimitedLoopLayer"; }
    ~LimitedLoopLayer() override;

    bool init() override;
    void onEnter() override;

    void onClickBtn(LimitedLoopAcType kind);
    void updateActivityCoin();

private:
    bool initElemShow();
    void loadDataToShow();
    void showTitle();
    void loadAcBtnToShow();
    void addActivity(const AcData& activity);

    ImageView *bg = nullptr, *fg = nullptr, *title = nullptr, *coinIcon = nullptr;
    Text* coinText = nullptr;
    Widget* buttonModel = nullptr;
};
