#pragma once

#include "core/YxLayer.h"

class HistoryGoods;

// Tells about a stage of the defensive war and what it brings, and leads to the roster when it is the one to be
// fought next. A tap beside it closes it.
class DefensiveBattleCityInfoLayer : public YxLayer {
public:
    static DefensiveBattleCityInfoLayer* create(int warId, bool isCurrent) {
        return createRef<DefensiveBattleCityInfoLayer>(warId, isCurrent);
    }
    const char* className() const override { return "DefensiveBattleCityInfoLayer"; }
    using YxLayer::init;
    bool init(int warId, bool isCurrent);

private:
    static float addTexts(Node* panel, const NetWarInfo& war);
    void addRewards(Node* panel, const NetWarInfo& war, float top);

    std::deque<HistoryGoods> shownGoods; // the icons point into it
};
