// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

class BattleScreen;

// What the battle is about. With autoClose it clears the screen's openLayer when it goes.
class BattleIntelligenceLayer : public PlaceholderPanel {
public:
    static BattleIntelligenceLayer* create(BattleScreen*, bool /*autoClose*/) {
        return createRef<BattleIntelligenceLayer>();
    }
    const char* className() const override { return "BattleIntelligenceLayer"; }
};
