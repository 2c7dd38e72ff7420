#pragma once

#include "screens/event_wars/ActivitiesWarBaseData.h"
#include "ui/kit/ListLayer.h"

// The generals who have fallen on the ranked floors. The player picks one and pays for his return.
class ActivitiesReliveHeroLayer : public ListLayer {
public:
    static ActivitiesReliveHeroLayer* create(const EventWarRecord& event) {
        return createRef<ActivitiesReliveHeroLayer>(event);
    }
    const char* className() const override { return "ActivitiesReliveHeroLayer"; }
    using ListLayer::init;
    bool init(const EventWarRecord& event);

    int heroAt(int index) const { return fallen[index]; }

private:
    int itemCount() const override { return static_cast<int>(fallen.size()); }
    ListCell* makeCell() override;
    std::string itemId(int index) const override { return std::to_string(fallen[index]); }
    void itemTapped(int index) override;

    void initData();
    void revive(int heroId);

    EventWarRecord warData;
    std::vector<int> fallen; // hero ids
};
