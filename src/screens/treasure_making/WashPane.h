// Placeholder
#pragma once

#include "screens/treasure_making/Workshop.h"
#include "screens/treasure_making/WorkshopPane.h"

// Rolls a treasure's random attribute anew, on either page.
class WashPane : public WorkshopPane {
public:
    static WashPane* create(WorkshopPage* page) { return createRef<WashPane>(page, kWashFunction); }
    const char* className() const override { return "WashPane"; }

private:
    void initElemShow() override { slot = addTreasureSlot(this, {283, 281}); }
    void refreshShow() override { showInSlot(slot, chosenTreasure()); }

    TreasureBoxSprite* slot = nullptr;
};
