/*
 * Moves one inner node about behind a clipping window and draws bars that show how far it has
 * gone. Items live in the inner node; a second node, the cover, lies above them, hears the touches
 * and paints the bars. A touch is pressed in followBegan, becomes a drag in followMoved once
 * ScrollGesture grants it, and is let go in followEnded; from there followMotion steps what
 * movement is left, frame by frame. Drags, glides, jumps and resizes end in moveInner, which tells
 * the listener. They share `motion`, whose range must be set anew whenever the window or the inner
 * size changes, as resizeInner does.
 */
#include "engine/ScrollWidget.h"

#include <limits>

#include "engine/Director.h"
#include "engine/EventDispatcher.h"
#include "engine/ListView.h"
#include "engine/Renderer.h"
#include "engine/ScrollGesture.h"

namespace engine {
namespace {

// The shortest length keeps the bar visible over long content: a window of 100 over 1000 would
// give 10, and gets 20.
constexpr float kBarWidth = 4, kBarMargin = 2, kShortestBar = 20, kBarFadeSeconds = 0.4f;
constexpr Color4B kBarColor{235, 215, 170, 170};

// NaN is caught first because std::clamp would hand it through. 25 gives 0.25, 150 gives 1.
float share(float percent) { return std::isnan(percent) ? 0 : std::clamp(percent, 0.f, 100.f) / 100; }

} // namespace

// Passes changes among the items on to the widget. The owner is null before init sets it and after
// the widget has gone, so it is checked before use.
class ScrollWidget::Inner : public Node {
public:
    ScrollWidget* owner = nullptr;

protected:
    void onChildrenChanged() override {
        if (!owner) return;
        owner->onItemsChanged();
        // The exchange stores the new count and yields the former one. Going from 3 to 4 returns
        // here; from 3 to 2, or an unchanged count, goes on to the list.
        if (getChildrenCount() > std::exchange(count, getChildrenCount())) return;
        // A list forgets what has left while it still lives: a later item may lie at the
        // same address.
        if (const auto* list = dynamic_cast<const ListView*>(owner)) list->getItems();
    }

private:
    int count = 0;
};

class ScrollWidget::Cover : public Node {
public:
    ScrollWidget* owner = nullptr;
    RefPtr<TouchListenerOneByOne> follower;
    float shown = 0; // seconds until the scroll bar is gone

