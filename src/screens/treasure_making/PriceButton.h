// The confirm button that the wash and artifice panes bring themselves: a word, and the price beside it.
#pragma once

#include "ui/kit/Buttons.h"

struct PriceButton {
    PictureButton* button = nullptr;
    Label* amount = nullptr;
};

// At the foot of the pane, under a divider. The icon is that of what is paid with.
PriceButton addPriceButton(Node* pane, const char* wordPicture, Sprite* icon, std::function<void()> onTap);
Sprite* priceIcon(int goodsId);
