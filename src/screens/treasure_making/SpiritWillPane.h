// Placeholder
#pragma once

#include "screens/treasure_making/Workshop.h"
#include "screens/treasure_making/WorkshopPane.h"

// Merges generals into a greater one.
class SpiritWillPane : public WorkshopPane {
public:
    static SpiritWillPane* create(WorkshopPage* page) { return createRef<SpiritWillPane>(page, kSpiritWillFunction); }
    const char* className() const override { return "SpiritWillPane"; }

private:
    void initElemShow() override { slot = addTreasureSlot(this, {283, 281}); }
    void refreshShow() override { showInSlot(slot, chosenTreasure()); }

    TreasureBoxSprite* slot = nullptr;
};
