#pragma once

#include "screens/login/AgeChildrenCell.h"

// The text of the age notice. It scrolls only when it is longer than its window.
class AgeChildrenTableView : public ListLayer {
public:
    static AgeChildrenTableView* create() { return createRef<AgeChildrenTableView>(); }
    const char* className() const override { return "AgeChildrenTableView"; }

    AgeChildrenTableView() : ListLayer(false) {}
    bool init() override;
    // Not a screen: neither the layer manager nor the tutorial hears of it.
    void onEnter() override { Layer::onEnter(); }
    void onExit() override { Layer::onExit(); }

private:
    int itemCount() const override { return 1; }
    ListCell* makeCell() override { return text; }

    RefPtr<AgeChildrenCell> text; // made first: the row is as high as it is
};
