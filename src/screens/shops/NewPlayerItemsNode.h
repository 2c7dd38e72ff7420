#pragma once

#include "core/EventDelegate.h"
#include "screens/activity_hub/HubPanel.h"
#include "screens/shops/TileRows.h"

class Countdown;

// The activity hub's page of the packs that a new player may buy for money. The payment
// flow books and shows the goods; this page only counts the purchase.
class NewPlayerItemsNode : public Node, public EventDelegate, public HubPanel, private VxNodeHelper {
public:
    static NewPlayerItemsNode* create() { return createRef<NewPlayerItemsNode>(); }
    bool init() override;
    void refresh(ActiveElemData& entry, const HubState&) override;

    // The buy button of a pack's details.
    using EventDelegate::updateRTDate;
    // The pack's pop-up: buy it. Then the payment's outcome.
    void updateRTDate(int, int) override;
    void RunFunction(int payOutcome) override;

    static std::string daysAndHoursText(int seconds);

private:
    Node* helpedNode() override { return this; }
    void placeLayout(Node*) override {} // at the lower left corner

    void reloadList();
    void showPack(Node* tile, int index);
    void openDetails(int index);

    ActiveElemData* activity = nullptr; // the hub's
    Countdown* countdown = nullptr;
    TileRows rows{.step = 206};
    int selectedIndex = 0; // of the pack whose details were opened last
    int paidIndex = 0;     // of the one whose payment was started last
};
