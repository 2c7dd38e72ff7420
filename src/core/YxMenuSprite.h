#pragma once

// A button made of any picture. It calls back when a press ends on the picture without
// having left it, and lets every touch pass to what lies below.
class YxMenuSprite : public Sprite {
public:
    using Callback = std::function<void(YxMenuSprite*)>;

    static YxMenuSprite* create(Node* sprite, Callback callback, float pressScale);
    YxMenuSprite();
    ~YxMenuSprite() override;
    using Sprite::init;
    virtual bool init(Node* sprite, Callback callback, float pressScale);

    // Without a picture of its own the menu sprite itself is what is pressed.
    void setCallback(Callback value);
    // How large the picture is while pressed; the node itself keeps its scale.
    void setScale(float value) override { pressScale = value; }
    using Sprite::setScale;
    // How far a press may move on each axis.
    void setMaxOffsetX(float points) { maxOffsetX = points; }
    void setMaxOffsetY(float points) { maxOffsetY = points; }
    void setSwallow(bool on) { touchListener->setSwallowTouches(on); }

    virtual bool onTouchBegan(Touch* touch, Event* event);
    virtual void onTouchMoved(Touch* touch, Event* event);
    virtual void onTouchEnded(Touch* touch, Event* event);
    virtual void onTouchCancelled(Touch* touch, Event* event);

private:
    bool isOnPicture(const Touch* touch) const;
    void letGo();

    Weak<Node> displaySprite;
    bool pressed = false;
    float maxOffsetX = 1000;
    float maxOffsetY = 1000;
    float pressScale = 1;
    Callback callback;
    RefPtr<TouchListenerOneByOne> touchListener;
};
