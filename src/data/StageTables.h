// Chapter maps, the story hall, and the rewards of stages.
#pragma once

#include "data/TableMap.h"

// A chapter map: what groups the wars of a place.
struct NetMapName {
    int index = 0; // place in the file, from 1
    int mapid = 0;
    std::string name;
    std::string dailyImg;
    int map = 1;
    int maptype = 0;
    int rank = 0;
    int text_county_img = 0;
    int line = 1;
    int hid_num = 0;
    int chapterid = 0;
    IntMap items; // goods shown in its entry
    GroupMap reward1;
    GroupMap reward2;
    GroupMap reward3;
    int buyCnt = 0; // with startWarCnt, the tries that can be had in a day
    int startWarCnt = 0;
    int buyGold = 0;
    int goLv = 0; // lord level needed
    std::string help;
    int en_lv_start = 0;
    int en_lv_end = 0;
};

// A map of the story hall, and what opens it.
struct NetStory {
    int mapid = 0;
    int map_img = 0;
    int img = 0;
    int text_img = 0;
    int warid_con = 0;
    int map_con = 0;
    IntMap hero_con;
    std::string name;
};

struct NetJtfbReward {
    int warid = 0;
    int rank = 0;
    GroupMap reward;
};

struct WarGetItemGood {
    int good_id = 0;
    int count = 0;
};

struct WarGetItemDifficultyData {
    int warId = 0;
    int id = 0;
    std::unique_ptr<WarGetItemGood> normal_good;
    std::unique_ptr<WarGetItemGood> luxury_good;
};

struct WarGetItemStageData {
    std::string title;
    std::string mult;
    std::string gold_num;
    std::string charge_id;
    RecordMap<WarGetItemDifficultyData> awards;
};

struct WarGetItemAwardData {
    std::string name;
    RecordMap<WarGetItemStageData> stages;
};

struct StageTables {
    RecordMap<NetMapName> m_mNetMapName;
    RecordMap<NetStory> m_mNetStory;
    TableMap<int, RecordMap<NetJtfbReward>> m_mJtfbReward; // guild-boss war, rank
    RecordMap<WarGetItemAwardData> m_mWarGetItemAward;     // groups, stages and awards by place

    // The list of daily maps follows from the chapter maps: nothing is read.
    void getDailyMainDatas() {}
    void getNetMapName();
    void getNetStory();
    void getNetJtfbReward();
    void getWarGetItemData();
};
