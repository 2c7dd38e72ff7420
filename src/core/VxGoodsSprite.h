#pragma once

#include "core/DataDrivenValue.h"
#include "core/IVxUI.h"

// The ground under an item's icon.
enum class VxBgType { ITEM, BATTLE_ITEM };

struct VxGoodsSpriteData {
    int goodsId = 0;
    VxBgType background = VxBgType::ITEM;
};

// An item's icon on its ground, shown anew when its values say so. UICreator makes it.
class VxGoodsSprite : public IVxUI<VxGoodsSprite, VxGoodsSpriteData> {
public:
    explicit VxGoodsSprite(const VxGoodsSpriteData& data) : IVxUI(data) {}

    DataDrivenValue<int> goodsId;
    DataDrivenValue<VxBgType> background;

protected:
    void onInit() override;

private:
    void initDataDriven();
    Sprite* updateBgSpriteShow();
    void updateSpriteShow();

    Sprite* bgSprite = nullptr;
    Sprite* itemSprite = nullptr;
};
