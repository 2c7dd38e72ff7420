#pragma once

#include "model/AcSpecificData.h"

// What the month event's five kinds of stages share: tabs of levels, each of them a war, and how far the player is.
// Tabs and levels count from 0.
class AcLevelData : public AcSpecificData {
public:
    enum LevelStatus { kLocked, kOpen };

    // The wars come from the design tables, the progress from the data, whose tabs are named "1", "2" and so on.
    void loadJson(const Json::Value& data) override;
    void resetData() override;
    virtual int getTabSelectedIndex() { return tabSelectedIndex; }
    virtual void setTabSelectedIndex(int tab) { tabSelectedIndex = tab; }

    bool isTabOpen(int tab) const;
    int getSelectedLevel() { return levelSelectedMap[tabSelectedIndex]; }
    int getSelectedWar() { return levelWarIdMap[tabSelectedIndex][getSelectedLevel()]; }

    std::map<int, int> levelSelectedMap; // tab to the level that is selected in it
    std::map<int, std::string> tabTitleMap;
    std::map<int, bool> tabOpenMap; // only of kinds that lock tabs
    std::map<int, std::map<int, int>> levelWarIdMap;
    std::map<int, std::map<int, LevelStatus>> levelStatusMap;
    std::map<int, std::map<int, bool>> levelPassMap;
    std::map<int, std::map<int, int>> levelStarMap;

protected:
    AcLevelData(LimitedLoopAcType kind, const TextMap& titles, const GroupMap& wars)
        : kind(kind), titles(titles), wars(wars) {}

    virtual void loadTab(const Json::Value& tabData, int tab);
    // The levels before the current war are won, and those after it locked. Without a current war all are won.
    void markLevels(int currentWar, int tab);

private:
    const LimitedLoopAcType kind;
    const TextMap& titles;
    const GroupMap& wars;
    int tabSelectedIndex = 0;
};
