// Placeholder
#pragma once

#include "screens/treasure_making/Workshop.h"
#include "screens/treasure_making/WorkshopPane.h"

// Enchants a treasure on the transform page.
class TreasureAddAttrNode : public WorkshopPane {
public:
    static TreasureAddAttrNode* create(WorkshopPage* page) {
        return createRef<TreasureAddAttrNode>(page, kEnchantFunction);
    }
    const char* className() const override { return "TreasureAddAttrNode"; }

private:
    void initElemShow() override { slot = addTreasureSlot(this, {283, 281}); }
    void refreshShow() override { showInSlot(slot, chosenTreasure()); }

    TreasureBoxSprite* slot = nullptr;
};
