// Placeholder
#pragma once

#include "screens/treasure_making/MakingPane.h"

// Takes one treasure and decomposes or resets it.
class DecomposePane : public MakingPane {
public:
    static DecomposePane* create(WorkshopPage* page, int function) { return createRef<DecomposePane>(page, function); }
    const char* className() const override { return "DecomposePane"; }

private:
    void initElemShow() override { slots = {addTreasureSlot(this, {283, 281})}; }
    void refreshShow() override { showSlots(); }
    void SendNetRequest() override {}
};
