#include "core/VxGoodsSprite.h"

#include "core/ChessFile.h"
#include "model/History.h"
#include "net/ITools.h"

namespace {

constexpr const char* kItemGround = "img_ui/bg_frame/eq_frame60/eq_frame60_1.png";
constexpr const char* kBattleItemGround = "img_ui/bg_frame/war_item60.png";
constexpr const char* kFirstIcon = "img/Items/1.png";
constexpr float kGroundPlace = 20;
constexpr float kEdge = 15;

Texture2D* textureOf(const char* picture) {
    return Director::getInstance()->getTextureCache()->addImage(getRespath(picture, 0, 1));
}

} // namespace

void VxGoodsSprite::onInit() {
    initDataDriven();
    background.setValue(data.background);
    background.onValueChanged();
    goodsId.setValue(data.goodsId);
    goodsId.onValueChanged();
}

void VxGoodsSprite::initDataDriven() {
    background.onValueChangedFunc = [this] { updateBgSpriteShow(); };
    goodsId.onValueChangedFunc = [this] { updateSpriteShow(); };
}

Sprite* VxGoodsSprite::updateBgSpriteShow() {
    if (!bgSprite) {
        bgSprite = Sprite::create(getRespath(kItemGround, 0, 1));
        bgSprite->setAnchorPoint(0.5f, 0.5f);
        bgSprite->setPosition(kGroundPlace, kGroundPlace);
        addChild(bgSprite);
    }
    if (background.getValue() == VxBgType::ITEM) bgSprite->setTexture(textureOf(kItemGround));
    if (background.getValue() == VxBgType::BATTLE_ITEM) bgSprite->setTexture(textureOf(kBattleItemGround));
    return bgSprite;
}

void VxGoodsSprite::updateSpriteShow() {
    if (!itemSprite) {
        Sprite* ground = bgSprite ? bgSprite : updateBgSpriteShow();
        const Size size = ground->getContentSize();
        itemSprite = ITools::getInstance()->getSpriteWithPath(kFirstIcon);
        itemSprite->setAnchorPoint(0.5f, 0.5f);
        itemSprite->setNormalizedPosition({0.5f, 0.5f});
        itemSprite->setContentSize(size.width - kEdge, size.height - kEdge);
        ground->addChild(itemSprite);
    }
    itemSprite->setTexture(history->getGoodsTexture(goodsId.getValue()));
}
