#pragma once

#include "core/YxLayer.h"
#include "ui/kit/Kit.h"

// The rules of a war as a picture. A tap beside it closes it.
class WarRulePicture : public YxLayer {
public:
    using YxLayer::init;
    bool init(const char* picture) {
        if (!YxLayer::init()) return false;
        addChild(LayerColor::create({0, 0, 0, 155}));
        Sprite* panel = addPicture(this, "img_ui/treasure/Strengthen/cont_6.png", uiScreenCentre());
        addCentred(panel, uiPicture(picture));
        closeOnTapOutside(this, panel);
        return true;
    }
};

// Those of the defensive war, or of the boss war.
class DefensiveBattleRuleLayer : public WarRulePicture {
public:
    static constexpr int kOfBossWar = 1;

    static DefensiveBattleRuleLayer* create(int ruleType) {
        return createRef<DefensiveBattleRuleLayer>(ruleType == kOfBossWar ? "img_ui/Defensive_war/text_8.png"
                                                                          : "img_ui/Defensive_war/text_4.png");
    }
    const char* className() const override { return "DefensiveBattleRuleLayer"; }
};

// What the two wars are.
class BossWithDefensiveRuleLayer : public WarRulePicture {
public:
    static BossWithDefensiveRuleLayer* create() {
        return createRef<BossWithDefensiveRuleLayer>("img_ui/Defensive_war/text_7.png");
    }
    const char* className() const override { return "BossWithDefensiveRuleLayer"; }
};
