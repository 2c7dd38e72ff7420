// Placeholder
#pragma once

#include "screens/treasure_making/MakingPane.h"

// Makes random treasures of five materials.
class MakePane : public MakingPane {
public:
    static MakePane* create(WorkshopPage* page) { return createRef<MakePane>(page, kMakeFunction); }
    const char* className() const override { return "MakePane"; }

private:
    void initElemShow() override { slots = {addTreasureSlot(this, {283, 281})}; }
    void refreshShow() override { showSlots(); }
    void SendNetRequest() override {}
};
