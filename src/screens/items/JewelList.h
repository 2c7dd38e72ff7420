#pragma once

#include "ui/kit/ListLayer.h"

// The base of the grids of the player's jewels. The selection is that of a kind of jewel,
// and ends when the last of them is used.
class JewelList : public ListLayer {
public:
    using ListLayer::ListLayer;

    int jewelAt(int index) const { return jewelList.at(index); }
    // 0 when none is selected.
    int getSelectedJewelryGoodId() const { return selectedIndex() == kNoItem ? 0 : jewelAt(selectedIndex()); }

protected:
    int itemCount() const override { return static_cast<int>(jewelList.size()); }
    std::string itemId(int index) const override { return std::to_string(jewelAt(index)); }

    std::vector<int> jewelList; // goods ids
};
