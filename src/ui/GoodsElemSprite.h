// Placeholder
#pragma once

#include "core/YxSprite.h"

// The icon of an item.
class GoodsElemSprite : public YxSprite {
public:
    static GoodsElemSprite* create(int /*goodsId*/, int /*count*/, float /*scale*/, bool /*warItem*/) {
        return createRef<GoodsElemSprite>();
    }
    void updateSprite(int /*goodsId*/, int /*count*/, int /*plusFlag*/) {}
    void addGoodsInfoLayer() {}
};
