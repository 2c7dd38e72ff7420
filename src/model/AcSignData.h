#pragma once

#include "model/AcSpecificData.h"

// The month event's sign-in: a reward for each day on which the player has come.
class AcSignData : public AcSpecificData {
public:
    // Of the configuration, or of a claim's reply, which names only what has changed.
    void loadJson(const Json::Value& data) override;
    bool isGetItemWithDay(int day) const { return receivedDays.contains(day); }

    std::map<int, std::map<int, int>> dayRewards; // day to goods id to count
    std::set<int> receivedDays;
    int signNum = 0; // days so far
    std::string content;
};
