#include "ui/kit/BackGroundBlur.h"

Sprite* getBackGroundBlur() {
    constexpr Color4B kVeil{0, 0, 0, 160};
    Sprite* backdrop = Sprite::createWithTexture(Director::getInstance()->createBlurredFrame());
    backdrop->addChild(LayerColor::create(kVeil));
    return backdrop;
}
