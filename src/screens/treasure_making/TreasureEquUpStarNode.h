// Placeholder
#pragma once

#include "screens/treasure_making/Workshop.h"
#include "screens/treasure_making/WorkshopPane.h"

// Gives a treasure its next star.
class TreasureEquUpStarNode : public WorkshopPane {
public:
    static TreasureEquUpStarNode* create(WorkshopPage* page) {
        return createRef<TreasureEquUpStarNode>(page, kUpStarFunction);
    }
    const char* className() const override { return "TreasureEquUpStarNode"; }

private:
    void initElemShow() override { slot = addTreasureSlot(this, {283, 281}); }
    void refreshShow() override { showInSlot(slot, chosenTreasure()); }

    TreasureBoxSprite* slot = nullptr;
};
