// How far the player is with a bounty: its points, the tiers that he has claimed, and its tasks.
#pragma once

#include "screens/activity_hub/ActiveElemData.h"

struct BountyTask {
    int id = 0;
    int type = 0; // where it is done; each has a count of its own
    int target = 0;
    int points = 0; // that it brings
    int progress = 0;
    bool isDone = false;
    std::string text;
};

// A tier has two rewards, one after the other.
enum class TierState { locked, claimable, needsPass, claimableWithPass, received };

struct Bounty {
    int score = 0;
    bool hasPass = false;
    std::map<int, int> claims; // by the tier's gid
    std::vector<BountyTask> dailyTasks, roundTasks;

    // Of a state or a claim; what a reply leaves out stays.
    void take(const Json::Value& result);

    TierState stateOf(const ActiveElemGoodsData& tier) const;
    bool isClaimable(const ActiveElemGoodsData& tier) const;
    // The points of the first tier of which nothing is claimed; 0 after the last.
    int nextTarget(const std::vector<ActiveElemGoodsData>& tiers) const;
};
