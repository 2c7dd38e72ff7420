// Placeholder
#pragma once

#include "screens/general_detail/DetailPage.h"

// The general's abilities, his troop's values and his ranges.
class InformationPage : public DetailPage {
public:
    using DetailPage::DetailPage;
    void refresh() override {}
};
