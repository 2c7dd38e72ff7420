#pragma once

#include "ui/goods/GoodsElemSprite.h"

// An item's icon under a light of its own, for the reward that waits today.
class AnimationGoodElemSprite : public GoodsElemSprite {
public:
    static AnimationGoodElemSprite* create(int goodsId, int count, float scale, bool warItem);
    static AnimationGoodElemSprite* create(int goodsId, int plusValue, int plusFlag, std::floating_point auto scale) {
        return createRef<AnimationGoodElemSprite>(goodsId, plusValue, plusFlag, static_cast<float>(scale));
    }
    static AnimationGoodElemSprite* create(HistoryGoods* goods, float scale);
    AnimationGoodElemSprite();
    ~AnimationGoodElemSprite() override;

    // The colour of the light: "white", "green", "blue", "yellow" or "purple".
    void addAnimation(std::string movement);
    void setArmVisible(bool on);

private:
    Armature* armature = nullptr; // from addAnimation() on
    bool armVisible = false;
};