    // Opacity follows the time left: with 0.1 of the 0.4 seconds to go the bar has a quarter of
    // its colour's alpha, scaled again by the widget's own opacity.
    void draw(Renderer* renderer, const Transform& transform, uint32_t) override {
        if (shown <= 0 || !owner->scrollBarEnabled) return;
        const Size view = owner->getContentSize();
        const Size content = owner->inner->getContentSize();
        const Vec2 at = owner->inner->getPosition();
        const float part =
            std::min(shown / kBarFadeSeconds, 1.f) * static_cast<float>(owner->getDisplayedOpacity()) / 255;
        Color4B color = kBarColor;
        color.a = static_cast<uint8_t>(static_cast<float>(color.a) * part);
        if (owner->motion.vertical && content.height > view.height) {
            // The bar is to the window as the window is to the content. Window 200 over content
            // 800 gives a length of 50. At the top y is -600, the share is 1 and the bar starts at
            // 150; at the bottom y is 0 and it starts at 0. The clamp keeps it in the window
            // during a bounce.
            const float length = std::max(view.height * view.height / content.height, kShortestBar);
            const float from = std::clamp(-at.y / (content.height - view.height), 0.f, 1.f) * (view.height - length);
            renderer->drawRect(Rect(view.width - kBarWidth - kBarMargin, from, kBarWidth, length), color, transform);
        }
        if (owner->motion.horizontal && content.width > view.width) {
            const float length = std::max(view.width * view.width / content.width, kShortestBar);
            // Here x is 0 at the left end, so the bar starts at 0 there and moves right as x
            // falls.
            const float from = std::clamp(-at.x / (content.width - view.width), 0.f, 1.f) * (view.width - length);
            renderer->drawRect(Rect(from, kBarMargin, length, kBarWidth), color, transform);
        }
    }
};

ScrollWidget* ScrollWidget::create() { return createRef<ScrollWidget>(); }

ScrollWidget::ScrollWidget() { clipping = true; }

// The inner container may outlive the widget in somebody's hands.
ScrollWidget::~ScrollWidget() {
    if (inner) static_cast<Inner*>(inner)->owner = nullptr;
    // The follower's callbacks hold a bare `this`, so it must be gone before the widget is.
    if (cover) Director::getInstance()->getEventDispatcher()->removeListener(cover->follower);
}

bool ScrollWidget::init() {
    if (!Layout::init()) return false;
    auto* content = createRef<Inner>();
    content->owner = this;
    addOwnChild(content, 0);
    cover = createRef<Cover>();
    cover->owner = this;
    addOwnChild(cover, std::numeric_limits<int>::max());
    // Set only now: until then childHost answers with the widget itself and fitParts leaves the
    // inner size alone.
    inner = content;

    cover->follower = TouchListenerOneByOne::create();
    cover->follower->onTouchBegan = [this](Touch* touch, Event*) { return followBegan(touch); };
    cover->follower->onTouchMoved = [this](Touch* touch, Event*) { followMoved(touch); };
    cover->follower->onTouchEnded = [this](Touch*, Event*) { followEnded(); };
    cover->follower->onTouchCancelled = [this](Touch*, Event*) { followEnded(); };
    Director::getInstance()->getEventDispatcher()->addListener(cover->follower, cover);
    setTouchEnabled(true);
    // Carries the default direction into the two axis flags of the motion, which nothing has set
    // from it yet.
    setDirection(direction);
    return true;
}

void ScrollWidget::setDirection(Direction value) {
    direction = value;
    motion.horizontal = value == Direction::HORIZONTAL || value == Direction::BOTH;
    motion.vertical = value == Direction::VERTICAL || value == Direction::BOTH;
    onItemsChanged();
}

// --- sizes and places -----------------------------------------------------------

void ScrollWidget::fitParts() {
    Layout::fitParts();
    // The layout may be fitted while init is still under way and there is no inner container.
    if (inner) resizeInner();
}

// The wish is kept apart from the size in use. A wish of 300 in a window of 400 gives 400; when
// the window shrinks to 200 the 300 comes back.
void ScrollWidget::setInnerContainerSize(const Size& size) {
    wishedInner = size;
    resizeInner();
}

void ScrollWidget::resizeInner() {
    const Size view = getContentSize();
    const Size size(std::max(wishedInner.width, view.width), std::max(wishedInner.height, view.height));
    const Size former = inner->getContentSize();
    if (size == former && view == window) return;
    // How far the view is from the top, by the former sizes, so it must be read before `window`
    // and the inner size change. Window 200, content 500 and y -250 give 50; if the content grows
    // to 800, the new y is 50 + 200 - 800 = -550, again 50 from the top at -600.
    const float fromTop = inner->getPositionY() + former.height - window.height;
    window = view;
    inner->setContentSize(size);
    // The range comes before the clamp, which would otherwise hold the new position to the old
    // ends.
    motion.setRange(view, size);
    moveInner(motion.clamp(Vec2(inner->getPositionX(), fromTop + view.height - size.height)));
}

const Size& ScrollWidget::getInnerContainerSize() const {
    settleNow();
    return inner->getContentSize();
}

// Takes the position as it is, without clamping, and ends any glide that would carry the container
// off again.
void ScrollWidget::setInnerContainerPosition(const Vec2& position) {
    settle();
    motion.stop();
    moveInner(position);
}

const Vec2& ScrollWidget::getInnerContainerPosition() const {
    settleNow();
    return inner->getPosition();
}

// A move to the same place tells nothing. The position is set before the event, so the listener
// reads the new one.
void ScrollWidget::moveInner(const Vec2& position) {
    if (inner->getPosition() == position) return;
    inner->setPosition(position);
    tell(EventType::CONTAINER_MOVED);
}

// The listener may drop the last reference to the widget or put another callback in place of the
// running one; the two copies keep both alive through the call. They end with it, so a caller that
// goes on using the widget needs a hold of its own, as in followMoved.
void ScrollWidget::tell(EventType type) {
    if (!scrollCallback) return;
    const RefPtr<Node> keep(this);
    const Callback callback = scrollCallback;
    callback(this, type);
}

// Turned round because the top is the minimum: with a minimum of -600, 0 percent gives -600, 25
// gives -450 and 100 gives 0. The other axis stays where it is.
Vec2 ScrollWidget::atVertical(float percent) const {
    settleNow();
    return {inner->getPositionX(), motion.getMinimum().y * (1 - share(percent))};
}

// Not turned round, since the left end is 0: with a minimum of -400, 50 percent gives -200.
Vec2 ScrollWidget::atHorizontal(float percent) const {
    settleNow();
    return {motion.getMinimum().x * share(percent), inner->getPositionY()};
}

void ScrollWidget::jumpToTop() { jumpToPercentVertical(0); }
void ScrollWidget::jumpToBottom() { jumpToPercentVertical(100); }
void ScrollWidget::jumpToLeft() { jumpToPercentHorizontal(0); }
void ScrollWidget::jumpToRight() { jumpToPercentHorizontal(100); }
void ScrollWidget::jumpToPercentVertical(float percent) { setInnerContainerPosition(atVertical(percent)); }
void ScrollWidget::jumpToPercentHorizontal(float percent) { setInnerContainerPosition(atHorizontal(percent)); }
void ScrollWidget::scrollToTop(float seconds, bool attenuated) { scrollToPercentVertical(0, seconds, attenuated); }
void ScrollWidget::scrollToBottom(float seconds, bool attenuated) { scrollToPercentVertical(100, seconds, attenuated); }
void ScrollWidget::scrollToLeft(float seconds, bool attenuated) { scrollToPercentHorizontal(0, seconds, attenuated); }
void ScrollWidget::scrollToRight(float seconds, bool attenuated) {
    scrollToPercentHorizontal(100, seconds, attenuated);
}

void ScrollWidget::scrollToPercentVertical(float percent, float seconds, bool attenuated) {
    glideInner(atVertical(percent), seconds, attenuated);
}

void ScrollWidget::scrollToPercentHorizontal(float percent, float seconds, bool attenuated) {
    glideInner(atHorizontal(percent), seconds, attenuated);
}

// No time, or a negative one, makes it a jump. Otherwise the motion only holds the path, and
// runMotion brings the frames that walk it.
void ScrollWidget::glideInner(const Vec2& position, float seconds, bool attenuated) {
    if (seconds <= 0) return setInnerContainerPosition(position);
    motion.glideTo(inner->getPosition(), position, seconds, attenuated);
    runMotion();
}

void ScrollWidget::stopAutoScroll() { motion.stop(); }

// --- motion -----------------------------------------------------------------------

void ScrollWidget::runMotion() {
    // Refills the bar's time, so it stands at full strength from the first frame.
    cover->shown = kBarFadeSeconds;
    if (!isScheduled(&ScrollWidget::followMotion)) schedule(&ScrollWidget::followMotion);
}

void ScrollWidget::onEnter() {
    Layout::onEnter();
    // Picks up a motion that was still under way when the widget came on stage.
    if (motion.isMoving()) runMotion();
}

void ScrollWidget::followMotion(float delta) {
    // Both are noted before the step, because the events below mark a change: BOUNCE when this
    // step leaves the range, AUTOSCROLL_ENDED when the motion was running and now is not.
    const bool moved = motion.isMoving();
    const bool inside = motion.clamp(inner->getPosition()) == inner->getPosition();
    if (motion.isActive()) {
        cover->shown = kBarFadeSeconds;
        moveInner(motion.step(delta, inner->getPosition()));
    } else {
        // With nothing left to move, the frames go on only to fade the bar, then the schedule ends
        // itself.
        cover->shown -= delta;
        if (cover->shown <= 0) unschedule(&ScrollWidget::followMotion);
    }
    if (!moved) return;
    if (inside && motion.clamp(inner->getPosition()) != inner->getPosition()) tell(EventType::BOUNCE);
    if (!motion.isMoving()) tell(EventType::AUTOSCROLL_ENDED);
}

bool ScrollWidget::followBegan(Touch* touch) {
    if (!isTouchEnabled() || !isEnabled() || direction == Direction::NONE || !isVisibleInTree()) return false;
    if (!hitTest(touch->getLocation())) return false;
    const RefPtr<Node> keep(this);
    settle();
    tapTold = false;
    // Measured in the widget's space, which stays put while the inner container moves under the
    // finger.
    motion.press(convertTouchToNodeSpace(touch));
    // Only enters the widget as a candidate, with the axes it can scroll; who gets the touch is
    // settled by take() in followMoved.
    ScrollGesture::of(touch).addScroller(this, motion.horizontal, motion.vertical, isSwallowTouches());
    return true;
}

// Up to three events can be told on the way, and the widget is used between them, hence the hold.
void ScrollWidget::followMoved(Touch* touch) {
    const RefPtr<Node> keep(this);
    const Vec2 point = convertTouchToNodeSpace(touch);
    if (!motion.isDragging()) {
        // Until the gesture is granted nothing scrolls, and each further move asks again.
        if (!ScrollGesture::of(touch).take(this)) return;
        // Runs once for each drag, as isDragging() holds from then on. SCROLLING_BEGAN is told
        // before the drag's first move of the container.
        cancelPress();
        motion.startDrag(point);
        runMotion();
        tell(EventType::SCROLLING_BEGAN);
    }
    moveInner(motion.drag(point, inner->getPosition()));
}

void ScrollWidget::followEnded() {
    // Read before lift() ends the drag. A touch that never became one tells no SCROLLING_ENDED.
    const bool dragged = motion.isDragging();
    motion.lift(inner->getPosition());
    if (motion.isMoving()) runMotion();
    if (dragged) tell(EventType::SCROLLING_ENDED);
}

bool ScrollWidget::opensTouchesAt(const Vec2& world) const { return hitTest(world); }

void ScrollWidget::copyFrom(const Widget* widget) {
    const auto* model = static_cast<const ScrollWidget*>(widget);
    setDirection(model->direction);
    motion.bounce = model->motion.bounce;
    scrollBarEnabled = model->scrollBarEnabled;
    scrollCallback = model->scrollCallback;
    Layout::copyFrom(model);
    // Comes after the layout is copied, and copies the wish, not the fitted size, so the clone can
    // still shrink to it.
    setInnerContainerSize(model->wishedInner);
}

} // namespace engine
