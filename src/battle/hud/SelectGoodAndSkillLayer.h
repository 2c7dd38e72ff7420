#pragma once

#include "battle/hud/GoodAndSkillPicker.h"

// The list of SelectGoodAndSkillLayer.
class SelectGoodAndSkillTableView : public GoodAndSkillList {
public:
    static SelectGoodAndSkillTableView* create(EventDelegate* delegate, int mode, int heroId);
    const char* className() const override { return "SelectGoodAndSkillTableView"; }
    bool init(EventDelegate* listener, int mode, int heroId);
};

// A plainer picker of items and strategies, which knows neither the tutorial nor what a war
// forbids. The action menu opens SysGoodAndSkillLayer instead.
class SelectGoodAndSkillLayer : public GoodAndSkillPicker {
public:
    // mode: a PickerKind.
    static SelectGoodAndSkillLayer* create(BattleControler* controler, int mode, bool battleStyle);
    // Only shows his strategies.
    static SelectGoodAndSkillLayer* create(HistoryActor* general);
    const char* className() const override { return "SelectGoodAndSkillLayer"; }
    bool init(BattleControler* controler, int mode, bool isBattleStyle, HistoryActor* general);

private:
    static Design designOf(int mode);
};
