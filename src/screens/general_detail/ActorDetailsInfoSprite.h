#pragma once

#include "core/EventDelegate.h"
#include "ui/generals/PowerRoll.h"
#include "ui/kit/FigureFile.h"

class TrainingBall;

// The large portrait of the detail screen: face, name, job, cost, camp, stars, level and
// training ball. Its combat power is hidden, but kept up for the screens that show it.
class ActorDetailsInfoSprite : public Sprite, public EventDelegate {
public:
    static ActorDetailsInfoSprite* create(int generalId, EventDelegate* delegate) {
        return createRef<ActorDetailsInfoSprite>(generalId, delegate);
    }
    using Sprite::init;
    bool init(int generalId, EventDelegate* delegate);

    // Shows that general.
    void updateShow(int generalId) override;
    void canShowBall(bool visible);
    // The choice of training tasks has closed.
    void ChildCloseLayer(int) override;
    // One step of the rolling power.
    void scheduleFun(float);

private:
    enum { kStars = 5 };

    void addPortrait();
    void addPower();
    void addInfoStrip();
    void showName(const std::string& name);
    void showStars(int quality);
    void showPower(const HistoryActor& general);
    void centrePower();

    const FigureFile arrowFile{"ani_jiantou"};
    int generalId = 0;
    Weak<EventDelegate> delegate;
    PowerRoll power;

    Sprite* background = nullptr;
    Sprite* actorImg = nullptr;
    Sprite* nameBgSp = nullptr;
    Label* nameLab = nullptr;
    TrainingBall* ballSp = nullptr;
    Sprite* heroType = nullptr;
    Sprite* powerTitle = nullptr;
    Label* jobName = nullptr;
    Label* costLab = nullptr;
    Sprite* infoBgSp = nullptr;
    Label* strengNum = nullptr;
    Sprite* campSp = nullptr;
    Sprite* stars[kStars] = {};
    Label* levelLab = nullptr;
};
