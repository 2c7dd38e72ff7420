#pragma once

#include "core/YxLayer.h"

// Founds a guild: a name, a badge, and a question about the price. The opener hears of a confirmed choice
// in childCallBack, as "name" and "badge", and checks it.
class CreateUnionLayer : public YxLayer {
public:
    static CreateUnionLayer* create(EventDelegate* opener) { return createRef<CreateUnionLayer>(opener); }
    const char* className() const override { return "CreateUnionLayer"; }
    using YxLayer::init;
    bool init(EventDelegate* opener);

    void updateRTDate(int chosenBadge) override;
    void SetPopLayerElement(Sprite* panel) override;
    void RunFunction(int answer) override;

private:
    Weak<EventDelegate> delegate;
    EditBox* nameBox = nullptr;
    int badge = 1;
    Sprite* badgeIcon = nullptr;
};
