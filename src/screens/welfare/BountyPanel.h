#pragma once

#include "screens/activity_hub/HubPanel.h"
#include "screens/welfare/Bounty.h"
#include "ui/kit/ListLayer.h"

class PictureButton;

// The base of the bounty's panels: its head with the points and the offer of the pass, and what its
// tiers do when they are tapped.
class BountyPanel : public ListLayer, public HubPanel {
public:
    BountyPanel() : ListLayer(false) {}
    const char* className() const override { return "BountyPanel"; }

    void refresh(ActiveElemData& shown, const HubState& state) override;
    void claimed(int, const Json::Value& result) override;

    // --- for the rows -------------------------------------------------------
    const ActiveElemGoodsData& getTier(int row) const { return entry->rows[row]; }
    const Bounty& getBounty() const { return bounty; }
    // Claims, or offers the pass for what needs it.
    void tapTier(int row);

protected:
    using ListLayer::init;
    using ListLayer::updateShow;
    // plateRight: of the plate with the points, from the head's right side.
    Sprite* addHeader(float plateRight);
    virtual void updateShow();

    ActiveElemData* entry = nullptr;
    Bounty bounty;

private:
    void offerPass();

    Label* scoreLab = nullptr;
    Label* endTimeLab = nullptr;
    PictureButton* menuItem = nullptr;
};
