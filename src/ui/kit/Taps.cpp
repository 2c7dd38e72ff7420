#include "ui/kit/Taps.h"

#include "data/GameIds.h"

namespace {

bool covers(const Node* node, const Vec2& world) {
    return node->getBoundingBox().containsPoint(node->getParent()->convertToNodeSpace(world));
}

} // namespace

bool isTouched(const Node* node, const Touch* touch) { return covers(node, touch->getLocation()); }

bool isDragged(const Touch* touch) {
    const Vec2 way = touch->getLocation() - touch->getStartLocation();
    return std::abs(way.x) > kDragSlop || std::abs(way.y) > kDragSlop;
}

void listenToTaps(Node* node, std::function<void(Touch*)> onTap) {
    // A drag that comes back to its start is still a drag.
    const auto wasDragged = std::make_shared<bool>();
    TouchListenerOneByOne* listener = TouchListenerOneByOne::create();
    listener->onTouchBegan = [node, wasDragged](Touch*, Event*) {
        *wasDragged = false;
        return node->isVisibleInTree();
    };
    listener->onTouchMoved = [wasDragged](Touch* touch, Event*) { *wasDragged |= isDragged(touch); };
    listener->onTouchEnded = [wasDragged, onTap = std::move(onTap)](Touch* touch, Event*) {
        if (!*wasDragged && !isDragged(touch)) onTap(touch);
    };
    Director::getInstance()->getEventDispatcher()->addListener(listener, node);
}

void listenToPresses(Node* node, std::function<bool(const Touch*)> covers, std::function<void(bool)> onPress) {
    TouchListenerOneByOne* listener = TouchListenerOneByOne::create();
    listener->onTouchBegan = [node, covers = std::move(covers), onPress](Touch* touch, Event*) {
        const bool pressed = node->isVisibleInTree() && covers(touch);
        if (pressed) onPress(true);
        return pressed;
    };
    listener->onTouchMoved = [onPress](Touch* touch, Event*) {
        if (isDragged(touch)) onPress(false);
    };
    listener->onTouchEnded = listener->onTouchCancelled = [onPress](Touch*, Event*) { onPress(false); };
    Director::getInstance()->getEventDispatcher()->addListener(listener, node);
}

void closeOnTapOutside(Node* dialog, Node* panel, std::function<void()> close) {
    // The panel hears before the dialog, which swallows.
    listenToTaps(panel, [dialog, panel, close = std::move(close)](Touch* touch) {
        if (covers(panel, touch->getStartLocation())) return;
        if (close) return close();
        PlayEffect(kCloseSound);
        dialog->removeFromParent();
    });
}
