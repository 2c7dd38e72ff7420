// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The items that fit one slot of a general.
class ChangeEquipmentTableView : public PlaceholderPanel {
public:
    // Null when there is nothing to choose from.
    static ChangeEquipmentTableView* create(int, int, EventDelegate*, int) {
        return createRef<ChangeEquipmentTableView>();
    }
    const char* className() const override { return "ChangeEquipmentTableView"; }
    void resetTableview() {}
};
