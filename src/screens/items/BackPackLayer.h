#pragma once

#include "core/YxLayer.h"

class BackPackTableView;
class TabBar;

// Everything that the player owns, on four tabs; the treasures' tab is parted by their
// stars. The city opens it. It closes at its cross, and when the workshop is opened from it.
class BackPackLayer : public YxLayer {
public:
    enum Tab { kEquipment, kConsumables, kSpecial, kProps };

    static BackPackLayer* create() { return createRef<BackPackLayer>(); }
    const char* className() const override { return "BackPackLayer"; }
    bool init() override;

    void chooseTab(Tab tab);

private:
    void initShowElem();
    void addTabs(Node* background);
    void addStarRow(Node* background);
    void showChosenList();

    TabBar* tabs = nullptr;
    TabBar* stars = nullptr;
    BackPackTableView* list = nullptr;
};
