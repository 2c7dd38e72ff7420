#pragma once

#include "core/YxLayer.h"

class SelectTreasureLayer;

// Asks once more whether this is the treasure to take from a chest. A yes goes to the opener's
// connectingCallBack and closes the chooser too.
class SelectTreasureNoticeLayer : public YxLayer {
public:
    // Null for goods that the tables lack.
    static SelectTreasureNoticeLayer* create(EventDelegate* opener, int goodsId, SelectTreasureLayer* chooser) {
        return createRef<SelectTreasureNoticeLayer>(opener, goodsId, chooser);
    }
    const char* className() const override { return "SelectTreasureNoticeLayer"; }
    using YxLayer::init;
    bool init(EventDelegate* delegate, int chosenId, SelectTreasureLayer* dialog);

private:
    void initShow(const GoodsItem& item);
    // The player takes this treasure.
    void callBackConfirm() override;

    Weak<EventDelegate> opener;
    Weak<Node> chooser;
    int goodsId = 0;
};
