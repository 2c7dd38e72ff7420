// Placeholder
#pragma once

#include "core/YxLayer.h"

class BattleControler;

// The panels over the battle map.
class BattlefieldInfoLayer : public YxLayer {
public:
    enum Phase { kOverview = 1, kUnitFocus = 2 };
    enum MiniMapMode { kToggleMiniMap = 0, kShowMiniMap = 1, kHideMiniMap = 2 };

    static BattlefieldInfoLayer* create(BattleControler*) { return createRef<BattlefieldInfoLayer>(); }
    BattlefieldInfoLayer() : YxLayer(false) {}
    const char* className() const override { return "BattlefieldInfoLayer"; }

    void setBattleShow(int /*phase*/) {}
    void updataRoundShow() {}
    void updataWeatherIcon() {}
    void updataWinCon(bool /*atEnd*/) {}
    void hurtBossHp(int /*hp*/) {}
    void setSettingIsVisible() {}
    void setAutoMenuState(bool /*on*/) {}
    void setAutoMenuEnable(bool /*enabled*/) {}
    void updateAutoMenuState() {}
    void setReplayMenuState() {}
    void updateMiniMapVisible(int /*mode*/) {}
    void miniMapInit() {}

    void updataActorShow(HistoryActor*) {}
    void updateActionMenu() {}
    void updateActionInfo() {}
    void setActionMenuFalse() {}
    void updateLandInfo() {}
    void guideClickSkill() {}
};
