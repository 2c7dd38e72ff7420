// Placeholder
#pragma once

#include "screens/general_detail/DetailPage.h"

// The outfits of a general.
class OutfitPage : public DetailPage {
public:
    using DetailPage::DetailPage;
    void refresh() override {}
    // For a preview: turns to that outfit if it is listed.
    void showOutfit(int) {}
};
