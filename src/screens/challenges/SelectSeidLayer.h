#pragma once

#include "ui/dialogs/ThreeCardsLayer.h"

// The three cards that the trial tower offers before a floor. The choice goes to the opener as a
// CardReport; with a full pool the player first picks the card that gives way.
class SelectSeidLayer : public ThreeCardsLayer {
public:
    // offered: the keys 1 to 3, to their cards.
    static SelectSeidLayer* create(std::map<int, int> offered, EventDelegate* delegate) {
        return createRef<SelectSeidLayer>(std::move(offered), delegate);
    }
    const char* className() const override { return "SelectSeidLayer"; }
    using ThreeCardsLayer::init;
    bool init(std::map<int, int> offered, EventDelegate* delegate);

    // A card was taken.
    void connectingCallBack(std::map<int, int> report) override;

private:
    void take(int card) override;

    Weak<EventDelegate> opener;
};
