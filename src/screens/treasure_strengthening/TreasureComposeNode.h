// Placeholder
#pragma once

#include "screens/treasure_making/Workshop.h"
#include "screens/treasure_making/WorkshopPane.h"

// Composes a treasure of the next star around a main one.
class TreasureComposeNode : public WorkshopPane {
public:
    static TreasureComposeNode* create(WorkshopPage* page) {
        return createRef<TreasureComposeNode>(page, kComposePaneFunction);
    }
    const char* className() const override { return "TreasureComposeNode"; }

private:
    void initElemShow() override { slot = addTreasureSlot(this, {283, 281}); }
    void refreshShow() override { showInSlot(slot, chosenTreasure()); }

    TreasureBoxSprite* slot = nullptr;
};
