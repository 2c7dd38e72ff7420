#pragma once

// One copy of a layout's hidden cell for each of the goods (id to count), in place of what the list held. Their icons
// stand in the middle of the cell's part of that name, and tell at a tap what they are.
struct GoodsCellLook {
    const char* holder;
    float frameScale = 0.8f;
    float iconScale = 1;
};
void showGoodsCells(ListView* list, const Widget* cell, const std::map<int, int>& goods, const GoodsCellLook& look);
