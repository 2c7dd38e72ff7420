#pragma once

#include "core/YxLayer.h"

class AthleticsDataManager;
class Countdown;
class PictureButton;
class SmallFaceSprite;

// The athletics arena: where the player stands on its ladder, the three opponents whom he may
// challenge, and his three defence line-ups. AthleticsDataManager sends its requests and tells
// it of their replies by events.
class AthleticsMainLayer : public YxLayer {
public:
    // The reply of "getMyBloodInfo".
    static AthleticsMainLayer* create(Json::Value info) { return createRef<AthleticsMainLayer>(std::move(info)); }
    const char* className() const override { return "AthleticsMainLayer"; }
    using YxLayer::init;
    virtual bool init(Json::Value info);

    // Shows the defence line-ups as they are now.
    void updateState() override;

private:
    struct Card {
        Sprite* ground = nullptr;
        Label *name = nullptr, *rank = nullptr, *power = nullptr;
        Sprite* face = nullptr;
    };
    struct Slot {
        Sprite* empty = nullptr;
        SmallFaceSprite* face = nullptr;
    };

    void initData();
    void initTop();
    Label* addStanding(int index, const char* captionKey);
    void addCard(int number);
    void initBottom();
    void addMenu();
    void addSlot(int number);
    void addChange();
    void updateControl();
    void showCard(int number);
    void runCountdowns();
    void runPause(Countdown* countdown, Label* caption, int seconds, std::function<void()> onEnd = nullptr);

    const Json::Value& opponent(int number) const;
    void challenge(int number);
    void openDefence(int number);
    void changeOpponents();

    void onEvent(const std::string& name, const Json::Value& news);
    void takeFight(const Json::Value& fight);

    Json::Value result;
    int myRank = 0, combatPower = 0, rankReward = 0, challengesLeft = 0;

    Label* standing[4] = {}; // power, rank, reward, time to the next pay
    Label* challenges = nullptr;
    Label *challengePause = nullptr, *changePause = nullptr, *changePrice = nullptr;
    Countdown *toPay = nullptr, *toChallenge = nullptr, *toChange = nullptr;
    PictureButton* changeButton = nullptr;
    Card cards[3];
    Slot slots[3];
};
