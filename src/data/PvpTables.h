// The guild, formations, divisions, rewards and shops of the modes between players.
#pragma once

#include "data/TableMap.h"

// Holds the records of the guild and of the modes between players, and PvpTables, which has a map
// of them for each table and the loaders that fill it. Numbers start at 0 and texts and maps
// empty, so a cell that is passed over leaves a defined value. The glory modes reuse record types
// of the others through aliases, so a changed member affects both.
struct NetGuildExp {
    int lv = 0;
    int exp = 0;
    int member_qty = 0;
};

struct NetGuildMission {
    int no = 0;
    int type = 0;
    std::string name;
    std::string description;
    int per_member = 0;
    int guild_exp = 0;
    int logic_type = 0;
    GroupMap personal_reward;
    GroupMap guild_reward;
};

struct NetPvpFormation {
    int id = 0;
    std::string name;
    int total_lv = 0;
    std::string description;
    IntMap level_up;
    IntMap seid;
    GroupMap position;
    GroupMap enemy_position;
};

struct NetPvpFormationLvUp {
    int lv = 0;
    GroupMap consume;
};

struct NetPvpShopData {
    int id = 0;
    int good_id = 0;
    int currency = 0;
    int consume = 0;
    int qty = 0;
    int special = 0;
    int week = 0;
};
using GloryShopData = NetPvpShopData;

struct WorldPvpShopData {
    // Not a column of the file: the loader copies the map's key here once the rows are read.
    int position = 0;
    int goodID = 0;
    int count = 0;
    int type = 0;
    int consume = 0;
    int consumeNum = 0;
};

// A division, reached from a score of `limit`.
struct NetPvpRewardData {
    // In the world ranking this is filled only if the place is a number; a range of places goes to
    // name and leaves 0 here.
    int rank = 0;
    std::string name;
    int limit = 0;
    GroupMap reward;
};
using GloryRankReward = NetPvpRewardData;

// A bracket of a ranking, with its label as shown.
struct NetPvpLadderReward {
    std::string ladder;
    GroupMap reward;
};
using GloryRewardData = NetPvpLadderReward;

struct PvpTables {
    RecordMap<NetGuildExp> m_mNetGuildExp;
    RecordMap<NetGuildMission> m_mNetGuildMission;
    RecordMap<NetPvpFormation> m_mPvpFormation;
    RecordMap<NetPvpFormationLvUp> m_mFormationLvUp;
    RecordMap<NetPvpShopData> m_mPvpShop;
    RecordMap<NetPvpShopData> m_mGuogongShop;
    RecordMap<GloryShopData> m_mGloryShop;
    RecordMap<WorldPvpShopData> m_mWorldPvpShop;
    // Filled by the same loader as the next map, which is not read if this table fails.
    RecordMap<NetPvpRewardData> m_mPvpRankReward;
    RecordMap<NetPvpRewardData> m_mWorldPvpRankReward;
    RecordMap<NetPvpLadderReward> m_mPvpLadderReward;
    RecordMap<GloryRewardData> m_mGloryReward;
    RecordMap<GloryRankReward> m_mGloryRankReward;

    void getNetGuildExp();
    void getNetGuildMission();
    void getNetPvpFormationData();
    void getNetPvpShopData();
    void getNetGuogongShop();
    void getNetFormationLvUp();
    void getNetPvpRewardData();
    void getNetPvpLadderReward();
    void getGloryRewardData();
    void getGloryPvpRankReward();
    void getGloryShopData();
    void getWorldPvpShopData();
};
