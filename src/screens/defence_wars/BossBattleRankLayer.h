#pragma once

#include "screens/defence_wars/WarRankLayer.h"

// Who has hurt a boss most in one battle of the week. The chapter challenge shows its own boss alone.
class BossBattleRankLayer : public WarRankLayer {
public:
    // result: the ranking of that boss.
    static BossBattleRankLayer* create(const Json::Value& result, int warId, bool isSingleWar) {
        return createRef<BossBattleRankLayer>(result, warId, isSingleWar);
    }
    BossBattleRankLayer();
    const char* className() const override { return "BossBattleRankLayer"; }
    bool init(const Json::Value& result, int warId, bool isSingleWar);

private:
    void askFor(int tab, int id) override;
    // It changes while the player fights.
    bool isAlwaysAsked(int id) const override { return id == openWarId; }

    int openWarId = 0;
};
