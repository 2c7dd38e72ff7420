// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The guilds that a player without one can join.
class UnionTableView : public PlaceholderPanel {
public:
    static UnionTableView* create(Json::Value) { return createRef<UnionTableView>(); }
    const char* className() const override { return "UnionTableView"; }
};
