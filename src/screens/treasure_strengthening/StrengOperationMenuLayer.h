#pragma once

#include "screens/treasure_making/OperationMenuLayer.h"

// The menu of the strengthen page.
class StrengOperationMenuLayer : public OperationMenuLayer {
public:
    static StrengOperationMenuLayer* create(WorkshopPage* page);
    const char* className() const override { return "StrengOperationMenuLayer"; }

    // Leaves the group of the chosen entry folded or unfolded as it is.
    void setSelectElem(int entry, int child) override;
};
