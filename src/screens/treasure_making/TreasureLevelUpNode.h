// Placeholder
#pragma once

#include "screens/treasure_making/Workshop.h"
#include "screens/treasure_making/WorkshopPane.h"

// Raises a treasure's level with experience.
class TreasureLevelUpNode : public WorkshopPane {
public:
    static TreasureLevelUpNode* create(WorkshopPage* page) {
        return createRef<TreasureLevelUpNode>(page, kLevelUpFunction);
    }
    const char* className() const override { return "TreasureLevelUpNode"; }

private:
    void initElemShow() override { slot = addTreasureSlot(this, {283, 281}); }
    void refreshShow() override { showInSlot(slot, chosenTreasure()); }

    TreasureBoxSprite* slot = nullptr;
};
