// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

class BattleControler;

// The picker of an item or a strategy.
class SysGoodAndSkillLayer : public PlaceholderPanel {
public:
    enum Kind { kItems = 0, kStrategies = 1, kViewOnly = 2 };
    // Posted by the tutorial: the last slot is selected.
    static constexpr const char* kGuideEvent = "SysGoodAndSkillLayer_onEvent";

    static SysGoodAndSkillLayer* create(BattleControler*, int /*kind*/, bool /*battleStyle*/, HistoryActor*) {
        return createRef<SysGoodAndSkillLayer>();
    }
    static SysGoodAndSkillLayer* create(HistoryActor*) { return createRef<SysGoodAndSkillLayer>(); }
    const char* className() const override { return "SysGoodAndSkillLayer"; }
};
