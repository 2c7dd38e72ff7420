// Placeholder
#pragma once

#include "screens/general_detail/DetailPage.h"

// The special effects that a general carries.
class EffectsPage : public DetailPage {
public:
    using DetailPage::DetailPage;
    void refresh() override {}
};
