// Placeholder
#pragma once

#include "screens/general_detail/DetailPage.h"

// The vice generals of a main general.
class ViceGeneralPage : public DetailPage {
public:
    using DetailPage::DetailPage;
    void refresh() override {}
    // 0 the main general, 1 the vice general, 2 the slot, 3 assign (1) or take off (0). Never empty.
    void selectHeroServant(const std::map<int, int>&) {}
};
