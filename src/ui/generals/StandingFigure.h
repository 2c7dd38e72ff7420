#pragma once

#include "ui/kit/Pictures.h"

// The sprite shows the first frame of his walk. variant: as for getActorSImgPath.
inline void showStandingFigure(Sprite* sprite, HistoryActor& general, int variant = -1) {
    Texture2D* sheet = ITools::getInstance()->getTextureWithPath(general.getActorSImgPath("mov", variant, true));
    if (!sheet) return;
    uiSetTexture(sprite, sheet);
    const float side = sprite->getContentSize().width;
    sprite->setTextureRect({0, 0, side, side});
}
