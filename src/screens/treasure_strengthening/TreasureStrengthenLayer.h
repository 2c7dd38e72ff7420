#pragma once

#include "screens/treasure_making/WorkshopPage.h"

// The older page of the workshop, which only links lead to. It strengthens and melts in its
// own way, and shares casting, washing and refining with the transform page.
class TreasureStrengthenLayer : public WorkshopPage {
public:
    static TreasureStrengthenLayer* create() { return createRef<TreasureStrengthenLayer>(); }
    const char* className() const override { return "TreasureStrengthenLayer"; }
    TreasureStrengthenLayer() : WorkshopPage(kStrengthenPage) {}
    bool init() override;

    // Empties the pane, also when it is the one that is shown.
    void setCurFunction(int select, int index) override;
    void setStrengthMenuState(int state) override;
    // Closes the whole workshop in a second.
    void RemoveAllParentLayer() override;

private:
    WorkshopPane* makePane(int function) override;
    void showFrame(int function) override;
    void showRules() override;
    TreasureGroups listTreasures() const override;
};
