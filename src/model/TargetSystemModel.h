#pragma once

#include "data/TableMap.h"

// A quest of the main line or of a branch line. Their tables differ in the texts.
struct TargetMainQuest {
    int id = 0;
    std::string content;
    IntMap reward;
    int goToType = 0; // the feature that it leads to
    bool close = false;
};

struct TargetBranchQuest {
    int id = 0;
    std::string guideContent;
    std::string targetContent;
    IntMap reward;
    int goToType = 0;
    bool close = false;
};

struct TargetBranch {
    int id = 0;
    std::string title;
    IntMap roadIds; // by position
    std::string questFile;
    RecordMap<TargetBranchQuest> quests;
};

// An entry of a branch's growing road.
struct TargetRoad {
    int id = 0;
    int goToType = 0;
    std::string title;
    std::string content;
    std::string icon;
    bool close = false;
};

struct TargetQuestState {
    bool claimable = false;
    std::string progress;
};

// The growth targets: quests of a main line and of branch lines, told by the tables,
// and how far the player is in each line, told by the server.
class TargetSystemModel {
public:
    static TargetSystemModel* getInstance();

    void loadLocalData();
    void loadNetData(const Json::Value& result);
    void resetNetData();

    void setEnterRedPoint();
    bool getEnterRedPoint() const { return enterRedPoint; }

    TargetMainQuest* getCurrentMainQuest() const { return mainQuests[curMainId]; }
    bool getCurrentMainStatus() const { return mainStatus != 0; }
    TargetBranch* getBranchData(int id) const { return branches[id]; }
    TargetRoad* getRoadData(int id) const { return roads[id]; }
    std::map<int, std::map<int, TargetQuestState>> getBranches() const { return branchStates; }
    TargetBranchQuest* getCurrentBranchQuest() const;
    bool getCurrentBranchCanReceive() const { return currentState().second.claimable; }
    std::string getCurrentBranchProcess() const { return currentState().second.progress; }

    void receiveItem(int taskType); // 1 the main quest's reward, 2 the selected branch's

    RecordMap<TargetMainQuest> mainQuests;
    RecordMap<TargetBranch> branches;
    RecordMap<TargetRoad> roads;
    int curMainId = 0;
    int mainStatus = 0;                                          // not 0: the reward can be claimed
    std::map<int, std::map<int, TargetQuestState>> branchStates; // branch to its one current quest
    int curBranch = 0;                                           // selected on the screen

private:
    bool loadBranches();
    void loadMainState(const Json::Value& lines);
    void loadBranchState(int branch, const Json::Value& quests);
    std::pair<int, TargetQuestState> currentState() const; // quest 0 without one

    bool enterRedPoint = false;
};
