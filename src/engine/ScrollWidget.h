// A panel larger than its window.
#pragma once

#include <functional>

#include "engine/Layout.h"
#include "engine/ScrollMotion.h"

namespace engine {

// Scrolls children placed by hand. Its children, by name too, are those of the inner
// container, which is never smaller than the widget; its y is view height minus its
// height at the top, 0 at the bottom.
class ScrollWidget : public Layout {
public:
    enum class Direction { NONE, VERTICAL, HORIZONTAL, BOTH };
    enum class EventType { CONTAINER_MOVED, SCROLLING_BEGAN, SCROLLING_ENDED, BOUNCE, AUTOSCROLL_ENDED };
    using Callback = std::function<void(Ref*, EventType)>;
    static ScrollWidget* create();
    ScrollWidget();
    bool init() override;

    void setDirection(Direction value);
    Direction getDirection() const { return direction; }
    void setBounceEnabled(bool on) { motion.bounce = on; }
    void setScrollBarEnabled(bool on);
    void setInnerContainerSize(const Size& size);
    const Size& getInnerContainerSize() const { return inner->getContentSize(); }
    void setInnerContainerPosition(const Vec2& position);
    const Vec2& getInnerContainerPosition() const { return inner->getPosition(); }
    Node* getInnerContainer() const { return inner; }
    // Every move of the inner container, programmatic ones too.
    void addEventListener(Callback callback) { scrollCallback = std::move(callback); }
    void setContentSize(const Size& value) override;
    using Node::setContentSize;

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
    bool isScrolling() const { return motion.isDragging() || motion.isMoving(); }

    void update(float delta) override;
    void onEnter() override;
    ~ScrollWidget() override;

protected:
    Node* childHost() override { return inner ? inner : this; }
    Widget* createCloned() const override { return ScrollWidget::create(); }
    void copyFrom(const Widget* model) override;
    void moveInner(const Vec2& position);
    Vec2 positionAt(const Vec2& percent) const;

    Node* inner = nullptr;
    Direction direction = Direction::VERTICAL;
    ScrollMotion motion;

private:
    friend class ListView;
    void followBegan(Touch* touch);
    void followMoved(Touch* touch);
    void followEnded();

    Callback scrollCallback;
    // Sees the touches of its content without claiming them from it.
    RefPtr<TouchListenerOneByOne> follower;
    Node* scrollBar = nullptr;
};

} // namespace engine
