#pragma once

#include "core/YxLayer.h"

class GoodsSheet;

// Lets the player pick one thing out of a chest: the candidates at the left, all about the
// highlighted one at the right. After a question the opener's connectingCallBack hears its
// goods id. Without an opener it is a preview.
class SelectTreasureLayer : public YxLayer {
public:
    // See SelectTreasureTableView for the candidates.
    static SelectTreasureLayer* create(int chestGoodsId, EventDelegate* opener) {
        return createRef<SelectTreasureLayer>(chestGoodsId, opener);
    }
    static SelectTreasureLayer* create(int star, int peak, EventDelegate* opener) {
        return createRef<SelectTreasureLayer>(star, peak, opener);
    }
    const char* className() const override { return "SelectTreasureLayer"; }
    using YxLayer::init;
    bool init(int chestGoodsId, EventDelegate* delegate);
    bool init(int star, int peak, EventDelegate* delegate);

    void canUse(bool shown) { confirmButton->setVisible(shown); }
    // The list has highlighted these goods.
    void updateShow(int goodsId) override;

private:
    bool initShowElem(EventDelegate* delegate);
    void showHead(const GoodsItem& item);
    void clickConfirmMenu();

    int selectedGoodsId = -1;
    Weak<EventDelegate> opener;
    Sprite* frame = nullptr;
    Node* head = nullptr;
    GoodsSheet* facts = nullptr;
    Node* confirmButton = nullptr;
};
