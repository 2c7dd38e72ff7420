#pragma once

#include "core/YxLayer.h"

// Tells about goods of the guild's storehouse, and leads to who has received them and to their
// distribution. The storehouse hears which of the two the player wants.
class GuildDialogGoodsLayer : public YxLayer {
public:
    static GuildDialogGoodsLayer* create(int goodsId, unsigned count, EventDelegate* delegate) {
        return createRef<GuildDialogGoodsLayer>(goodsId, count, delegate);
    }
    const char* className() const override { return "GuildDialogGoodsLayer"; }
    using YxLayer::init;
    bool init(int id, unsigned count, EventDelegate* storehouse);

private:
    void addHead(Sprite* panel, const GoodsItem& item, unsigned count);
    bool addEffect(Sprite* panel, int seidId);
    void report(const char* type);

    int goodsId = 0;
    Weak<EventDelegate> delegate;
};
