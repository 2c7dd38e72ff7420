#include "ui/kit/BackGroundBlur.h"

#include "ui/kit/Pictures.h"

Sprite* getBackGroundBlur() {
    constexpr Color3B kVeiled{95, 95, 95}; // as under black with an alpha of 160, which would be drawn by itself
    Sprite* backdrop = Sprite::createWithTexture(Director::getInstance()->createBlurredFrame());
    backdrop->setColor(kVeiled);
    return backdrop;
}

void addPaintedBackground(Node* screen) { addPicture(screen, "img_ui/actor_info/full_scr_bg2.png", uiScreenCentre()); }
