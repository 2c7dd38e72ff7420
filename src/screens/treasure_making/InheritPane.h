// Placeholder
#pragma once

#include "screens/treasure_making/Workshop.h"
#include "screens/treasure_making/WorkshopPane.h"

// Hands what one treasure has gained on to another.
class InheritPane : public WorkshopPane {
public:
    static InheritPane* create(WorkshopPage* page) { return createRef<InheritPane>(page, kInheritFunction); }
    const char* className() const override { return "InheritPane"; }

private:
    void initElemShow() override { slot = addTreasureSlot(this, {283, 281}); }
    void refreshShow() override { showInSlot(slot, chosenTreasure()); }

    TreasureBoxSprite* slot = nullptr;
};
