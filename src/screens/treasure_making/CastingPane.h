// Placeholder
#pragma once

#include "screens/treasure_making/Workshop.h"
#include "screens/treasure_making/WorkshopPane.h"

// Rolls the effects of a strengthened treasure anew, on either page.
class CastingPane : public WorkshopPane {
public:
    static CastingPane* create(WorkshopPage* page) { return createRef<CastingPane>(page, kCastingFunction); }
    const char* className() const override { return "CastingPane"; }

private:
    void initElemShow() override { slot = addTreasureSlot(this, {283, 281}); }
    void refreshShow() override { showInSlot(slot, chosenTreasure()); }

    TreasureBoxSprite* slot = nullptr;
};
