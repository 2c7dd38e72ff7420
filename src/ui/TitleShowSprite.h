// Placeholder
#pragma once

#include "core/YxSprite.h"

// The bar at the top of a screen: the balances and the way back.
class TitleShowSprite : public YxSprite {
public:
    void setVipRedVisiable(bool) {}
};
