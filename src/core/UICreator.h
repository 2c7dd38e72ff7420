#pragma once

#include "core/IArchitecture.h"
#include "core/VxGoodsSprite.h"

// Makes widgets from their data records. Reached through the architecture.
class UICreator : public IUtility {
public:
    VxGoodsSprite* createVxGoodsSprite(const VxGoodsSpriteData& data) { return VxGoodsSprite::create(data); }
};
