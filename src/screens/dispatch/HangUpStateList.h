#pragma once

#include "ui/kit/ListLayer.h"

// The maps of side stages, the latest on top. The hang-up's updateShow hears the map that is tapped.
class HangUpStateList : public ListLayer {
public:
    static HangUpStateList* create(EventDelegate* delegate, int stateId) {
        return createRef<HangUpStateList>(delegate, stateId);
    }
    HangUpStateList() : ListLayer(false) {}
    const char* className() const override { return "HangUpStateList"; }
    using ListLayer::init;
    bool init(EventDelegate* delegate, int stateId);

    int getState(int row) const { return stateIds.at(row); }

private:
    int itemCount() const override { return static_cast<int>(stateIds.size()); }
    ListCell* makeCell() override;
    void itemTapped(int row) override;

    Weak<EventDelegate> screen;
    std::vector<int> stateIds;
};
