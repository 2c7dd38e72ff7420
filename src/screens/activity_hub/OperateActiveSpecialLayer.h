#pragma once

#include "screens/activity_hub/HubPanel.h"
#include "ui/kit/ListLayer.h"

class PictureButton;
class RotaryTableLayer;
struct RotaryTable;

// A lucky draw without repeats: ten prizes by their levels, each of which is won once. The
// price grows from draw to draw. The wheel is its own.
class OperateActiveSpecialLayer : public ListLayer, public HubPanel {
public:
    OperateActiveSpecialLayer() : ListLayer(false) {}
    const char* className() const override { return "OperateActiveSpecialLayer"; }

    using ListLayer::init;
    bool init() override;
    void refresh(ActiveElemData& shown, const HubState&) override;
    void claimed(int row, const Json::Value& result) override;
    bool showsOwnGoods() const override { return true; }

    const std::vector<ActiveGoods>& prizesOfLevel(int line) const { return levels.at(line); }
    bool isDrawn(int prizeId) const;

private:
    int itemCount() const override { return static_cast<int>(levels.size()); }
    ListCell* makeCell() override;

    void addPrizeBox();
    void forgetFormerPrizes();
    RotaryTable nextDraw() const;
    void showDrawn();
    void openWheel();

    ActiveElemData* entry = nullptr;
    std::vector<std::vector<ActiveGoods>> levels; // the highest first
    Label* titleLabel = nullptr;
    Label* endTimeLabel = nullptr;
    Label* infoLabel = nullptr;
    PictureButton* drawButton = nullptr;
    Sprite* allDrawnMark = nullptr;
    RotaryTableLayer* wheel = nullptr;
};
