// Placeholder
#pragma once

#include "screens/treasure_making/MakingPane.h"

// Makes treasures of fragments.
class FragmentPane : public MakingPane {
public:
    static FragmentPane* create(WorkshopPage* page) { return createRef<FragmentPane>(page, kFragmentFunction); }
    const char* className() const override { return "FragmentPane"; }

private:
    void initElemShow() override { slots = {addTreasureSlot(this, {283, 281})}; }
    void refreshShow() override { showSlots(); }
    void SendNetRequest() override {}
};
