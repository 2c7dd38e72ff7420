#pragma once

#include "ui/kit/ListLayer.h"

// Offers a main general the free vice generals whom his class accepts. The delegate gets the
// confirmed choice in updateRTDate, with the keys of ViceGeneralPage::Choice, and sends it.
class ChooseViceGeneralLayer : public ListLayer {
public:
    static ChooseViceGeneralLayer* create(int mainId, int slot, EventDelegate* delegate) {
        return createRef<ChooseViceGeneralLayer>(mainId, slot, delegate);
    }
    const char* className() const override { return "ChooseViceGeneralLayer"; }
    using ListLayer::init;
    bool init(int mainId, int slot, EventDelegate* delegate);

    // Hero ids, ascending.
    static std::vector<int> candidatesFor(HistoryActor& main);

private:
    int itemCount() const override { return static_cast<int>(candidates.size()); }
    ListCell* makeCell() override;
    void itemTapped(int index) override { select(index); }
    void askToAssign();

    int mainId = 0;
    int slot = 0;
    Weak<EventDelegate> delegate;
    std::vector<int> candidates;
};
