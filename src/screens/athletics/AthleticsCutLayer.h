#pragma once

#include "core/YxLayer.h"

class EventDelegate;
class PictureButton;

// Gives the player's three defence line-ups another order: he taps them in the one that he
// wants. Its opener's updateState hears of the new order.
class AthleticsCutLayer : public YxLayer {
public:
    static AthleticsCutLayer* create(EventDelegate* delegate) { return createRef<AthleticsCutLayer>(delegate); }
    const char* className() const override { return "AthleticsCutLayer"; }
    using YxLayer::init;
    bool init(EventDelegate* delegate);

private:
    struct Choice {
        PictureButton* button = nullptr;
        Sprite* badge = nullptr;
        int place = 0; // the new one, from 1; none yet
    };

    void initControl(Node* frame);
    void addLineup(Node* row, int number);
    void toggle(Choice& choice);
    void setPlace(Choice& choice, int place);
    int getMinIndex() const; // of the free places; -1 when there is none
    void confirm();
    void onEvent();

    Weak<EventDelegate> opener;
    std::array<Choice, 3> choices; // by line-up
};
