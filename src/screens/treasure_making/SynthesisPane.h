// Placeholder
#pragma once

#include "screens/treasure_making/MakingPane.h"

// Turns pairs of treasures into random ones of the next star.
class SynthesisPane : public MakingPane {
public:
    static SynthesisPane* create(WorkshopPage* page) { return createRef<SynthesisPane>(page, kComposeFunction); }
    const char* className() const override { return "SynthesisPane"; }

private:
    void initElemShow() override { slots = {addTreasureSlot(this, {283, 281})}; }
    void refreshShow() override { showSlots(); }
    void SendNetRequest() override {}
};
