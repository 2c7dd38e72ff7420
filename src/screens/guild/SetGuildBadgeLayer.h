#pragma once

#include "ui/kit/ListLayer.h"

// The badges to choose from. The opener hears the chosen one in updateRTDate: at once while the guild is
// only being founded, or else when the player has agreed to the price.
class SetGuildBadgeLayer : public ListLayer {
public:
    static constexpr int kNoGuild = -1;
    static SetGuildBadgeLayer* create(EventDelegate* opener, int currentBadge) {
        return createRef<SetGuildBadgeLayer>(opener, currentBadge);
    }
    const char* className() const override { return "SetGuildBadgeLayer"; }
    using ListLayer::init;
    bool init(EventDelegate* opener, int badgeNow);

    void SetPopLayerElement(Sprite* panel) override;
    void RunFunction(int answer) override;

private:
    int itemCount() const override;
    ListCell* makeCell() override;
    void clickConfirmMenu();
    void report();

    Weak<EventDelegate> delegate;
    int currentBadge = kNoGuild;
};
