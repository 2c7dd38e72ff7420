// Placeholder
#pragma once

#include "core/YxLayer.h"

enum ActorPopTypeEnum { kRecruitPop = 7 };

// Asks whether a price is to be paid, and tells the opener's popLayerCallBack when it is.
// Of its kinds only the recruiting is built.
class ActorPopLayer : public YxLayer {
public:
    // params: 1 the price in gold, 2 in silver, 3 in jade seals.
    static ActorPopLayer* create(ActorPopTypeEnum kind, EventDelegate* delegate, std::map<int, int> params) {
        return createRef<ActorPopLayer>(kind, delegate, std::move(params));
    }
    const char* className() const override { return "ActorPopLayer"; }
    using YxLayer::init;
    bool init(ActorPopTypeEnum kind, EventDelegate* delegate, std::map<int, int> params);
};
