// Placeholder
#pragma once

#include "screens/treasure_making/MakingPane.h"

// Fuses five artifacts into one.
class PowerMakePane : public MakingPane {
public:
    static PowerMakePane* create(WorkshopPage* page) { return createRef<PowerMakePane>(page, kPowerMakeFunction); }
    const char* className() const override { return "PowerMakePane"; }

private:
    void initElemShow() override { slots = {addTreasureSlot(this, {283, 281})}; }
    void refreshShow() override { showSlots(); }
    void SendNetRequest() override {}
};
