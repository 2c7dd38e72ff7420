#pragma once

#include "core/YxLayer.h"

// Asks before something is bought, shared out or dissolved. The opener puts its question
// on the panel (SetPopLayerElement, before create returns) and hears only of the
// confirmation: RunFunction(1). A tap beside the panel closes it as cancelling does.
class GuildPopLayer : public YxLayer {
public:
    // An empty background means the usual panel.
    static GuildPopLayer* create(EventDelegate* delegate, std::string background);
    const char* className() const override { return "GuildPopLayer"; }
    using YxLayer::init;
    bool init(EventDelegate* delegate, std::string background);

private:
    void confirm();

    Sprite* panel = nullptr;
    Weak<EventDelegate> delegate;
};
