#pragma once

#include "core/YxLayer.h"

// Tells about a boss before the fight: who he is, what he can do, and how the battle is counted. Its button leads to
// the roster. There is no such screen for a war without an army.
class ShowBossInfoLayer : public YxLayer {
public:
    static ShowBossInfoLayer* create(int warId) { return createRef<ShowBossInfoLayer>(warId); }
    const char* className() const override { return "ShowBossInfoLayer"; }
    using YxLayer::init;
    bool init(int warId);

private:
    void addBoss(Sprite* panel, const NetWarInfo& war) const;
    void addDetails(Sprite* panel, const NetWarInfo& war, const Json::Value& army) const;

    int bossHeroId = 0;
};
