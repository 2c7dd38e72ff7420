#pragma once

#include "ui/kit/ListLayer.h"

class BountyPanel;
class GoodsStrip;
class PictureButton;

// How a tier's rewards stand in their row.
struct TierStrip {
    float margin = 0;           // before the first
    float gap = 20;             // before those of the pass
    bool setsPassApart = false; // those have frames of their own, with a small lock in the corner
};

// A tier of the bounty, with its rewards.
class OfferRewardCell : public ListCell {
public:
    using ListCell::init;
    bool init(BountyPanel* owner, const TierStrip& wanted = {});
    void show(int row) override { showTier(row); }

protected:
    static constexpr int kNoTier = -1;
    void showTier(int row);

private:
    void showRewards(int row);

    BountyPanel* panel = nullptr;
    TierStrip look;
    Sprite* ground = nullptr;
    Label *title = nullptr, *progress = nullptr;
    GoodsStrip* rewards = nullptr;
    Node* marks = nullptr; // over the icons
    PictureButton* button = nullptr;
    Sprite* stamp = nullptr;
};
