#pragma once

#include "screens/roster/ActorFilterCell.h"

// The dialog in which the roster's filter is set. Confirming reports the condition by
// updateRTDate; either button closes it.
class ActorFilterTableView : public ListLayer {
public:
    static ActorFilterTableView* create(EventDelegate* screen, RosterFilter selections) {
        return createRef<ActorFilterTableView>(screen, std::move(selections));
    }
    const char* className() const override { return "ActorFilterTableView"; }
    using ListLayer::init;
    bool init(EventDelegate* screen, RosterFilter selections);

private:
    int itemCount() const override { return 1; }
    ListCell* makeCell() override { return cell; }
    void initElemShow();
    void confirm();

    Weak<EventDelegate> m_pDelegate;
    RefPtr<ActorFilterCell> cell;
};
