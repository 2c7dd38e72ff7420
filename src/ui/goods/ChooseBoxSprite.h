/*
 * Declares a check box that owns its touch listener from construction to destruction. The target
 * is held weakly, so the box neither keeps its listener alive nor calls one that is gone. Code
 * that sets the state itself uses setCheckedState(), which skips the selector; getCheckedState()
 * gives the result of either way.
 */
#pragma once

// A check box with its caption. Whoever made it hears of each tap that changes it.
class ChooseBoxSprite : public Sprite {
public:
    using Selector = void (Ref::*)(Ref* box);

    static ChooseBoxSprite* create(Label* caption, Ref* target, Selector selector);
    ChooseBoxSprite();
    ~ChooseBoxSprite() override;
    using Sprite::init;
    bool init(Sprite* uncheckedImage, Sprite* checkedImage, Label* caption, Ref* target, Selector selector);

    // Tells nobody.
    void setCheckedState(bool on);
    bool getCheckedState() const { return checked; }

    virtual bool onTouchBegan(Touch* touch, Event* event);
    void onTouchMoved(Touch* touch, Event* event);
    void onTouchEnded(Touch* touch, Event* event);
    void onTouchCancelled(Touch*, Event*) { pressed = false; }

protected:
    Label* caption = nullptr;

private:
    bool isOnBox(const Touch* touch) const;

    Sprite* uncheckedImage = nullptr;
    Sprite* checkedImage = nullptr;
    Weak<Ref> target;
    Selector selector = nullptr;
    bool pressed = false;
    bool checked = false;
    RefPtr<TouchListenerOneByOne> touchListener;
};
