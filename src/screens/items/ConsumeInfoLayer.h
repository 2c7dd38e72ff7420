#pragma once

#include "core/YxLayer.h"

class GoodsItem;
class PictureButton;

// Tells about an item by its goods id: consumables, currencies, chests and materials. It
// may carry one button that leads to the item's use, or to a look into a chest. A tap
// beside it closes it.
class ConsumeInfoLayer : public YxLayer {
public:
    // As an item's "canUse" counts.
    enum Action { kNoAction, kChooseFromChest, kUseOnTarget, kUseItem };

    // Null for an id that the item table lacks.
    static ConsumeInfoLayer* create(int goodsId, bool showOwned) {
        return createRef<ConsumeInfoLayer>(goodsId, showOwned);
    }
    const char* className() const override { return "ConsumeInfoLayer"; }
    bool init(int goodsId, bool showOwned);

    // The delegate is handed to the chest's chooser. With preview, any action shows the contents.
    void setIsCanUse(int action, EventDelegate* delegate, bool preview);

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;

private:
    void addHead(const GoodsItem& item, bool showOwned);
    void clickMenuItem();
    Layer* makeNextDialog() const;

    int goodsId = 0;
    Sprite* panelSprite = nullptr;
    PictureButton* useMenuItem = nullptr;
    int action = kNoAction;
    bool previews = false;
    bool closeOnRelease = false;
    Weak<EventDelegate> useDelegate;
};
