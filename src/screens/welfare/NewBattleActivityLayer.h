#pragma once

#include "screens/activity_hub/HubPanel.h"
#include "screens/welfare/Bounty.h"
#include "ui/kit/ListLayer.h"

class PictureButton;
class TabBar;

// The bounty: tasks bring points, and points open tiers. Each tier has a free reward and one for
// those who have bought the pass. Its pages are the tiers, the day's tasks and those of the round.
class NewBattleActivityLayer : public ListLayer, public HubPanel {
public:
    NewBattleActivityLayer() : ListLayer(false) {}
    const char* className() const override { return "NewBattleActivityLayer"; }

    using ListLayer::init;
    bool init() override;
    void refresh(ActiveElemData& shown, const HubState& state) override;
    void claimed(int, const Json::Value& result) override;

    // --- for the rows -------------------------------------------------------
    bool showsTiers() const;
    const ActiveElemGoodsData& getTier(int row) const { return entry->rows[row]; }
    const BountyTask& getTask(int row) const;
    const Bounty& getBounty() const { return bounty; }
    // Claims, or offers the pass for what needs it.
    void tapTier(int row);
    void tapTask(int row);

private:
    void addHeader();
    void updateShow();
    void offerPass();

    int itemCount() const override;
    ListCell* makeCell() override;
    float rowLength(int) const override;

    ActiveElemData* entry = nullptr;
    Bounty bounty;
    TabBar* pages = nullptr;
    Label* scoreLab = nullptr;
    Label* endTimeLab = nullptr;
    Sprite* barSp = nullptr;
    Label* numLab = nullptr;
    PictureButton* menuItem = nullptr;
};
