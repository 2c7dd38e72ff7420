// Placeholder
#pragma once

#include "screens/treasure_making/Workshop.h"
#include "screens/treasure_making/WorkshopPane.h"

// Enchants a treasure on the strengthen page.
class EnchantPane : public WorkshopPane {
public:
    static EnchantPane* create(WorkshopPage* page) { return createRef<EnchantPane>(page, kEnchantFunction); }
    const char* className() const override { return "EnchantPane"; }

private:
    void initElemShow() override { slot = addTreasureSlot(this, {283, 281}); }
    void refreshShow() override { showInSlot(slot, chosenTreasure()); }

    TreasureBoxSprite* slot = nullptr;
};
