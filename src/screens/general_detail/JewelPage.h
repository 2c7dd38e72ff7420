// Placeholder
#pragma once

#include "screens/general_detail/DetailPage.h"

// The jewels of a general.
class JewelPage : public DetailPage {
public:
    using DetailPage::DetailPage;
    void refresh() override {}
};
