#pragma once

#include "core/YxServices.h"

// The base of nearly every screen and dialog. A touchable one takes and swallows every
// touch that reaches it, so that nothing below it can be tapped, and each of them hears
// the back key, which asks whether to quit the game. A screen closes by leaving its
// parent, usually at the end of its fade-out.
//
//     class MailLayer : public YxLayer {
//     public:
//         static MailLayer* create() { return createRef<MailLayer>(); }
//         const char* className() const override { return "MailLayer"; }
//         bool init() override;
//     };
class YxLayer : public Layer, public YxServices {
public:
    explicit YxLayer(bool touchable = true);
    ~YxLayer() override;

    void onEnter() override;
    void onExit() override;
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onKeyReleased(int keyCode, Event* event) override;
    // Off: what lies below gets the touches too.
    void setSwallow(bool on);

    // --- opening and closing ----------------------------------------------
    // All of them ignore a null node. With removeSelf the layer closes when the last of
    // its closing animations has ended. Until then nothing on it can be tapped: it would be
    // gone when the server's answer comes.
    void runFadeInAction(Node* node, std::function<void()> callback = nullptr);
    void runFadeOutAction(Node* node, bool removeSelf, std::function<void()> callback = nullptr);
    void runFadeScaleInAction(Node* node);
    void runFadeScaleOutAction(Node* node, bool removeSelf, std::function<void()> callback = nullptr);
    // Ends at the position, having come from `distance` before it.
    void runMoveInAction(Node* node, const Vec2& position, float distance, Direction direction);
    // Does not wait for the others.
    void runMoveOutAction(Node* node, bool removeSelf, std::function<void()> callback, float distance,
                          Direction direction);
    void actionCheckRemoveSelf();

    // --- backgrounds, under what is added later ---------------------------
    // What the screen shows now, blurred and dark.
    void addBlurBackground();
    void addBlackBackground();

protected:
    Node* helpedNode() override { return this; }
    // In the middle of the screen.
    void placeLayout(Node* root) override;

    RefPtr<TouchListenerOneByOne> touchListener; // null when the layer is not touchable
    Node* blurBackground = nullptr;
    Node* blackBackground = nullptr;
    int closeActionCount = 0;

private:
    void runCloseAction(Node* node, Action* action, bool removeSelf, std::function<void()> callback);

    RefPtr<KeyboardListener> keyboardListener;
};
