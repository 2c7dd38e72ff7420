#pragma once

#include "ui/goods/GoodsElemSprite.h"

// An item's icon that tells a tap from a long press, for choices: a tap chooses, a long
// press tells about the item. Both act when the finger lifts.
class HoldPressEnableGoodsElemSprite : public GoodsElemSprite {
public:
    static HoldPressEnableGoodsElemSprite* create(int goodsId, int count, float scale, bool warItem);
    static HoldPressEnableGoodsElemSprite* create(HistoryGoods* goods, float scale);
    static HoldPressEnableGoodsElemSprite* create(int goodsId, int plusValue, int plusFlag,
                                                  std::floating_point auto scale) {
        return createRef<HoldPressEnableGoodsElemSprite>(goodsId, plusValue, plusFlag, static_cast<float>(scale));
    }

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;

    void setClickback(const std::function<void(Ref*)>& tapped) { clickCallback = tapped; }
    // In place of the dialog about the item.
    void setHoldBack(const std::function<void(Ref*)>& held) { holdCallback = held; }
    void updateSpriteWithCount(int id, int count) { updateSprite(id, count, 0); }

protected:
    int64_t pressTimeMs = 0; // when the finger came down

private:
    void showInfo();

    std::function<void(Ref*)> clickCallback;
    std::function<void(Ref*)> holdCallback;
};
