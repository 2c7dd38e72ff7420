#pragma once

#include "screens/dispatch/DispatchChoice.h"
#include "ui/kit/ListLayer.h"

// The generals who may go on a task, eight in a row. Its delegate's updateShow hears the place of one
// who was tapped and may be chosen or left out, and whether he is chosen now.
class DisPatchWaitTableView : public ListLayer {
public:
    // The choice is the delegate's.
    static DisPatchWaitTableView* create(EventDelegate* delegate, const DispatchChoice* choice) {
        return createRef<DisPatchWaitTableView>(delegate, choice);
    }
    DisPatchWaitTableView() : ListLayer(false) {}
    const char* className() const override { return "DisPatchWaitTableView"; }
    using ListLayer::init;
    bool init(EventDelegate* delegate, const DispatchChoice* shownChoice);

    const DisPatchWaitInfo& getInfo(int place) const { return choice->getList().at(place); }

private:
    int itemCount() const override { return static_cast<int>(choice->getList().size()); }
    ListCell* makeCell() override;
    void itemTapped(int place) override;

    Weak<EventDelegate> screen;
    const DispatchChoice* choice = nullptr;
};
