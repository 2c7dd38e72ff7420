#include "core/ChessLayer.h"

#include "core/Chess.h"
#include "net/WebsocketServer.h"
#include "platform/QdAVKit.h"

namespace {

// Design units that a finger may stray from its start before it drags.
constexpr int kPressSlop = 19;
constexpr int64_t kLongPress = -20;

int64_t key_time = 0; // counts up to -1, the long press
int last_x = 0;       // where the touch began
int last_y = 0;

int inLayer(float place, float layer) {
    return layer == 0 ? static_cast<int>(place) : std::max(static_cast<int>(place - layer), 0);
}

} // namespace

bool ChessLayer::init() {
    if (!YxLayer::init()) return false;
    scheduleUpdate();
    return true;
}

void ChessLayer::update(float) {
    postNetMessage();
    Chess::getInstance()->OnTimer();
    WebsocketServer::getInstance()->OnTimer();
    if (++key_time == -1) Chess::getInstance()->OnRPointerPressed(last_x, last_y);
}

void ChessLayer::postNetMessage() {
    NetMessage* message = qdavkit ? qdavkit->removeNetMessage() : nullptr;
    if (!message) return;
    Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("NET_MESSAGE_EVENT", message);
    qdavkit->employRelease(message);
}

void ChessLayer::draw(Renderer*, const Transform&, uint32_t) { Chess::getInstance()->OnPaint(); }

DPoint ChessLayer::pointOf(const Touch* touch) const {
    const Vec2 point = touch->getLocationInView();
    return {inLayer(point.x, getPositionX()), inLayer(point.y, getPositionY())};
}

bool ChessLayer::onTouchBegan(Touch* touch, Event*) {
    key_time = kLongPress;
    const DPoint point = pointOf(touch);
    Chess::getInstance()->OnPointerPressed(point.x, point.y);
    last_x = point.x;
    last_y = point.y;
    return true;
}

void ChessLayer::onTouchMoved(Touch* touch, Event*) {
    const DPoint point = pointOf(touch);
    if (std::abs(last_x - point.x) <= kPressSlop && std::abs(last_y - point.y) <= kPressSlop) return;
    key_time = 0;
    Chess::getInstance()->OnPointerPressDragged(point.x, point.y);
}

void ChessLayer::onTouchEnded(Touch* touch, Event*) {
    key_time = 0;
    const DPoint point = pointOf(touch);
    Chess::getInstance()->OnPointerReleased(point.x, point.y);
}

void ChessLayer::onTouchCancelled(Touch* touch, Event*) {
    key_time = 0;
    const DPoint point = pointOf(touch);
    Chess::getInstance()->OnPointerCancelled(point.x, point.y);
}
