/*
 * Puts one picture in the middle of the screen, with no touches or timers.
 */
#include "screens/login/GameBgLayer.h"

#include "ui/kit/Kit.h"

bool GameBgLayer::init() {
    if (!Layer::init()) return false;
    addPicture(this, "img_ui/main/bg_max.png", uiScreenCentre());
    return true;
}
