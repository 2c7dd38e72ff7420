#pragma once

#include "core/YxLayer.h"

// After a casting: take the new effects or keep the old ones. Nothing else can be tapped
// meanwhile. It lies in the workshop's frame, and its opener removes it.
class CastingConfirmLayer : public YxLayer {
public:
    enum Answer { kSave = 1, kKeepOld = 2 };

    // The opener hears RunFunction(answer), then childCallBack({"type", "tag": answer}, layer).
    static CastingConfirmLayer* create(EventDelegate* opener) { return createRef<CastingConfirmLayer>(opener); }
    const char* className() const override { return "CastingConfirmLayer"; }

    using YxLayer::init;
    bool init(EventDelegate* opener);
    bool onTouchBegan(Touch* touch, Event* event) override;

private:
    void clickFunMenu(Answer answer);

    Weak<EventDelegate> delegate;
};
