// How generals and the player grow.
#pragma once

#include "data/TableMap.h"

// What an attacker's hero type does against each defender's.
struct HeroTypePkData {
    int heroType = 0;
    int heroTypeCnt = 0;
    GroupMap pk; // defender's type: 0 for attacks, 1 for skills
};

// Gains per level.
struct GrownAbilityInfo {
    float atk = 0;
    float def = 0;
    float ints = 0;
    float burst = 0;
    float fortune = 0;
    float hp_up = 0;
    float mp_up = 0;
};

// What it takes to reach a level from the one below; sp_ for extended generals.
struct ActorGeneralExp {
    int lv = 0;
    int exp = 0;
    int consume = 0;
    int stage = 0;
    int sp_exp = 0;
    int sp_consume = 0;
    int sp_stage = 0;
};

struct NetHeroEvolution {
    int evolution_type = 0;
    int stage = 0;
    int atk = 0;
    int ints = 0;
    int def = 0;
    int burst = 0;
    int fortune = 0;
};

struct NetHeroGradeup {
    int grade = 0;
    int lv = 0;
    int max_lv = 0;
    int stage = 0;
    int currency = 0;
    int consume = 0;
};

struct GrowthTables {
    RecordMap<HeroTypePkData> m_mHeroTypePk;
    TableMap<int, RecordMap<GrownAbilityInfo>> m_mHeroGrown; // growth group, job class
    RecordMap<ActorGeneralExp> m_mGeneralExp;
    IntMap m_mPowerGrown;                                        // base ability to its bonus in ten-thousandths
    TableMap<int, RecordMap<NetHeroEvolution>> m_mHeroEvolution; // evolution type, stage
    RecordMap<NetHeroGradeup> m_mHeroGradeup;
    IntMap m_mRankExp; // player level to the experience it needs

    void getDicHeroPk();
    void getNetHeroGrown();
    void getNetPowerGrown();
    void getNetGeneralExp();
    void getNetHeroEvolution();
    void getNetHeroGradeup();
    void getRankExpData();

    // The row of the level above, with the figures that count for this general.
    ActorGeneralExp getHeroGeneraExpData(int hid, int level) const;
    int getMaxHeroLv(int hid) const;
    int getMaxHeroQuality(int hid) const;
};

// 0 for attacks, 1 for skills; empty when the types do not meet.
IntMap getHeroPKHartnum(int attackerType, int defenderType);
