// What widgets have in common.
#pragma once

#include <functional>

#include "engine/Node.h"

namespace engine {

enum class TouchEventType { BEGAN, MOVED, ENDED, CANCELED };

// Anything with a touch of its own. One touch listener (began, moved, ended,
// cancelled) and one click listener live side by side; setting one replaces the
// former. Cancelled means released outside, or taken by a list that scrolls; a
// click needs a release inside and follows `ended`.
//
// A derived class adds its pictures and labels with addOwnChild in init, tells what
// size they would like (getVirtualRendererSize), fits them to the size that the
// widget has (fitParts) and shows its state with them (onLookChanged).
class Widget : public Node {
public:
    using TouchCallback = std::function<void(Ref*, TouchEventType)>;
    using ClickCallback = std::function<void(Ref*)>;
    static Widget* create();
    Widget();
    ~Widget() override;
    bool init() override;

    void addTouchEventListener(TouchCallback callback) { touchCallback = std::move(callback); }
    void addClickEventListener(ClickCallback callback) { clickCallback = std::move(callback); }
    // Whether it takes touches at all. Buttons, check boxes, sliders and lists do
    // from the start.
    virtual void setTouchEnabled(bool on);
    bool isTouchEnabled() const { return touchEnabled; }
    // Off lets the outer list, scroll or table view scroll too.
    void setSwallowTouches(bool on);
    bool isSwallowTouches() const { return swallowing; }
    // Looks disabled but still taps.
    virtual void setBright(bool on);
    bool isBright() const { return bright; }
    // Look and touch together; what lies in a disabled widget does not tap either.
    void setEnabled(bool on);
    bool isEnabled() const { return enabled; }
    bool isHighlighted() const { return highlighted; }
    void setHighlighted(bool on);

    // On: the size follows the text or the picture, whatever size is set. New widgets
    // do, those from layout files keep their size until told.
    void ignoreContentAdaptWithSize(bool on);
    bool isIgnoreContentAdaptWithSize() const { return adapting; }
    // What the size would be by the content alone.
    virtual Size getVirtualRendererSize() const { return wishedSize; }
    void setContentSize(const Size& value) override;
    using Node::setContentSize;
    void setShading(Shading value) override;
    void setShader(Shader* value) override;

    // The edges in the parent's space.
    float getLeftBoundary() const { return getBoundingBox().getMinX(); }
    float getRightBoundary() const { return getBoundingBox().getMaxX(); }
    float getBottomBoundary() const { return getBoundingBox().getMinY(); }
    float getTopBoundary() const { return getBoundingBox().getMaxY(); }

    // A copy of the subtree with names, tags, visibility, pictures, texts and
    // listeners. Plain nodes and sprites in it are copied too, other nodes are not.
    Widget* clone() const;

    const Vec2& getTouchBeganPosition() const { return beganAt; }
    const Vec2& getTouchMovePosition() const { return movedTo; }
    const Vec2& getTouchEndPosition() const { return endedAt; }
    // In the widget's own space, turned or not.
    virtual bool hitTest(const Vec2& world) const;
    // A scrolling widget takes the press away, or the widget is switched off.
    void cancelPress();
    void onExit() override;

protected:
    virtual Widget* createCloned() const { return Widget::create(); }
    virtual void copyFrom(const Widget* model);
    // Highlighted, bright or shading has changed.
    virtual void onLookChanged() {}
    // For onLookChanged: gives a part the widget's shading, and grey when the widget is
    // not bright and has no picture for that.
    void shadePart(Node* part, bool showsDisabled = false) const;
    // Called for the whole touch, after the hit test; the base reports to the listeners.
    virtual bool onTouchBegan(Touch* touch, Event* event);
    virtual void onTouchMoved(Touch* touch, Event* event);
    virtual void onTouchEnded(Touch* touch, Event* event);
    // Also when a list takes the press away; there is no event then.
    virtual void onTouchCancelled(Touch* touch, Event* event);
    // A tap has ended on this widget or on one in it, after the listeners.
    virtual void onTapped(Widget* source);
    // The content has changed: size from the content when adapting, then the content
    // to the size.
    void adapt();
    virtual void fitParts() {}
    void report(TouchEventType type);
    void click();

    TouchCallback touchCallback;
    ClickCallback clickCallback;

private:
    void installListener();
    bool takesTouchAt(const Vec2& world) const;
    bool isStillUnder(const Vec2& world) const;

    RefPtr<TouchListenerOneByOne> listener;
    bool touchEnabled = false;
    bool swallowing = true;
    bool bright = true;
    bool enabled = true;
    bool highlighted = false;
    bool adapting = true;
    bool pressed = false;
    Size wishedSize;
    Vec2 beganAt, movedTo, endedAt;
    // World to widget when the press began: a button that shrinks under the finger is
    // still under it.
    Transform pressSpace;
};

} // namespace engine
