// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The player's latest fights in the arena, the glorious war or the cross-server war.
class PvpRecodeTableView : public PlaceholderPanel {
public:
    static PvpRecodeTableView* create(Json::Value) { return createRef<PvpRecodeTableView>(); }
    const char* className() const override { return "PvpRecodeTableView"; }
};
