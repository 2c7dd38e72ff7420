/*
 * Declares the list cell that shows one achievement step, built once by init and then filled by
 * show for a given row.
 */
#pragma once

#include "ui/kit/ListLayer.h"

class AchievementTableView;
class HumbleGoodsSprite;
class PictureButton;
struct NetAchievement;

// One achievement: what it asks, how far the player is, what it pays.
class AchievementCell : public ListCell {
public:
    using ListCell::init;
    bool init(AchievementTableView* list);
    void show(int row) override;

private:
    void addProgress(Node* ground);
    void addReward(Node* ground);
    void showReward(const NetAchievement& step);

    // Set by init; show and the receive button go through it, so the table must outlive the cell's
    // use.
    AchievementTableView* owner = nullptr;
    Sprite *icon = nullptr, *bar = nullptr, *receivedStamp = nullptr;
    Label *nameLabel = nullptr, *infoLabel = nullptr, *countLabel = nullptr;
    std::array<HumbleGoodsSprite*, 3> rewards{};
    PictureButton* receiveButton = nullptr;
};
