// The wars of every mode, in one store, and what has to be achieved in them.
#pragma once

#include "data/NetWarInfo.h"
#include "data/TableArray.h"

class TableRow;

struct NetWarCondition {
    int warid = 0;
    int c_type = 0;
    std::vector<int> data;
    int dataCount = 0;
    std::string describe;
};

struct WarTables {
    RecordMap<NetWarInfo> m_mNetWarInfo;
    GroupMap m_mMapWarIds;      // map: set of its war ids
    GroupMap m_mMapWarOrder;    // map: its war ids in order, from 0
    GroupMap m_mThousandWarIds; // journey: {0: war id}
    TableArray<NetWarCondition*> m_pWarConditions;
    int m_nWarConditionNum = 0;

    void getNetWuJinWar();
    void getNetMapWar();
    void getNetWarCondition();
    void getNetStoryWar();
    void getThousandMilesWalk();
    void getExtraWarData();
    void getDefensiveWarData();
    void getGauntWarData();
    void getNetBossWar();
    void getActPvpWarData();
    void getActPvpRankData();

private:
    void appendToOrder(const NetWarInfo& war);
};
