/*
 * Turns the dispatcher's touches into presses, clicks and taps, and keeps a widget's look, size
 * and copies consistent. A touch that passes takesTouchAt sets pressed, and the later events of
 * that touch count only while it is set. A release inside reports ENDED, then runs the click
 * listener, then onTapped, which climbs the parents. Changes of look end in onLookChanged, and
 * changes of size in adapt and fitParts, where derived classes do their part. clone builds a fresh
 * widget and fills it from the model.
 */
#include "engine/Widget.h"

#include <typeinfo>

#include "engine/Director.h"
#include "engine/EventDispatcher.h"
#include "engine/ScrollGesture.h"
#include "engine/Sprite.h"

namespace engine {
namespace {

// Leaves the content size out: cloneNode sets it for plain nodes, while copyFrom rebuilds it for
// widgets from the wished size.
void copyNode(const Node* model, Node* copy) {
    copy->setName(model->getName());
    copy->setTag(model->getTag());
    copy->setLocalZOrder(model->getLocalZOrder());
    copy->setUserData(model->getUserData());
    copy->setUserObject(model->getUserObject());
    copy->setAnchorPoint(model->getAnchorPoint());
    copy->setIgnoreAnchorPointForPosition(model->isIgnoreAnchorPointForPosition());
    copy->setPosition(model->getPosition());
    if (model->isPositionNormalized()) copy->setNormalizedPosition(model->getNormalizedPosition());
    copy->setScale(model->getScaleX(), model->getScaleY());
    copy->setRotation(model->getRotation());
    copy->setSkewX(model->getSkewX());
    copy->setSkewY(model->getSkewY());
    copy->setOpacity(model->getOpacity());
    copy->setColor(model->getColor());
    copy->setCascadeOpacityEnabled(model->isCascadeOpacityEnabled());
    copy->setCascadeColorEnabled(model->isCascadeColorEnabled());
    if (!model->isVisible()) copy->setVisible(false);
    if (model->getShading() == Shading::CUSTOM)
        copy->setShader(model->getShader());
    else if (model->getShading() != copy->getShading())
        copy->setShading(model->getShading());
}

void copyChildren(const Node* model, Node* copy);

Node* cloneNode(const Node* model) {
    // A widget copies its own children in clone, so it must not reach copyChildren below, which
    // would add them twice.
    if (const auto* widget = dynamic_cast<const Widget*>(model)) return widget->clone();
    Node* copy = nullptr;
    // Compares the exact type: a class derived from Sprite or Node would lose its own state as a
    // plain copy, so it falls through to nullptr.
    if (typeid(*model) == typeid(Sprite)) {
        const auto* sprite = static_cast<const Sprite*>(model);
        Sprite* picture = sprite->getTexture()
                              ? Sprite::createWithTexture(sprite->getTexture(), sprite->getTextureRect())
                              : Sprite::create();
        picture->setFlippedX(sprite->isFlippedX());
        picture->setFlippedY(sprite->isFlippedY());
        copy = picture;
    } else if (typeid(*model) == typeid(Node)) {
        copy = Node::create();
    } else {
        // copyChildren then skips this node together with all that lies under it.
        return nullptr;
    }
    copy->setContentSize(model->getContentSize());
    copyNode(model, copy);
    copyChildren(model, copy);
    return copy;
}

void copyChildren(const Node* model, Node* copy) {
    for (const Node* child : model->getChildren())
        if (Node* twin = cloneNode(child)) copy->addChild(twin, child->getLocalZOrder());
}

bool ancestorsEnabled(const Node* node) {
    // Starts at the parent, since takesTouchAt checks the widget's own flag. Plain nodes in
    // between are passed over.
    for (node = node->getParent(); node; node = node->getParent()) {
        const auto* widget = dynamic_cast<const Widget*>(node);
        if (widget && !widget->isEnabled()) return false;
    }
    return true;
}

} // namespace

Widget* Widget::create() { return createRef<Widget>(); }

Widget::Widget() { setAnchorPoint(Vec2(0.5f, 0.5f)); }

Widget::~Widget() {
    // The callbacks of the listener hold a bare this, so it has to leave the dispatcher before the
    // widget is gone.
    if (listener) Director::getInstance()->getEventDispatcher()->removeListener(listener);
}

bool Widget::init() { return Node::init(); }

// --- touch ------------------------------------------------------------------

void Widget::installListener() {
    listener = TouchListenerOneByOne::create();
    listener->setSwallowTouches(swallowing);
    listener->onTouchBegan = [this](Touch* touch, Event* event) {
        if (!takesTouchAt(touch->getLocation())) return false;
        // All three start equal, so a release without a move matches endedAt and onTouchEnded goes
        // by the highlight.
        beganAt = movedTo = endedAt = touch->getLocation();
        // Taken before onTouchBegan, whose highlight may already change the widget's scale.
        pressSpace = getNodeToWorldTransform().inverted();
        // Set before the handlers run, so that a listener which disables the widget during BEGAN
        // finds a press to cancel.
        pressed = true;
        ScrollGesture::of(touch).addPress(this);
        if (onTouchBegan(touch, event)) return true;
        pressed = false;
        return false;
    };
    listener->onTouchMoved = [this](Touch* touch, Event* event) {
        if (!pressed) return;
        onTouchMoved(touch, event);
    };
    listener->onTouchEnded = [this](Touch* touch, Event* event) {
        // Cleared before the handler runs: a listener that disables the widget from here then
        // causes no second report through cancelPress.
        if (!std::exchange(pressed, false)) return;
        onTouchEnded(touch, event);
    };
    listener->onTouchCancelled = [this](Touch* touch, Event* event) {
        if (!std::exchange(pressed, false)) return;
        onTouchCancelled(touch, event);
    };
    Director::getInstance()->getEventDispatcher()->addListener(listener, this);
}

void Widget::setTouchEnabled(bool on) {
    touchEnabled = on;
    // The listener is installed once and stays when touch is switched off; takesTouchAt turns new
    // touches away from then on.
    if (on && !listener) installListener();
    if (!on) cancelPress();
}

void Widget::setSwallowTouches(bool on) {
    swallowing = on;
    if (listener) listener->setSwallowTouches(on);
}

bool Widget::takesTouchAt(const Vec2& world) const {
    return touchEnabled && enabled && hitTest(world) && isVisibleInTree() && ancestorsEnabled(this);
}

bool Widget::hitTest(const Vec2& world) const {
    return Rect({}, getContentSize()).containsPoint(convertToNodeSpace(world));
}

// Accepts the point by the present transform or by the one from the start of the press. A button
// 100 wide that shrinks to 0.9 about its centre covers 5 to 95 of its old width: a finger at 2
// fails the first test and passes the second.
bool Widget::isStillUnder(const Vec2& world) const {
    return hitTest(world) || Rect({}, getContentSize()).containsPoint(pressSpace.apply(world));
}

bool Widget::onTouchBegan(Touch*, Event*) {
    setHighlighted(true);
    report(TouchEventType::BEGAN);
    return true;
}

void Widget::onTouchMoved(Touch* touch, Event*) {
    movedTo = endedAt = touch->getLocation();
    setHighlighted(isStillUnder(movedTo));
    report(TouchEventType::MOVED);
}

void Widget::onTouchEnded(Touch* touch, Event*) {
    // Both listeners may remove the widget, and its members are still read after they return.
    const RefPtr<Widget> keep(this);
    // A listener that took the highlight away has called the press off.
    const bool inside = touch->getLocation() == endedAt ? highlighted : isStillUnder(touch->getLocation());
    endedAt = touch->getLocation();
    setHighlighted(false);
    if (!inside) return report(TouchEventType::CANCELED);
    report(TouchEventType::ENDED);
    if (!isRunning()) return; // the listener has closed the screen
    // A click listener may take the widget out of its parent or move it to another; the tap is
    // then not passed up. Holding the old parent keeps the comparison from meeting a new node at
    // the same address.
    const RefPtr<Node> outer(getParent());
    click();
    if (getParent() == outer.get()) onTapped(this);
}

void Widget::onTouchCancelled(Touch*, Event*) {
    setHighlighted(false);
    report(TouchEventType::CANCELED);
}

void Widget::cancelPress() {
    // Without a press nothing is reported, so this can be called at any time, and a second call
    // does nothing.
    if (!std::exchange(pressed, false)) return;
    const RefPtr<Widget> keep(this);
    onTouchCancelled(nullptr, nullptr);
}

// The rest of the touch is heard by nobody; a dialog that is shown again shows no
// button held down.
void Widget::onExit() {
    Node::onExit();
    if (std::exchange(pressed, false)) setHighlighted(false);
}

void Widget::onTapped(Widget* source) {
    // Goes only to the nearest widget above. Its base version climbs on from there, so an override
    // that doesn't call the base ends the climb.
    for (Node* node = getParent(); node; node = node->getParent())
        if (auto* widget = dynamic_cast<Widget*>(node)) return widget->onTapped(source);
}

// The widget and its callback live until the callback has returned, also when it
// replaces itself or removes the whole screen.
void Widget::report(TouchEventType type) {
    if (!touchCallback) return;
    const RefPtr<Widget> keep(this);
    const TouchCallback callback = touchCallback;
    callback(this, type);
}

void Widget::click() {
    if (!clickCallback) return;
    const RefPtr<Widget> keep(this);
    const ClickCallback callback = clickCallback;
    callback(this);
}

// --- look -------------------------------------------------------------------

void Widget::setBright(bool on) {
    bright = on;
    onLookChanged();
}

void Widget::setEnabled(bool on) {
    // Set before the press is cancelled, so the CANCELED listener already sees the widget
    // disabled.
    enabled = on;
    setBright(on);
    if (!on) cancelPress();
}

void Widget::setHighlighted(bool on) {
    // onTouchMoved calls this for each move; the look is rebuilt only when the finger crosses the
    // edge.
    if (highlighted == on) return;
    highlighted = on;
    onLookChanged();
}

void Widget::setShading(Shading value) {
    Node::setShading(value);
    onLookChanged();
}

void Widget::setShader(Shader* value) {
    Node::setShader(value);
    onLookChanged();
}

void Widget::shadePart(Node* part, bool showsDisabled) const {
    // A custom shader wins over grey, so a widget that isn't bright keeps it.
    if (getShading() == Shading::CUSTOM) return part->setShader(getShader());
    // With showsDisabled the part has a picture of its own for that state and stays normal, unless
    // the widget's shading itself is grey.
    const bool grey = getShading() == Shading::GREY || (!bright && !showsDisabled);
    part->setShading(grey ? Shading::GREY : Shading::NORMAL);
}

// --- size -------------------------------------------------------------------

void Widget::ignoreContentAdaptWithSize(bool on) {
    if (adapting == on) return;
    adapting = on;
    if (!on && wishedSize == Size()) wishedSize = getContentSize(); // nothing was set: as it is
    adapt();
}

void Widget::setContentSize(const Size& value) {
    // Remembered even while the size follows the content, so that switching adapting off brings it
    // back.
    wishedSize = value;
    adapt();
}

void Widget::adapt() {
    // Calls the base, since the widget's own setContentSize would store the content's size as the
    // wish and call adapt again. fitParts comes after, because it reads the new size.
    Node::setContentSize(adapting ? getVirtualRendererSize() : wishedSize);
    fitParts();
}

// --- copies -----------------------------------------------------------------

Widget* Widget::clone() const {
    // createCloned is virtual and decides the class of the copy; a derived class without its own
    // version yields a plain Widget.
    Widget* copy = createCloned();
    copy->copyFrom(this);
    copyNode(this, copy);
    copyChildren(this, copy);
    return copy;
}

void Widget::copyFrom(const Widget* model) {
    touchCallback = model->touchCallback;
    clickCallback = model->clickCallback;
    // A derived class may have switched touch on in init, so the copy is changed only where it
    // differs.
    if (touchEnabled != model->touchEnabled) setTouchEnabled(model->touchEnabled);
    setSwallowTouches(model->swallowing);
    // Assigned directly: ignoreContentAdaptWithSize could put the copy's present size in place of
    // an empty wish.
    adapting = model->adapting;
    wishedSize = model->wishedSize;
    adapt();
    enabled = model->enabled;
    bright = model->bright;
    onLookChanged();
}

} // namespace engine
