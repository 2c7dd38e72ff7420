// The state of the training grounds as the server tells it, and the figures that follow from it.
#pragma once

inline constexpr int kTrainingGrounds = 3; // numbered from 1
inline constexpr int kSecondsATrainingPoint = 60;

// One ground.
struct TrainingNetData {
    // What the report leaves out stays as it is.
    void merge(const Json::Value& report);
    // Also after its end, until the server has paid it out.
    bool isRunning() const { return endTime > 0; }

    int lv = 0;
    int curExp = 0, maxExp = 0;
    int type = 0;
    int64_t startTime = 0, endTime = 0; // milliseconds of the server's clock
};

// What finishing at once is charged for: the points that are left, as far as the next level needs them.
inline int pointsToBuy(int minutesLeft, int expLeft) { return std::max(0, std::min(minutesLeft, expLeft)); }

// In gold. The local server charges by the same rule.
inline int quickFinishPrice(int points) {
    constexpr int kPointsAGold = 3;
    return points / kPointsAGold + (points % kPointsAGold != 0);
}

// The percentages of a ground's level: that of attack, then that of defence. One that has not begun is 0.
std::array<int, 2> trainingBonuses(int ground, int level);
