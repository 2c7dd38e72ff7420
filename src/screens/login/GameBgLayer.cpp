#include "screens/login/GameBgLayer.h"

#include "ui/kit/UiParts.h"

bool GameBgLayer::init() {
    if (!Layer::init()) return false;
    uiAdd(this, uiPicture("img_ui/main/bg_max.png"), uiScreenCentre());
    return true;
}
