// A panel larger than its window.
#pragma once

#include <functional>

#include "engine/Layout.h"
#include "engine/ScrollMotion.h"

namespace engine {

// Scrolls children placed by hand. Its children, by name too, are those of the inner
// container, which is never smaller than the widget; its y is view height minus its
// height at the top, 0 at the bottom. A drag that begins on anything inside scrolls it
// and cancels the press there.
class ScrollWidget : public Layout {
public:
    enum class Direction { NONE, VERTICAL, HORIZONTAL, BOTH };
    enum class EventType { CONTAINER_MOVED, SCROLLING_BEGAN, SCROLLING_ENDED, BOUNCE, AUTOSCROLL_ENDED };
    using Callback = std::function<void(Ref*, EventType)>;
    static ScrollWidget* create();
    ScrollWidget();
    ~ScrollWidget() override;
    bool init() override;

    void setDirection(Direction value);
    Direction getDirection() const { return direction; }
    void setBounceEnabled(bool on) { motion.bounce = on; }
    bool isBounceEnabled() const { return motion.bounce; }
    // Shown while it scrolls. On at first.
    void setScrollBarEnabled(bool on) { scrollBarEnabled = on; }
    // The distance from the top stays when the size changes.
    void setInnerContainerSize(const Size& size);
    const Size& getInnerContainerSize() const;
    void setInnerContainerPosition(const Vec2& position);
    const Vec2& getInnerContainerPosition() const;
    Node* getInnerContainer() const { return inner; }
    // Every move of the inner container, programmatic ones too.
    void addEventListener(Callback callback) { scrollCallback = std::move(callback); }

    // 0 percent is the top or left end.
    void jumpToTop();
    void jumpToBottom();
    void jumpToLeft();
    void jumpToRight();
    void jumpToPercentVertical(float percent);
    void jumpToPercentHorizontal(float percent);
    void scrollToTop(float seconds, bool attenuated);
    void scrollToBottom(float seconds, bool attenuated);
    void scrollToLeft(float seconds, bool attenuated);
    void scrollToRight(float seconds, bool attenuated);
    void scrollToPercentVertical(float percent, float seconds, bool attenuated);
    void scrollToPercentHorizontal(float percent, float seconds, bool attenuated);
    void stopAutoScroll();
    bool isScrolling() const { return motion.isActive(); }

    void onEnter() override;
    bool opensTouchesAt(const Vec2& world) const override;

protected:
    Node* childHost() override { return inner ? inner : this; }
    Widget* createCloned() const override { return ScrollWidget::create(); }
    void copyFrom(const Widget* model) override;
    void fitParts() override;
    virtual void onItemsChanged() {}
    void moveInner(const Vec2& position);
    void glideInner(const Vec2& position, float seconds, bool attenuated);
    void tell(EventType type);

    Node* inner = nullptr;
    Direction direction = Direction::VERTICAL;
    ScrollMotion motion;
    bool tapTold = false; // of the present touch

private:
    class Inner;
    class Cover;
    void settleNow() const { const_cast<ScrollWidget*>(this)->settle(); }
    void resizeInner();
    Vec2 atVertical(float percent) const;
    Vec2 atHorizontal(float percent) const;
    void runMotion();
    void followMotion(float delta);
    bool followBegan(Touch* touch);
    void followMoved(Touch* touch);
    void followEnded();

    Callback scrollCallback;
    // Lies on top of the items, sees their touches before they do, claims none from
    // them, and draws the scroll bar.
    Cover* cover = nullptr;
    Size wishedInner;
    Size window; // as it was when the inner container was last fitted
    bool scrollBarEnabled = true;
};

} // namespace engine
