#pragma once

#include "core/YxLayer.h"

class PostSlot;
struct NetPostActor;

// The dialog about a post. Of one that is not open yet it tells what the post does and what
// opening it costs; of an open one, who holds it: a tap on the post appoints a general, or takes
// the post from its holder.
class PositionInfoLayer : public YxLayer {
public:
    // delegate: the posts screen, which opens posts and appoints their holders.
    static PositionInfoLayer* create(EventDelegate* delegate, int postId) {
        return createRef<PositionInfoLayer>(delegate, postId);
    }
    const char* className() const override { return "PositionInfoLayer"; }
    using YxLayer::init;
    bool init(EventDelegate* delegate, int postId);

    // The roster has chosen that general.
    void updateShow(int heroId) override;

private:
    void initControl();
    void initShow();
    // Answers where the part below the frame begins.
    float addFrame(const char* panelPicture);
    void addEffects(Node* frame, float left);
    void addPrice(float top);
    void addOpenButton();

    void clickOpen();
    void open();
    void updateShow();
    void clickPost();
    void postHttp();

    const NetPostActor* post = nullptr;
    Weak<EventDelegate> delegate;
    Sprite* panel = nullptr;
    PostSlot* postNode = nullptr;
    Node* invitation = nullptr; // on a vacant post
};
