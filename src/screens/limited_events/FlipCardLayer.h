#pragma once

#include "screens/limited_events/EventScreen.h"

class FlipCardCell;

// The month event's flip cards: the player finds eight pairs, the fewer cards he turns the better. The screen deals a
// new game whenever one has ended, as long as the day allows.
class FlipCardLayer : public EventScreen {
public:
    static FlipCardLayer* create() { return createRef<FlipCardLayer>(); }
    const char* className() const override { return "FlipCardLayer"; }
    ~FlipCardLayer() override;

    bool init() override;

    void onCallUpdate(Ref*);
    void onCallUpdateStep(Ref*) { updateStepShow(); }
    void onCallFlipCard(Ref*);

private:
    bool initElemShow();
    void initCardShow(ListView* rowModel);
    void listenToGame();
    void updateShow();
    void updateStepShow();

    Node *stepBg = nullptr, *restNumBg = nullptr, *endText = nullptr, *rewardBg = nullptr;
    Text *stepText = nullptr, *restNumText = nullptr;
    ListView* board = nullptr;
    std::vector<FlipCardCell*> cells; // by position
};
