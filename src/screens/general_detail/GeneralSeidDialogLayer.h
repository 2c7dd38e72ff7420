// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// Lists what one effect gives at each level of a vice general.
class GeneralSeidDialogLayer : public PlaceholderPanel {
public:
    static GeneralSeidDialogLayer* create(int /*seidId*/, int /*source*/, int /*kind*/, int /*level*/, int /*value*/) {
        return createRef<GeneralSeidDialogLayer>();
    }
    const char* className() const override { return "GeneralSeidDialogLayer"; }
};
