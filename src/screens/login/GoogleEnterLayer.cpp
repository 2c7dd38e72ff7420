/*
 * Fades in a black background with two sign-in pictures from a scene file. Either one starts the
 * login of AndroidChannelTool with its own kind, 0 or 1, and this layer as the caller. Without a
 * "bg" node the pictures get no action.
 */
#include "screens/login/GoogleEnterLayer.h"

#include "platform/AndroidChannelTool.h"

bool GoogleEnterLayer::init() {
    if (!Layer::init()) return false;
    initElemShow();
    return true;
}

void GoogleEnterLayer::onEnter() {
    YxLayer::onEnter();
    runFadeInAction(this);
}

void GoogleEnterLayer::initElemShow() {
    addBlackBackground();
    initCsbNodeAndAction("GoogleEnterNode.csb");
    background = csbRoot ? csbRoot->getChildByName("bg") : nullptr;
    addSignIn("img_google", 0);
    addSignIn("img_facebook", 1);
}

void GoogleEnterLayer::addSignIn(const char* name, int kind) {
    if (!background) return;
    addBtnEvent(background->getChildByName<ImageView>(name), ButtonClickEffect::SCALE,
                [this, kind] { AndroidChannelTool::getInstance()->startGoogleGameLogin(this, kind); });
}
