#pragma once

#include "screens/event_wars/ActivitiesWarBaseData.h"
#include "screens/rankings/FloorRankLayer.h"

// The ranking of the ranked floors, with the way to what the places bring.
class ActivitiesRankLayer : public FloorRankLayer {
public:
    // Of the reply to "getActivitiesRank".
    static ActivitiesRankLayer* create(const Json::Value& result, const EventWarRecord& event) {
        return createRef<ActivitiesRankLayer>(result, event);
    }
    const char* className() const override { return "ActivitiesRankLayer"; }
    using FloorRankLayer::init;
    bool init(const Json::Value& result, const EventWarRecord& event);

private:
    void addClaimTime(const ActivitiesWarBaseData& event) const;
    void addRewardButton(const EventWarRecord& event);
};
