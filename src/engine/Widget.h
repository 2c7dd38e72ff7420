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
    // Look and touch together.
    void setEnabled(bool on);
    bool isEnabled() const { return enabled; }
    bool isHighlighted() const { return highlighted; }
    void setHighlighted(bool on);

    // On: the size follows the text or the picture. New widgets do, those from
    // layout files keep their size until told.
    void ignoreContentAdaptWithSize(bool on);
    bool isIgnoreContentAdaptWithSize() const { return adapting; }
    // What the size would be by the content alone.
    virtual Size getVirtualRendererSize() const { return getContentSize(); }

    // A copy of the subtree with names, tags, visibility, pictures, texts and listeners.
    Widget* clone() const;

    const Vec2& getTouchBeganPosition() const { return beganAt; }
    const Vec2& getTouchMovePosition() const { return movedTo; }
    const Vec2& getTouchEndPosition() const { return endedAt; }
    // In the widget's own space, turned or not.
    virtual bool hitTest(const Vec2& world) const;
    // A scrolling widget takes the press away.
    void cancelPress();

protected:
    virtual Widget* createCloned() const { return Widget::create(); }
    virtual void copyFrom(const Widget* model);
    // The three looks.
    virtual void onLookChanged() {}
    // Called for the whole touch, after the hit test; the base reports to the listeners.
    virtual bool onTouchBegan(Touch* touch, Event* event);
    virtual void onTouchMoved(Touch* touch, Event* event);
    virtual void onTouchEnded(Touch* touch, Event* event);
    virtual void onTouchCancelled(Touch* touch, Event* event);
    // Size from the content when adapting, content from the size when not.
    virtual void adapt();
    void report(TouchEventType type);
    void click();

    TouchCallback touchCallback;
    ClickCallback clickCallback;

private:
    RefPtr<TouchListenerOneByOne> listener;
    bool touchEnabled = false;
    bool swallowing = true;
    bool bright = true;
    bool enabled = true;
    bool highlighted = false;
    bool adapting = true;
    Vec2 beganAt, movedTo, endedAt;
};

} // namespace engine
