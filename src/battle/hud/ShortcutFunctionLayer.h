// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The battle's confirmations, and the notice that a reply was tampered with.
class ShortcutFunctionLayer : public PlaceholderPanel {
public:
    enum Kind { kLevy, kLevyWithNotice, kSweep, kEndRound, kRetreat, kInvalidData, kLeaveBattle };

    static ShortcutFunctionLayer* create(EventDelegate*, int /*kind*/, int /*count*/, int /*reserved*/) {
        return createRef<ShortcutFunctionLayer>();
    }
    const char* className() const override { return "ShortcutFunctionLayer"; }
};
