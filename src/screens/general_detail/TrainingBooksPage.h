// Placeholder
#pragma once

#include "screens/general_detail/DetailPage.h"

// Feeds training books to a general.
class TrainingBooksPage : public DetailPage {
public:
    using DetailPage::DetailPage;
    void refresh() override {}
};
