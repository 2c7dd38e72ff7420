#pragma once

#include "screens/treasure_making/MakingPane.h"

// Makes random treasures of fragments, with at least the star that the menu has chosen.
class FragmentPane : public MakingPane {
public:
    static FragmentPane* create(WorkshopPage* page) { return createRef<FragmentPane>(page, kFragmentFunction); }
    const char* className() const override { return "FragmentPane"; }

private:
    void initElemShow() override;
    void refreshShow() override;
    void SendNetRequest() override;

    TreasureBoxSprite* fragment = nullptr;
    Label* starRange = nullptr;
    Label* amount = nullptr;
};
