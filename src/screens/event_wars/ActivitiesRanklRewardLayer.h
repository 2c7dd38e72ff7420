#pragma once

#include "screens/event_wars/ActivitiesWarBaseData.h"
#include "screens/rankings/RankRewardLayer.h"

// What the ranked floors pay: of each ten, the first nine alike and the tenth more.
class ActivitiesRanklRewardLayer : public RankRewardLayer {
public:
    static ActivitiesRanklRewardLayer* create(const EventWarRecord& event) {
        return createRef<ActivitiesRanklRewardLayer>(event);
    }
    const char* className() const override { return "ActivitiesRanklRewardLayer"; }
    using RankRewardLayer::init;
    bool init(const EventWarRecord& event);
};
