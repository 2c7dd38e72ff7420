#pragma once

#include "core/YxLayer.h"

// Asks before the battle tower's floors are swept. Confirming hands the count back to the opener's
// callBackListClick.
class TowerPopLayer : public YxLayer {
public:
    static TowerPopLayer* create(int count, EventDelegate* delegate) {
        return createRef<TowerPopLayer>(count, delegate);
    }
    const char* className() const override { return "TowerPopLayer"; }
    using YxLayer::init;
    bool init(int count, EventDelegate* delegate);
};
