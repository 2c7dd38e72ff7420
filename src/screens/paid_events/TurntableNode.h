#pragma once

#include "core/YxNode.h"
#include "screens/activity_hub/HubPanel.h"

class Countdown;
class GoodsElemSprite;
class TurntableTableView;

// The activity hub's page of the jackpot: a few big prizes and a pool of others, each of which can be drawn once.
// When no big prize is left, the rest can be taken at once.
class TurntableNode : public YxNode, public HubPanel {
public:
    // What can be done with the pool.
    enum class Buttons { all, takeTheRest, onlyOneDraw, none };

    const char* className() const override { return "TurntableNode"; }

    using YxNode::init;
    bool init() override;
    void refresh(ActiveElemData& entry, const HubState&) override;

    static Buttons getBtnStatus(const std::vector<ActiveTurntableData>& pool);

private:
    struct BigSlot {
        GoodsElemSprite* icon;
        Node* mask;
    };

    void placeLayout(Node*) override {} // at the lower left corner

    bool initBigPrizes();
    bool initTexts();
    bool initButtons();
    void refreshElemShow();
    void refreshBigPrizesShow();
    void loadStrShow();
    void loadBtnNumShow();
    void showPrice(Widget* button, int draws);
    void refreshBtn();
    void onClickDuihuanBtn();
    void sendDrawNetRequest(int times);
    void onDrawn(const Json::Value& result);

    ActiveElemData* activity = nullptr; // the hub's
    std::vector<BigSlot> bigSlots;
    TurntableTableView* poolTable = nullptr;
    Text *poolNumText = nullptr, *roundText = nullptr, *limitedText = nullptr, *stoneText = nullptr;
    ImageView *limitedImage = nullptr, *stoneImage = nullptr;
    Widget *receiveAllButton = nullptr, *drawOneButton = nullptr, *drawFiveButton = nullptr;
    Countdown* countdown = nullptr;
};
