#pragma once

#include "screens/treasure_making/MakingPane.h"

// Takes one treasure and decomposes or resets it. The menu offers only the decomposing of
// artifacts.
class DecomposePane : public MakingPane {
public:
    static DecomposePane* create(WorkshopPage* page, int function) { return createRef<DecomposePane>(page, function); }
    const char* className() const override { return "DecomposePane"; }

private:
    void initElemShow() override;
    void refreshShow() override { showSlots(); }
    void SendNetRequest() override;
};
