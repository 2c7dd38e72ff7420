#pragma once

#include "core/YxLayer.h"

struct ActivityData;

// The button of the growth fund on the city's page, for players who bought it and have
// not been paid all of it yet. Touches beside it reach the page below.
class ActivityPackLayer : public YxLayer {
public:
    static ActivityPackLayer* create() { return createRef<ActivityPackLayer>(); }
    const char* className() const override { return "ActivityPackLayer"; }

    void onEnter() override;
    void onExit() override;
    bool init() override;

    // What the player has been paid has changed.
    void updateState() override;
    // By the name of what changed: a pack has news.
    void updateMoneyShow(std::string key) override;
    void callBackClick(const std::string& packId);

private:
    void initControl();
    void addCountdown(Node* button);
    bool isPaidOut(const ActivityData& pack) const;

    std::map<std::string, std::map<int, int>> receivedPacks; // the conditions that were met
    Node* button = nullptr;                                  // null without a pack
    Node* redPoint = nullptr;
    Node* clock = nullptr;
};
