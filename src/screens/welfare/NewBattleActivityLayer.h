#pragma once

#include "screens/welfare/BountyPanel.h"

class TabBar;

// The bounty: tasks bring points, and points open tiers. Each tier has a free reward and one for
// those who have bought the pass. Its pages are the tiers, the day's tasks and those of the round.
class NewBattleActivityLayer : public BountyPanel {
public:
    const char* className() const override { return "NewBattleActivityLayer"; }

    bool init() override;

    // --- for the rows -------------------------------------------------------
    bool showsTiers() const;
    const BountyTask& getTask(int row) const;
    void tapTask(int row);

private:
    void updateShow() override;

    int itemCount() const override;
    ListCell* makeCell() override;
    float rowLength(int) const override;

    TabBar* pages = nullptr;
    Sprite* barSp = nullptr;
    Label* numLab = nullptr;
};
