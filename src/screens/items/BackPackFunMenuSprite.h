#pragma once

#include "core/EventDelegate.h"
#include "core/YxSprite.h"

class HistoryGoods;

// A column of buttons for one treasure. The delegate's RunFunction hears the workshop's
// function, 1 to 3; the last is offered only for a treasure that may be reworked.
class BackPackFunMenuSprite : public YxSprite {
public:
    static BackPackFunMenuSprite* create(HistoryGoods* goods, EventDelegate* delegate) {
        return createRef<BackPackFunMenuSprite>(goods, delegate);
    }
    using YxSprite::init;
    bool init(HistoryGoods* goods, EventDelegate* opener);

private:
    void initShowElem(int buttons);
    void clickFunCall(int functionId);

    Weak<EventDelegate> delegate;
};
