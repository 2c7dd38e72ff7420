#pragma once

#include "ui/kit/ListLayer.h"

// The tasks of the dispatch screen, whose updateShow hears which one is selected. It keeps all of them
// counting down.
class DispatcTaskTableView : public ListLayer {
public:
    static DispatcTaskTableView* create(EventDelegate* delegate) { return createRef<DispatcTaskTableView>(delegate); }
    DispatcTaskTableView() : ListLayer(false) {}
    const char* className() const override { return "DispatcTaskTableView"; }
    using ListLayer::init;
    bool init(EventDelegate* delegate);

    // After tasks have changed their order: shows them from the first, which is then selected.
    void updateTableview();
    // The delegate hears of a task whose time has run out.
    void updateRetime(float = 0);

private:
    int itemCount() const override;
    ListCell* makeCell() override;
    std::string itemId(int index) const override;
    void selectionChanged() override;

    Weak<EventDelegate> screen;
};
