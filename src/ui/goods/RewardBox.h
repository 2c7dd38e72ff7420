#pragma once

#include "core/YxLayer.h"

// The small panel "奖励列表" over the darkened screen: a scrolling grid of goods, four to a row. A tap
// beside it closes the layer.
class RewardBox {
public:
    // titleDrop: from the panel's upper edge.
    RewardBox(YxLayer* layer, float titleDrop, int rows);

    // At the next free place; named "goodSp" and its number.
    void add(Node* icon);

private:
    ScrollView* view = nullptr;
    int count = 0;
};
