// What is larger than its window.
#pragma once

#include "engine/Layer.h"
#include "engine/ScrollMotion.h"

namespace engine {

class ScrollView;
class ScrollViewDelegate {
public:
    virtual ~ScrollViewDelegate() = default;
    virtual void scrollViewDidScroll(ScrollView*) {}
    virtual void scrollViewDidZoom(ScrollView*) {}
};

// A window over a container whose size is set by hand. Offset 0 shows the bottom; the
// top is view height minus content height. Swallows the touches that begin in its
// window, after its content had them; with touch off it lets them pass.
class ScrollView : public Layer {
public:
    enum class Direction { NONE = -1, HORIZONTAL, VERTICAL, BOTH };
    static ScrollView* create(const Size& viewSize = {}, Node* container = nullptr);
    ScrollView();
    ~ScrollView() override;
    using Layer::init;
    bool init(const Size& viewSize, Node* container);

    void setViewSize(const Size& size);
    const Size& getViewSize() const { return viewSize; }
    void setContainer(Node* node);
    Node* getContainer() const { return container; }
    // Of the container.
    void setContentSize(const Size& size) override;
    using Node::setContentSize;
    const Size& getContentSize() const { return container ? container->getContentSize() : Node::getContentSize(); }
    void setDirection(Direction value);
    Direction getDirection() const { return direction; }
    void setBounceable(bool on) { motion.bounce = on; }
    bool isBounceable() const { return motion.bounce; }
    void setClippingToBounds(bool on) { clipping = on; }
    bool isClippingToBounds() const { return clipping; }
    void setTouchEnabled(bool on) { touchEnabled = on; }
    bool isTouchEnabled() const { return touchEnabled; }
    // Taken as it is, beyond the ends too, and stops any coasting.
    void setContentOffset(const Vec2& offset, bool animated = false);
    void setContentOffsetInDuration(const Vec2& offset, float seconds);
    Vec2 getContentOffset() const;
    // Where the finger can bring it. Content smaller than the view hangs from the top.
    Vec2 minContainerOffset() const;
    Vec2 maxContainerOffset() const;
    // Not owned: it outlives the view, or is taken off.
    void setDelegate(ScrollViewDelegate* value) { delegate = value; }
    ScrollViewDelegate* getDelegate() const { return delegate; }
    // The present touch has become a drag.
    bool isTouchMoved() const { return dragged; }
    bool isDragging() const { return motion.isDragging(); }
    bool isNodeVisible(const Node* node) const;
    // In the world.
    Rect getViewRect() const;

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;
    void onEnter() override;
    void visit(Renderer* renderer, const Transform& parentTransform, uint32_t flags) override;
    bool opensTouchesAt(const Vec2& world) const override;

protected:
    Node* childHost() override { return container ? container : this; }
    // The container has moved.
    virtual void onScrolled();
    void moveContainer(const Vec2& offset);

    Node* container = nullptr;
    Size viewSize;
    Direction direction = Direction::BOTH;
    ScrollMotion motion;
    ScrollViewDelegate* delegate = nullptr;
    bool dragged = false;

private:
    void runMotion();
    void followMotion(float delta);
    void lift();

    RefPtr<TouchListenerOneByOne> listener;
    bool clipping = true;
    bool touchEnabled = true;
};

} // namespace engine
