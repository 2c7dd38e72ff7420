#pragma once

#include "core/EventDelegate.h"
#include "core/YxSprite.h"
#include "ui/generals/PowerRoll.h"

class HistoryActor;
class TrainingBall;

// The portrait card of a general on the roster: his face in the frame of his quality,
// cost, level, quality pips, training ball, and combat power, which rolls from the value
// last shown to the new one. The roster makes one card and fills it for each general.
class FaceShowSprite : public YxSprite {
public:
    // The opener hears updateShow(1) when the card is tapped.
    static FaceShowSprite* create(int generalId, EventDelegate* delegate);
    FaceShowSprite();
    ~FaceShowSprite() override;
    bool init(int generalId, EventDelegate* delegate);

    void updateShowById(int generalId);
    void canShowBall(bool visible);
    void showCE(bool visible) { powerGround->setVisible(visible); }
    // One step of the rolling number.
    void scheduleFun(float);

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch*, Event*) override { tapArmed = false; }

private:
    enum { kPips = 5 };

    void addPortrait();
    void addPower();
    void addPips();
    void addBall();
    void showBallOrBadge(int heroType);
    void showPips(int quality);
    void showPower(const HistoryActor& general);

    bool tapArmed = false;
    int generalId = 0;
    PowerRoll power;
    Weak<EventDelegate> delegate;
    Sprite* cardFrame = nullptr;
    Sprite* face = nullptr;
    Sprite* qualityFrame = nullptr;
    Label* costLabel = nullptr;
    Label* levelLabel = nullptr;
    Sprite* powerGround = nullptr;
    Sprite* powerTitle = nullptr;
    Sprite* pips[kPips] = {};
    TrainingBall* ball = nullptr;
    Sprite* heroType = nullptr;
};
