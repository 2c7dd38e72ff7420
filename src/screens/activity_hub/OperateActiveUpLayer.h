#pragma once

#include "core/YxLayer.h"
#include "screens/activity_hub/HubPanel.h"
#include "ui/kit/FigureFile.h"

class PictureButton;

// The panel of a box that is opened for points, as often as the player can pay. Around it lie the
// goods that come up most.
class OperateActiveUpLayer : public YxLayer, public HubPanel {
public:
    const char* className() const override { return "OperateActiveUpLayer"; }
    OperateActiveUpLayer() : YxLayer(false) {}
    bool init() override;

    void refresh(ActiveElemData& entry, const HubState&) override;

private:
    void showGoods(const std::vector<int>& goodsIds);
    void clickOpen();
    // The request is the panel's own: no claim, but a chest as the mall has them.
    void SendNetRequest();

    const FigureFile light{"huodong_gailvtisheng"};
    int activeId = 0;
    ActiveGoods cost; // of one opening
    Sprite* ground = nullptr;
    Label* description = nullptr;
    Node* goods = nullptr;
    PictureButton* openButton = nullptr;
    Label* timeLeft = nullptr;
};
