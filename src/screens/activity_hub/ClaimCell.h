#pragma once

#include "screens/activity_hub/ActiveElemData.h"
#include "ui/kit/ListLayer.h"

class GoodsStrip;
class PictureButton;

// The row of a reward that is claimed with a button, such as a day's or a task's. Who derives from
// it adds what the row says.
class ClaimCell : public ListCell {
protected:
    enum class State { locked, claimable, received };

    // ground: the row's picture, which is placed already. goodsPlace: of the first icon's left side,
    // from the ground's lower left corner.
    using ListCell::init;
    bool init(Sprite* ground, const Vec2& goodsPlace, std::function<void()> claim);
    void showReward(const std::vector<ActiveGoods>& goods, State state);

private:
    GoodsStrip* strip = nullptr;
    PictureButton* button = nullptr;
    Sprite* stamp = nullptr;
};
