#include "core/YxLayer.h"

#include "core/ChessViewTool.h"
#include "core/NodeTouches.h"
#include "data/FunctionConst.h"
#include "platform/AndroidChannelTool.h"
#include "ui/dialogs/ExitGameLayer.h"
#include "ui/kit/BackGroundBlur.h"

namespace {

constexpr int kKeyPriority = 1;
constexpr Color4B kBlackVeil{0, 0, 0, 150};

Vec2 screenCentre() { return ChessViewTool::getInstance()->getScreenCenterPoint(); }

// Every living layer hears the key. The channel's own dialog is not in our scene, so the
// release itself must tell whether somebody has asked.
void askChannel(const Event* release) {
    static Weak<const Event> asked;
    if (release && asked.get() == release) return;
    asked = Weak<const Event>(release);
    AndroidChannelTool::getInstance()->yijieExitGame();
}

} // namespace

YxLayer::YxLayer(bool touchable) {
    if (touchable) touchListener = listenToTouches(this, true);
    keyboardListener = KeyboardListener::create();
    keyboardListener->onKeyReleased = [this](int keyCode, Event* event) { onKeyReleased(keyCode, event); };
    Director::getInstance()->getEventDispatcher()->addListener(keyboardListener, kKeyPriority);
}

YxLayer::~YxLayer() {
    EventDispatcher* dispatcher = Director::getInstance()->getEventDispatcher();
    if (touchListener) dispatcher->removeListener(touchListener);
    dispatcher->removeListener(keyboardListener);
}

void YxLayer::onEnter() {
    Layer::onEnter();
    enteredScene();
}

void YxLayer::onExit() {
    Layer::onExit();
    leftScene();
}

bool YxLayer::onTouchBegan(Touch*, Event*) { return true; }
void YxLayer::onTouchMoved(Touch*, Event*) {}
void YxLayer::onTouchEnded(Touch*, Event*) {}

void YxLayer::onKeyReleased(int keyCode, Event* event) {
    if (keyCode == KEY_BACK) {
        const bool channelAsks = funConst && funConst->YijieChannel && !funConst->DouyinChannel;
        if (channelAsks)
            askChannel(event);
        else
            ExitGameLayer::ask();
    }
    Layer::onKeyReleased(keyCode, event);
}

void YxLayer::setSwallow(bool on) {
    if (touchListener) touchListener->setSwallowTouches(on);
}

void YxLayer::placeLayout(Node* root) {
    root->setAnchorPoint(0.5f, 0.5f);
    root->setPosition(screenCentre());
}

void YxLayer::addBlurBackground() {
    blurBackground = getBackGroundBlur();
    blurBackground->setContentSize(ChessViewTool::getInstance()->getFullSize());
    blurBackground->setAnchorPoint(0.5f, 0.5f);
    blurBackground->setPosition(screenCentre());
    addChild(blurBackground);
}

void YxLayer::addBlackBackground() {
    blackBackground = LayerColor::create(kBlackVeil);
    addChild(blackBackground);
}
