// The modes beside the campaign: trial, journey, tower, defence, boss, city war,
// dispatch missions and the stage tabs of the events.
#pragma once

#include "data/TableMap.h"

// A floor of the trial.
struct TrialBase {
    int order = 0; // place in the file
    int id = 0;
    int mapid = 0; // whose wars are fought
    int floor = 0;
    int img = 0;
    std::string name;
    IntMap open_hero;
};

// What a boss of the journey brings in place of his own. The texts are lists that
// the dispatch of enemies reads.
struct NetQianLiBoss {
    int hero_id = 0;
    int copy_id = 0;
    std::string seid;
    std::string equip;
    std::string shuxing;
};

struct ExpeditionTowerData {
    int warid = 0;
    int mapid = 0;
    int lv = 0;
    IntMap reward; // goods to count
};

// A city of the defensive war.
struct NetDefensiveMap {
    int order = 0; // place in the file; requests name the city by it + 1
    int mapid = 0;
    int text_img = 0;
    int map_img = 0;
    int rank = 0; // lord level needed
    int ownpoint = 0;
    int ratio = 0;
    std::string name;
};

struct BossWarRankListData {
    int id = 0;
    IntMap rank; // first and last rank that the row rewards
    GroupMap reward;
    GroupMap dreward;
};

struct NetCityBattle {
    int no = 0;
    int spec = 0;
    int terrain_type = 0;
    int level = 0;
    int output_gold = 0;
    int output_silver = 0;
    int coordinate_x = 0;
    int coordinate_y = 0;
    std::string name;
    std::string scale;
    std::string terrain;
};

// A mission on which generals are sent away, with what it asks of them.
struct DispatchDate {
    int id = 0;
    int star = 0;
    int imgid = 0;
    int time = 0;
    int herolevel = 0;
    int heronumber = 0;
    std::string name;
    IntMap heroid;
    IntMap camp;
    IntMap cid;
    IntMap gender;
    GroupMap reward;
};

struct ChallengeTables {
    RecordMap<TrialBase> m_mTrialBase;
    IntMap m_mTrialOrder; // place in the file to trial id
    RecordMap<NetQianLiBoss> m_mQianLiBoss;
    RecordMap<ExpeditionTowerData> m_mExpeditionTower;
    RecordMap<NetDefensiveMap> m_mDefensiveMap;
    RecordMap<BossWarRankListData> m_mBossWarRank; // these two by place in the file
    RecordMap<BossWarRankListData> m_mTrailTowerRank;
    RecordMap<NetCityBattle> m_mCityBattle; // by place in the file
    RecordMap<DispatchDate> m_mDispatchDate;

    // Stage tabs of the events: title and war ids of each tab.
    TextMap m_mDefenceTabTitle;
    GroupMap m_mDefenceTabWarIds;
    TextMap m_mStarSearchTabTitle;
    GroupMap m_mStarSearchTabWarIds;
    TextMap m_mRomanceTabTitle;
    GroupMap m_mRomanceTabWarIds;
    TextMap m_mBreakTabTitle;
    GroupMap m_mBreakTabWarIds;
    TextMap m_mArmsChallengeTabTitle;
    GroupMap m_mArmsChallengeTabWarIds;

    void getNetWuJin();
    void getNetQianliBoss();
    void getNetCityBattle();
    void getDicExpedition();
    void getDefensiveMapData();
    void getNetBossWarRankData();
    void getDispatchlList();
    void getDefenceTabData();
    void getStarSearchTabData();
    void getRomanceTabData();
    void getBreakTabData();
    void getArmsChallengeTabData();
};
