// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

class HistoryActor;
class HistoryGoods;

// Raises a general's level, or an item's, for jade seals.
class ActorStrengGoodsOrLvLayer : public PlaceholderPanel {
public:
    static ActorStrengGoodsOrLvLayer* create(HistoryActor*, EventDelegate*) {
        return createRef<ActorStrengGoodsOrLvLayer>();
    }
    static ActorStrengGoodsOrLvLayer* create(HistoryGoods*, EventDelegate*) {
        return createRef<ActorStrengGoodsOrLvLayer>();
    }
    const char* className() const override { return "ActorStrengGoodsOrLvLayer"; }
    void updateShow() {}
};
