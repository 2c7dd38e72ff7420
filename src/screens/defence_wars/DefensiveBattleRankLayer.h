#pragma once

#include "screens/defence_wars/WarRankLayer.h"

// Who has won the most stages of each city this week.
class DefensiveBattleRankLayer : public WarRankLayer {
public:
    // result: the ranking of the first city.
    static DefensiveBattleRankLayer* create(const Json::Value& result) {
        return createRef<DefensiveBattleRankLayer>(result);
    }
    DefensiveBattleRankLayer();
    const char* className() const override { return "DefensiveBattleRankLayer"; }
    bool init(const Json::Value& result);

private:
    void askFor(int tab, int id) override;
};
