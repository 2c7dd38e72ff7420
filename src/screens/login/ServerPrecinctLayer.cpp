#include "screens/login/ServerPrecinctLayer.h"

#include "core/ChessSound.h"
#include "core/Texts.h"
#include "model/History.h"
#include "model/LoginInfo.h"
#include "net/ServerTool.h"
#include "screens/login/ServerPrecinctTableView.h"
#include "ui/kit/Kit.h"

bool ServerPrecinctLayer::init(EventDelegate* delegate) {
    if (!Layer::init()) return false;
    opener = delegate;
    initControl();
    return true;
}

void ServerPrecinctLayer::initControl() {
    panel = addPicture(this, "img_ui/login/bg5.png", uiScreenCentre());
    const Size size = panel->getContentSize();
    const Vec2 middle(size.width / 2, size.height / 2);
    addLabel(panel, LL("fuwuqiliebiao"), {.size = 20, .color = {255, 205, 11}}, {100, size.height - 26});
    addLastServer();
    addPicture(panel, "img_ui/login/line3.png", middle);
    list = ServerPrecinctTableView::create(this);
    list->setPosition(middle);
    panel->addChild(list);
}

void ServerPrecinctLayer::addLastServer() {
    Sprite* bar = addPicture(panel, "img_ui/login/bg6.png", {panel->getContentSize().width / 2, -46});
    const Vec2 middle(bar->getContentSize().width / 2, bar->getContentSize().height / 2);
    addLabel(bar, LL("shangcidenglufuwuqi"), {.size = 22}, {125, middle.y});
    const std::string name = ServerTool::getInstance()->getServerNameById(history->loginInfo->getCurLoginSerVers());
    namedLabels["nameLab"] = addLabel(bar, name, {.size = 20}, middle);
    namedLabels["nameLab"]->setColor({120, 212, 252});
}

void ServerPrecinctLayer::updateRTDate(int serverId) {
    PlayEffect(0);
    if (EventDelegate* waiting = opener) waiting->updateRTDate(serverId);
    removeFromParent();
}

bool ServerPrecinctLayer::onTouchBegan(Touch* touch, Event*) {
    const Vec2 point = panel->convertToNodeSpace(touch->getLocation());
    isCloseArmed =
        Rect(Vec2(), panel->getContentSize()).containsPoint(point) && list->itemAt(touch) == ListLayer::kNoItem;
    return true;
}

void ServerPrecinctLayer::onTouchEnded(Touch*, Event*) {
    if (!isCloseArmed) return;
    if (EventDelegate* waiting = opener) waiting->updateState();
    removeFromParent();
}
