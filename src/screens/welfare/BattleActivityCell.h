#pragma once

#include "ui/kit/ListLayer.h"

class GoodsStrip;
class NewBattleActivityLayer;
class PictureButton;

// A row of the bounty: a tier with its rewards, or a task.
class BattleActivityCell : public ListCell {
public:
    using ListCell::init;
    bool init(NewBattleActivityLayer* owner);
    void show(int row) override;

private:
    struct Tier {
        Sprite* ground;
        Label *title, *progress;
        GoodsStrip* rewards;
        Node* marks; // over the icons
        PictureButton* button;
        Sprite* stamp;
    };
    struct Task {
        Sprite* ground;
        Label *points, *title, *progress;
        PictureButton* button;
        Sprite* stamp;
    };

    void buildTier();
    void buildTask();
    void showTier(int row);
    void showRewards(int row);
    void showTask(int row);

    NewBattleActivityLayer* panel = nullptr;
    Tier tier{};
    Task task{};
};
