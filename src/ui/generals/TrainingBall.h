#pragma once

#include "core/EventDelegate.h"
#include "core/YxSprite.h"

// The ball that shows which training task a general runs: one sign for each of the two
// kinds of task, filled from below as far as it has come. Cards of generals carry it, and
// the main screen of the player battles.
class TrainingBall : public YxSprite {
public:
    // mode 0: a tap opens the choice of tasks; else the opener hears updateShow(2).
    static TrainingBall* create(int generalId, EventDelegate* delegate, int mode);
    bool init(int generalId, EventDelegate* delegate, int mode);

    void updateShowById(int generalId);
    // The running task, whoever runs it.
    void updateShowByType(bool open);

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch*, Event*) override { tapArmed = false; }

private:
    enum { kTaskTypes = 2 };

    void showBall(bool open);
    void showFull(Sprite* icon);
    void showProgress(Sprite* icon, int progress);

    int generalId = 0;
    Weak<EventDelegate> delegate;
    int mode = 0;
    bool tapArmed = false;
    Sprite* ballImage = nullptr;
    Sprite* icons[kTaskTypes] = {}; // of task types 1 and 2
};
