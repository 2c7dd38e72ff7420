#pragma once

#include "screens/welfare/OfferRewardCell.h"

class NewBattleActivityLayer;

// A row of the bounty: a tier with its rewards, or a task.
class BattleActivityCell : public OfferRewardCell {
public:
    using OfferRewardCell::init;
    bool init(NewBattleActivityLayer* owner);
    void show(int row) override;

private:
    struct Task {
        Sprite* ground;
        Label *points, *title, *progress;
        PictureButton* button;
        Sprite* stamp;
    };

    void buildTask();
    void showTask(int row);

    NewBattleActivityLayer* panel = nullptr;
    Task task{};
};
