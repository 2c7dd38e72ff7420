// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// Lists enchantments, and lets the player tick one of each group.
class EnchantTableViewLayer : public PlaceholderPanel {
public:
    // groups: group to position to effect. type: the first group that is shown, from 1.
    static EnchantTableViewLayer* create(EventDelegate*, std::map<int, std::map<int, int>> /*groups*/, int /*type*/) {
        return createRef<EnchantTableViewLayer>();
    }
    const char* className() const override { return "EnchantTableViewLayer"; }

    void setSelectedList(std::map<int, int> /*selected*/) {}
};
