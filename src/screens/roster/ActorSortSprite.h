#pragma once

#include "core/EventDelegate.h"
#include "core/YxSprite.h"

// The list of the keys by which the roster can be sorted. It takes all touches, and goes at
// the first tap; one on a key is reported as updateRTDate(kSortChosen, sort type).
class ActorSortSprite : public YxSprite {
public:
    static constexpr int kSortChosen = 1;

    static ActorSortSprite* create(EventDelegate* screen) { return createRef<ActorSortSprite>(screen); }
    using YxSprite::init;
    bool init(EventDelegate* screen);

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;

private:
    static constexpr int kOutside = -1, kSlidAway = 0;

    Sprite* m_pBgSprite = nullptr;
    Weak<EventDelegate> m_pDelegate;
    int m_iTouchRow = kOutside; // from the bottom, from 1
    float m_fRowHeight = 0;
};
