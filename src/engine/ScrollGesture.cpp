/*
 * Decides which scroller gets a touch that several nodes watch. Presses and scrollers sign up
 * first, then each scroller asks take as the finger moves. Once one succeeds it is the owner, and
 * the others are refused until another touch starts a fresh gesture.
 */
#include "engine/ScrollGesture.h"

#include "engine/Director.h"
#include "engine/EventDispatcher.h"
#include "engine/ScrollMotion.h"
#include "engine/Widget.h"

namespace engine {
namespace {

// A node counts as inside itself.
bool isInside(const Node* node, const Node* outer) {
    while (node && node != outer) node = node->getParent();
    return node != nullptr;
}

} // namespace

ScrollGesture& ScrollGesture::of(Touch* touch) {
    static ScrollGesture present;
    if (present.touch.get() != touch) {
        present = ScrollGesture();
        present.touch = touch;
    }
    return present;
}

void ScrollGesture::addPress(Widget* widget) { presses.emplace_back(widget); }

void ScrollGesture::addScroller(Node* scroller, bool horizontal, bool vertical, bool keepsTouches) {
    scrollers.push_back({scroller, horizontal, vertical, keepsTouches});
}

// A move of (3, -12) reaches 12 for a vertical scroller and 3 for a horizontal one.
float ScrollGesture::reachOf(const Scroller& scroller) const {
    const Vec2 moved = touch->getLocation() - touch->getStartLocation();
    return std::max(scroller.horizontal ? std::abs(moved.x) : 0, scroller.vertical ? std::abs(moved.y) : 0);
}

bool ScrollGesture::take(Node* scroller) {
    if (owner) return owner == scroller;
    const auto own =
        std::find_if(scrollers.begin(), scrollers.end(), [&](const Scroller& s) { return s.node == scroller; });
    if (own == scrollers.end()) return false;
    const float reach = reachOf(*own);
    if (reach <= kDragSlop) return false;
    for (const Scroller& inner : scrollers) {
        if (inner.node == scroller || !inner.node || !isInside(inner.node, scroller)) continue;
        const float innerReach = reachOf(inner);
        // With a move of (12, 8) a horizontal inner list holds back its vertical parent, 12
        // against 8. At equal reach the inner one wins only if it keeps touches.
        if (innerReach > kDragSlop && (innerReach > reach || (innerReach == reach && inner.keepsTouches))) return false;
    }
    // Set before the cancelling, so that callbacks already find the touch taken.
    owner = scroller;
    const auto cancelled = presses; // callbacks may press and release what they like
    for (const Weak<Widget>& press : cancelled)
        if (press && press != scroller && isInside(press, scroller)) press->cancelPress();
    Director::getInstance()->getEventDispatcher()->cancelSwallowersIn(scroller);
    return true;
}

} // namespace engine
