/*
 * Shows a container node through a window of viewSize and moves it by touch or by call. Touches
 * first compete through ScrollGesture; the winner feeds ScrollMotion, which computes offsets that
 * moveContainer applies and reports to the delegate. followMotion runs each frame while the motion
 * is active, to sample the finger's speed and to carry out glides and coasting. Offsets are the
 * container's position in the view's own space.
 */
#include "engine/ScrollView.h"

#include "engine/Director.h"
#include "engine/EventDispatcher.h"
#include "engine/Renderer.h"
#include "engine/ScrollGesture.h"

namespace engine {

constexpr float kOffsetSeconds = 0.15f; // of an animated move

ScrollView* ScrollView::create(const Size& viewSize, Node* container) {
    return createRef<ScrollView>(viewSize, container);
}

ScrollView::ScrollView() { setAnchorPoint(Vec2(0, 0)); }

// The listener's callbacks hold a bare this, so it must not outlive the view. It is null if init
// failed early.
ScrollView::~ScrollView() {
    if (listener) Director::getInstance()->getEventDispatcher()->removeListener(listener);
}

bool ScrollView::init(const Size& size, Node* node) {
    if (!Layer::init()) return false;
    setContainer(node ? node : Node::create());
    setViewSize(size);
    // Passes the current direction on to motion, which has defaults of its own.
    setDirection(direction);
    listener = TouchListenerOneByOne::create();
    listener->setSwallowTouches(true);
    listener->onTouchBegan = [this](Touch* touch, Event* event) { return onTouchBegan(touch, event); };
    listener->onTouchMoved = [this](Touch* touch, Event* event) { onTouchMoved(touch, event); };
    listener->onTouchEnded = [this](Touch* touch, Event* event) { onTouchEnded(touch, event); };
    listener->onTouchCancelled = [this](Touch* touch, Event* event) { onTouchCancelled(touch, event); };
    Director::getInstance()->getEventDispatcher()->addListener(listener, this);
    return true;
}

void ScrollView::setViewSize(const Size& size) {
    viewSize = size;
    // The Node version, because setContentSize of this class resizes the container.
    Node::setContentSize(size);
}

void ScrollView::setContainer(Node* node) {
    // Null is ignored, so once there is a container there always is one, as getContentOffset
    // needs.
    if (!node || node == container) return;
    if (container) container->removeFromParent();
    container = nullptr;
    node->setIgnoreAnchorPointForPosition(false);
    // Anchored at the lower left, so that its position is the offset ScrollMotion's range is made
    // for.
    node->setAnchorPoint(Vec2(0, 0));
    addOwnChild(node, 0);
    container = node;
}

void ScrollView::setContentSize(const Size& size) {
    if (container)
        container->setContentSize(size);
    else
        Node::setContentSize(size);
}

void ScrollView::setDirection(Direction value) {
    direction = value;
    motion.horizontal = value == Direction::HORIZONTAL || value == Direction::BOTH;
    motion.vertical = value == Direction::VERTICAL || value == Direction::BOTH;
}

// --- offset -------------------------------------------------------------------------

Vec2 ScrollView::minContainerOffset() const {
    // A range of its own leaves the state of motion alone. A view 300 high with content of 1000
    // gives a y of -700.
    ScrollMotion range;
    range.setRange(viewSize, getContentSize());
    return range.getMinimum();
}

Vec2 ScrollView::maxContainerOffset() const {
    ScrollMotion range;
    range.setRange(viewSize, getContentSize());
    return range.getMaximum();
}

Vec2 ScrollView::getContentOffset() const { return container->getPosition(); }

// The offset is taken as given, without clamping it to the minimum and maximum.
void ScrollView::setContentOffset(const Vec2& offset, bool animated) {
    if (animated) return setContentOffsetInDuration(offset, kOffsetSeconds);
    motion.stop();
    moveContainer(offset);
}

void ScrollView::setContentOffsetInDuration(const Vec2& offset, float seconds) {
    if (seconds <= 0) return setContentOffset(offset);
    motion.glideTo(getContentOffset(), offset, seconds, false);
    runMotion();
}

// The delegate may let go of the view, so keep holds it through the callback. The view may be gone
// once this returns, hence callers do it as their last step.
void ScrollView::moveContainer(const Vec2& offset) {
    const RefPtr<Node> keep(this);
    container->setPosition(offset);
    onScrolled();
}

void ScrollView::onScrolled() {
    if (delegate) delegate->scrollViewDidScroll(this);
}

void ScrollView::runMotion() {
    if (!isScheduled(&ScrollView::followMotion)) schedule(&ScrollView::followMotion);
}

void ScrollView::onEnter() {
    Layer::onEnter();
    // A glide begun before the view entered gets its frames from here on.
    if (motion.isMoving()) runMotion();
}

void ScrollView::followMotion(float delta) {
    // Ends its own schedule in the first frame that finds the motion at rest.
    if (!motion.isActive()) return unschedule(&ScrollView::followMotion);
    // Taken anew each frame, since the content may change its size while it moves.
    motion.setRange(viewSize, getContentSize());
    const Vec2 offset = motion.step(delta, getContentOffset());
    // During a drag step returns the offset unchanged, so only onTouchMoved moves the container
    // then.
    if (offset != getContentOffset()) moveContainer(offset);
}

// --- touch --------------------------------------------------------------------------

bool ScrollView::opensTouchesAt(const Vec2& world) const {
    return Rect({}, viewSize).containsPoint(convertToNodeSpace(world));
}

bool ScrollView::onTouchBegan(Touch* touch, Event*) {
    dragged = false;
    if (!touchEnabled || !isVisibleInTree() || !opensTouchesAt(touch->getLocation())) return false;
    // Stops any coasting or glide under the finger. The point is in the view's space, not the
    // container's, which moves along with the finger.
    motion.press(convertTouchToNodeSpace(touch));
    // Has to happen at the start of the touch, since take refuses a scroller that is not on the
    // list.
    ScrollGesture::of(touch).addScroller(this, motion.horizontal, motion.vertical, listener->isSwallowTouches());
    return true;
}

void ScrollView::onTouchMoved(Touch* touch, Event*) {
    const Vec2 point = convertTouchToNodeSpace(touch);
    motion.setRange(viewSize, getContentSize());
    if (!motion.isDragging()) {
        // Until the touch is won nothing moves, and presses inside the view stay alive.
        if (!ScrollGesture::of(touch).take(this)) return;
        dragged = true;
        motion.startDrag(point);
        runMotion();
    }
    moveContainer(motion.drag(point, getContentOffset()));
}

// Runs for ended and cancelled touches alike, also without a drag, so content stopped beyond an
// end still springs back.
void ScrollView::lift() {
    motion.setRange(viewSize, getContentSize());
    motion.lift(getContentOffset());
    if (motion.isMoving()) runMotion();
}

void ScrollView::onTouchEnded(Touch*, Event*) { lift(); }

void ScrollView::onTouchCancelled(Touch*, Event*) { lift(); }

// --- look ---------------------------------------------------------------------------

Rect ScrollView::getViewRect() const { return getNodeToWorldTransform().apply(Rect({}, viewSize)); }

// Compares the two boxes in world space only; whether the node is hidden or covered plays no part.
bool ScrollView::isNodeVisible(const Node* node) const {
    const Rect box = node->getNodeToWorldTransform().apply(Rect({}, node->getContentSize()));
    return getViewRect().intersectsRect(box);
}

void ScrollView::visit(Renderer* renderer, const Transform& parentTransform, uint32_t flags) {
    // Leaves before the clip is pushed, so that each push meets its pop.
    if (!isVisible()) return;
    if (!clipping) return Layer::visit(renderer, parentTransform, flags);
    // viewSize is in the view's own space, hence the view's transform on top of the parent's.
    renderer->pushClipRect(Rect({}, viewSize), parentTransform * getNodeToParentTransform());
    Layer::visit(renderer, parentTransform, flags);
    renderer->popClip();
}

} // namespace engine
