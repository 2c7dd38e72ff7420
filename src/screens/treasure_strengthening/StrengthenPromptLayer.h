#pragma once

#include "screens/treasure_making/RuleLayers.h"

// The rules of a function of the strengthen page, as a picture. The transform page shows
// those of washing with it too.
class StrengthenPromptLayer : public RuleInfoLayer {
public:
    static StrengthenPromptLayer* create(int function) { return createRef<StrengthenPromptLayer>(function); }
    const char* className() const override { return "StrengthenPromptLayer"; }
    using RuleInfoLayer::init;
    bool init(int function);
};
