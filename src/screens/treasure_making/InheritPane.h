#pragma once

#include "screens/treasure_making/WorkshopPane.h"

// Is meant to hand what one treasure has gained on to another. The server has no function
// for that and the menu no entry, so its button always finds the materials lacking.
class InheritPane : public WorkshopPane {
public:
    static InheritPane* create(WorkshopPage* page) { return createRef<InheritPane>(page, kInheritFunction); }
    const char* className() const override { return "InheritPane"; }

    void clickConfirm() override;

private:
    void initElemShow() override;
    void refreshShow() override;
    void addCostStrip();

    TreasureBoxSprite* giver = nullptr;
};
