#pragma once

#include "core/YxLayer.h"
#include "screens/activity_hub/HubPanel.h"
#include "ui/kit/FigureFile.h"

class DrawChest;
class PictureButton;

// The welfare hub's lucky draw: prizes that come again, drawn once or ten times, and chests for the
// draws made. The first row has the prizes and the price, each further row is a chest.
class OperateWelfareSpecialLayer : public YxLayer, public HubPanel {
public:
    OperateWelfareSpecialLayer() : YxLayer(false) {}
    const char* className() const override { return "OperateWelfareSpecialLayer"; }

    bool init() override;
    void refresh(ActiveElemData& shown, const HubState& state) override;
    void claimed(int row, const Json::Value& result) override;
    bool showsOwnGoods() const override { return true; }

private:
    void addCounts(Node* area);
    void addDrawArea(Node* area);
    void addDrawButton(Node* ground, int times, const std::string& caption, float x);

    void showPrizes();
    void showChests();
    void updateState() override;
    void askForDraws(int times);
    void tapChest(const ActiveElemGoodsData& chest);

    FigureFile shine{"shizhuang_active"}, light{"strengthen_light"};
    ActiveElemData* entry = nullptr;
    Label *titleText = nullptr, *endTimeLab = nullptr;
    Label *drawsMade = nullptr, *drawsLeft = nullptr;
    Node* board = nullptr; // of the prizes
    Sprite* line = nullptr;
    std::vector<DrawChest*> chests; // by their rows, from the second on
};
