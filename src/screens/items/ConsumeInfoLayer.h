// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// Tells about an item by its goods id: consumables, currencies, chests and materials. It
// may carry one button that leads to the item's use, or to a look into a chest.
class ConsumeInfoLayer : public PlaceholderPanel {
public:
    enum Action { kNoAction, kChooseFromChest, kOpenChest, kUseItem };

    static ConsumeInfoLayer* create(int /*goodsId*/, bool /*showOwned*/) { return createRef<ConsumeInfoLayer>(); }
    const char* className() const override { return "ConsumeInfoLayer"; }
    // The delegate is handed to the chest's chooser. With preview, any action shows the contents.
    void setIsCanUse(int /*action*/, EventDelegate* /*delegate*/, bool /*preview*/) {}
};
