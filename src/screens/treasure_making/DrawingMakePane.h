// Placeholder
#pragma once

#include "screens/treasure_making/MakingPane.h"

// Forges the treasure of a drawing.
class DrawingMakePane : public MakingPane {
public:
    static DrawingMakePane* create(WorkshopPage* page) { return createRef<DrawingMakePane>(page, kDrawingFunction); }
    const char* className() const override { return "DrawingMakePane"; }

private:
    void initElemShow() override { slots = {addTreasureSlot(this, {283, 281})}; }
    void refreshShow() override { showSlots(); }
    void SendNetRequest() override {}
};
