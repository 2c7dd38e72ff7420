// Placeholder
#pragma once

#include "screens/general_detail/DetailPage.h"

// Raises and advances a general's gear, and raises his quality.
class AscendPage : public DetailPage {
public:
    using DetailPage::DetailPage;
    void refresh() override {}
    // The player has agreed to the price of the ascension.
    void sendQualityUp() {}
};
