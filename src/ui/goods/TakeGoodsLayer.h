#pragma once

#include "core/YxLayer.h"

// Shows what the player has just received; every reward path ends here. Its opener has
// booked the goods before and hears nothing more. A tap beside the panel closes it.
class TakeGoodsLayer : public YxLayer {
public:
    // goods: id to amount. cornerImage: shows the mark of battles that a new player won.
    static TakeGoodsLayer* create(EventDelegate* delegate, std::map<int, int> goods, bool cornerImage);
    const char* className() const override { return "TakeGoodsLayer"; }

    bool init(std::map<int, int> gained, bool cornerImage);
    void onEnter() override;
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;

private:
    void initShowElem(bool cornerImage);

    std::map<int, int> goods;
    Sprite* bgSprite = nullptr;
    bool closeArmed = false; // the touch began beside the panel; it may be dragged
};
