#pragma once

#include "screens/general_detail/DetailPage.h"

class FiveElementOverview;
class NewJewelryNode;

// The jewels of a general.
class JewelPage : public DetailPage {
public:
    using DetailPage::DetailPage;
    bool init() override;
    void refresh() override;

    // Shows the same sockets as five elements, whose lines are rolled one by one. No screen
    // of the game asks for this.
    void initJewelShow();

private:
    void openElement(int element);

    NewJewelryNode* sockets = nullptr;
    FiveElementOverview* overview = nullptr;
};
