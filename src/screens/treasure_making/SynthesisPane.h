#pragma once

#include "screens/treasure_making/MakingPane.h"

// Composes pairs of treasures of one star into random ones of the next.
class SynthesisPane : public MakingPane {
public:
    static SynthesisPane* create(WorkshopPage* page) { return createRef<SynthesisPane>(page, kComposeFunction); }
    const char* className() const override { return "SynthesisPane"; }

private:
    void initElemShow() override;
    void refreshShow() override;
    void SendNetRequest() override;

    TreasureBoxSprite* product = nullptr;
};
