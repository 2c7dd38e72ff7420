// What the task guide lists: the tables' tasks with what the server says of them.
#pragma once

enum ManualState { kTaskInProgress = 0, kTaskClaimable = 1, kTaskClaimed = 2 };

struct OperateManualData {
    static constexpr int kNoLink = 0;
    bool isInProgress() const { return curNum < maxNum && state <= kTaskInProgress; }

    int id = 0;
    int type = kNoLink; // where it leads; nowhere while the lord's level is too low
    int state = kTaskInProgress;
    int maxNum = 0;
    int curNum = 0;
    std::string name;
    std::map<int, int> goods;
};

// An entry of the list at the left.
struct OperateManualTypeData {
    static constexpr int kWaysEntryType = 9999; // has no tasks: it stands for the ways to obtain goods

    // From the player's states. The tasks keep their order, so that none moves under the finger.
    void refreshStates();

    int lv = 0;
    int type = 0;
    bool done = false; // every reward is claimed
    bool red = false;  // one can be claimed
    std::string name{};
    std::string title{};
    std::vector<OperateManualData> tasks{};
};

// The reply's "data" replaces the player's states; a reply without it leaves them.
void takeManualStates(const Json::Value& result);
// In the order of the list: the ways, the entries that ask for a level, then the others.
std::vector<OperateManualTypeData> manualEntries(const std::map<int, int>& progress);
