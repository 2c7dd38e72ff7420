#include "ui/kit/BackGroundBlur.h"

#include "ui/kit/Pictures.h"

Sprite* getBackGroundBlur() {
    constexpr Color4B kVeil{0, 0, 0, 160};
    Sprite* backdrop = Sprite::createWithTexture(Director::getInstance()->createBlurredFrame());
    backdrop->addChild(LayerColor::create(kVeil));
    return backdrop;
}

void addPaintedBackground(Node* screen) { addPicture(screen, "img_ui/actor_info/full_scr_bg2.png", uiScreenCentre()); }
