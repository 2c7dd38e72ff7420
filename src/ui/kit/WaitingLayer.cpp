#include "ui/kit/WaitingLayer.h"

#include "core/ChessViewTool.h"
#include "ui/kit/Kit.h"

namespace {

constexpr float kDelay = 1;
constexpr float kSecondsPerTurn = 1.5f;
constexpr int kBlockZ = 8;

} // namespace

WaitingLayer* WaitingLayer::create(bool delayed) { return createRef<WaitingLayer>(delayed); }

bool WaitingLayer::init(bool delayed) {
    if (!YxLayer::init()) return false;
    initControl();
    if (delayed)
        scheduleOnce(&WaitingLayer::addWaitLayer, kDelay);
    else
        addWaitLayer(0);
    return true;
}

void WaitingLayer::initControl() {
    MenuItem* block = MenuItem::create([this](Ref* sender) { callBackNull(sender); });
    block->setContentSize(ChessViewTool::getInstance()->getFullSize());
    block->setPosition(ChessViewTool::getInstance()->getScreenCenterPoint());
    blockMenu = Menu::createWithItem(block);
    addChild(blockMenu, kBlockZ);
}

void WaitingLayer::addWaitLayer(float) {
    addChild(LayerColor::create(kDialogVeil));
    addCentred(this, uiPicture("new_ui/loading1.png"));
    Sprite* ring = addCentred(this, uiPicture("new_ui/loading2.png"));
    ring->runAction(RepeatForever::create(RotateBy::create(kSecondsPerTurn, 360)));
}
