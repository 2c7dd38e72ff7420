#pragma once

#include "core/YxLayer.h"

class GoodsItem;

// Shows one gain, an item or a general, in a box that floats away. Those of one reward
// are made together and open one after the other, by their place in the queue. Made
// through ITools; touches pass through it.
class GlobalGoodList : public YxLayer {
public:
    static GlobalGoodList* create(int goodsId, int count, int queueIndex);
    // The general's id as the server counts, from 1.
    static GlobalGoodList* create(int generalId, int queueIndex);
    const char* className() const override { return "GlobalGoodList"; }

    GlobalGoodList() : YxLayer(false) {}
    using YxLayer::init;
    virtual bool init(int goodsId, int count, int queueIndex);
    virtual bool init(int generalId, int queueIndex);

private:
    // The box, on its way already, and where the picture belongs on it.
    Sprite* addBox(int queueIndex);
    static Vec2 picturePlace(const Sprite* box);
    static Label* addName(Sprite* box, const Sprite* picture, const std::string& name);
    void removeSelf(Node*) { removeFromParent(); }
};
