// The day's tasks, the points that they bring, and the boxes that the points open: what
// "getScoreActivity" tells, and "rewardScoreActivity" of that which has changed.
#pragma once

#include "net/NetForm.h"

struct AccumulatePointData {
    int id = 0;
    int type = 0;   // where the task is done
    int status = 0; // not 0: done
    std::string name;
};

struct DailyScore {
    std::vector<AccumulatePointData> tasks;
    std::map<int, int> thresholds; // box, from 1, to the points that it needs
    std::map<int, std::map<int, int>> goods;
    std::set<int> claimedBoxes;
    int score = 0;

    static DailyScore read(const Json::Value& result);

    int thresholdOf(int box) const;
    bool isReached(int box) const { return score >= thresholdOf(box); }
    bool isOpened(int box) const { return isReached(box) && claimedBoxes.contains(box); }
    // How much of a bar of so many parts the points fill, 0 to 1. Each box has a part, however far
    // it lies from the one before.
    float filledShare(int boxes, int parts) const;

    // Books and shows what was in the box. The screen has this record as a member.
    void claim(Node* screen, const NetForm& form, std::function<void()> changed);

private:
    void takePoints(const Json::Value& result);
};
