#pragma once

#include "screens/items/JewelList.h"

// A jewel was tapped; the object is its ListCell.
inline constexpr const char* kJewelrySelectNotice = "ACTORLAYER_JEWELRY_SELECT";

// All the player's jewels, in the inlay dialog. A long press tells about one.
class NewAddJewelryTableView : public JewelList {
public:
    static NewAddJewelryTableView* create() { return createRef<NewAddJewelryTableView>(); }
    const char* className() const override { return "NewAddJewelryTableView"; }
    NewAddJewelryTableView() : JewelList(false) {}
    bool init() override;

    // After the counts have changed.
    void resetTable();

private:
    ListCell* makeCell() override;
};
