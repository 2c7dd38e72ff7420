// Placeholder
#pragma once

#include "screens/treasure_making/Workshop.h"
#include "screens/treasure_making/WorkshopPane.h"

// Strengthens a treasure, with the odds shown.
class TreasureStrengthenNewNode : public WorkshopPane {
public:
    static TreasureStrengthenNewNode* create(WorkshopPage* page) {
        return createRef<TreasureStrengthenNewNode>(page, kStrengthenFunction);
    }
    const char* className() const override { return "TreasureStrengthenNewNode"; }

private:
    void initElemShow() override { slot = addTreasureSlot(this, {283, 281}); }
    void refreshShow() override { showInSlot(slot, chosenTreasure()); }

    TreasureBoxSprite* slot = nullptr;
};
