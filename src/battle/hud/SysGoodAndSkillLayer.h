#pragma once

#include "battle/hud/GoodAndSkillPicker.h"

// The list of SysGoodAndSkillLayer.
class SysGoodAndSkillTableView : public GoodAndSkillList {
public:
    static SysGoodAndSkillTableView* create(EventDelegate* delegate, int kind, int heroId);
    const char* className() const override { return "SysGoodAndSkillTableView"; }
    bool init(EventDelegate* listener, int listKind, int heroId);

private:
    bool isUsable(int id) const override;
};

// The picker that the action menu opens for an item or a strategy; the battle waits for it.
// The screens of generals open it to show what one of them can learn.
class SysGoodAndSkillLayer : public GoodAndSkillPicker {
public:
    enum Kind { kItems = kPicksItems, kStrategies = kPicksStrategies, kViewOnly = kShowsStrategies };
    // Posted by the tutorial: the last slot is selected.
    static constexpr const char* kGuideEvent = "SysGoodAndSkillLayer_onEvent";

    static SysGoodAndSkillLayer* create(BattleControler* controler, int kind, bool battleStyle, HistoryActor* actor);
    static SysGoodAndSkillLayer* create(HistoryActor* actor);
    ~SysGoodAndSkillLayer() override;
    const char* className() const override { return "SysGoodAndSkillLayer"; }
    bool init(BattleControler* controler, int pickerKind, bool isBattleStyle, HistoryActor* general);

    // The layer manager and the tutorial's hooks don't hear of it.
    void onEnter() override { Layer::onEnter(); }
    void onExit() override { Layer::onExit(); }

    using YxLayer::childCallBack;
    // The tutorial's tap uses what is selected.
    void childCallBack(Json::Value message) override;

private:
    static Design designOf(int pickerKind);
    void addPlainWaysOut(int pickerKind);
    Areas areasOf(const SkillAttr& skill) const override;

    RefPtr<EventListener> guideListener;
};
