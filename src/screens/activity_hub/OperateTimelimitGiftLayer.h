#pragma once

#include "core/YxLayer.h"
#include "screens/activity_hub/HubPanel.h"

class GoodsStrip;
class PictureButton;

// The panel of a pack that is sold for a while: the first row of its entry.
class OperateTimelimitGiftLayer : public YxLayer, public HubPanel {
public:
    const char* className() const override { return "OperateTimelimitGiftLayer"; }
    OperateTimelimitGiftLayer() : YxLayer(false) {}
    bool init() override;

    void refresh(ActiveElemData& entry, const HubState& state) override;

private:
    void addPack();
    void setElemReceived(bool isBought);
    // Asks first when the player already has a general or an outfit of the pack.
    void clickBuyMenu();

    const ActiveElemGoodsData* pack = nullptr; // the hub's
    Label* title = nullptr;
    Label* timeLeft = nullptr;
    Label* description = nullptr;
    GoodsStrip* goods = nullptr;
    PictureButton* buyButton = nullptr;
    Label* price = nullptr;
    Sprite* boughtStamp = nullptr;
};
