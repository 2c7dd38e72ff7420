#pragma once

// One row: the step of an achievement that the player works on, or its last.
class AchievementElemData {
public:
    enum State { kInProgress, kClaimable, kCompleted };

    int getIndex() const { return index; } // the step's id
    void setIndex(int value) { index = value; }
    int getType() const { return type; }
    void setType(int value) { type = value; }
    int getRateOfProgress() const { return rateOfProgress; }
    void setRateOfProgress(int value) { rateOfProgress = value; }
    State getEnableReceive() const { return enableReceive; }
    void setEnableReceive(State value) { enableReceive = value; }

private:
    int index = 0;
    int type = 0;
    int rateOfProgress = 0;
    State enableReceive = kInProgress;
};

// What a step's class says.
inline constexpr int kSecretAchievement = 2;   // listed only once it is reached, and then first
inline constexpr int kUnlistedAchievement = 3; // claimed elsewhere

// Which achievements each tab lists, and in which order.
class AchievementLists {
public:
    // progress: as AchievementTool::getAchievementData gives it.
    void initElemData(const std::map<int, std::map<int, int>>& progress);
    // Moves the row on. While it can be claimed again, all rows keep their places.
    void claim(int type, int claimedId);

    // The types in the tab's order. The unfinished ones are the claimable, then those in progress.
    std::vector<int> typesOf(int tab, bool unfinishedOnly) const;
    const AchievementElemData& rowOf(int type) const { return rows.at(type); }
    // The lowest tab that has something to claim, or the first.
    int firstTab() const;

private:
    bool isIn(int type, AchievementElemData::State state) const { return rowOf(type).getEnableReceive() == state; }
    void setUnfinishedAchievement();

    std::map<int, AchievementElemData> rows;                   // by type
    std::map<int, std::vector<int>> allLists, unfinishedLists; // by tab
};
