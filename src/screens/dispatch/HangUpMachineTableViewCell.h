/*
 * Declares the list row that shows one stage; it holds only its nodes and reads the stage's state
 * from the owning layer at each show.
 */
#pragma once

#include "ui/kit/ListLayer.h"

class Countdown;
class HumbleGoodsSprite;
class HangUpMachineLayer;
class PictureButton;

// A stage of the hang-up: how long the generals stay, what can be won, and how it stands.
class HangUpMachineTableViewCell : public ListCell {
public:
    using ListCell::init;
    bool init(HangUpMachineLayer* owner);
    void show(int row) override;
    void showSelected(bool selected) override;

private:
    void addRewards();
    void showTime(int warId);
    void showRewards(int warId);
    void showShare(int warId);
    void showState(int warId);
    void openRewards();

    // Set in init, before show can ask it for war ids and stages.
    HangUpMachineLayer* ownerLayer = nullptr;
    Sprite *cityBg = nullptr, *rewardSp = nullptr, *doneSp = nullptr, *maskSp = nullptr, *isAddSp = nullptr;
    Label *nameLabel = nullptr, *timeLabel = nullptr, *timeNow = nullptr, *cantFight = nullptr;
    // Carries timeNow and cantFight.
    LayerColor* shadowLayer = nullptr;
    Countdown* countdown = nullptr;
    // For the first four rewards; otherGood leads to the full list.
    std::array<HumbleGoodsSprite*, 4> icons{};
    PictureButton* otherGood = nullptr;
};
