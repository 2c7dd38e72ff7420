#pragma once

// The base of icons and bars that follow touches. It claims every touch, wherever it
// is, and lets it pass to what lies below.
class YxSprite : public Sprite {
public:
    YxSprite();
    ~YxSprite() override;

    virtual bool onTouchBegan(Touch* touch, Event* event);
    virtual void onTouchMoved(Touch* touch, Event* event);
    virtual void onTouchEnded(Touch* touch, Event* event);
    // A list has begun to scroll under the finger.
    virtual void onTouchCancelled(Touch* touch, Event* event);

    void setSwallow(bool on);
    // No more touches, for good.
    void closeTouchFun();

protected:
    RefPtr<TouchListenerOneByOne> touchListener;
};
