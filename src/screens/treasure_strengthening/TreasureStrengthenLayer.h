// Placeholder
#pragma once

#include "screens/treasure_making/ArtificePane.h"
#include "screens/treasure_making/CastingPane.h"
#include "screens/treasure_making/WashPane.h"
#include "screens/treasure_strengthening/EnchantPane.h"
#include "screens/treasure_strengthening/StrengOperationMenuLayer.h"

// The older page of the workshop, which only links lead to.
class TreasureStrengthenLayer : public WorkshopPage {
public:
    static TreasureStrengthenLayer* create() { return createRef<TreasureStrengthenLayer>(); }
    const char* className() const override { return "TreasureStrengthenLayer"; }
    TreasureStrengthenLayer() : WorkshopPage(kStrengthenPage) {}
    bool init() override { return initFrame(StrengOperationMenuLayer::create(this)) && showPane(kCastingFunction); }

    void setCurFunction(int select, int index) override {
        showPane(functionInMenu(menu->getTable(), {select, index}, kNoFunction));
    }
    void setStrengthMenuState(int) override {}

private:
    WorkshopPane* makePane(int function) override {
        switch (function) {
        case kCastingFunction: return CastingPane::create(this);
        case kWashFunction: return WashPane::create(this);
        case kArtificeFunction: return ArtificePane::create(this);
        case kEnchantFunction: return EnchantPane::create(this);
        default: return nullptr;
        }
    }
    void showFrame(int function) override {
        confirmButton->setVisible(function == kCastingFunction);
        confirmButton->setPositionY(28);
    }
    void showRules() override {}
};
