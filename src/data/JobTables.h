// Jobs and their classes, and what terrain and weather do to them.
//
// Jobs, terrains and generals are counted from 0 here (their ids less 1), classes,
// weathers and skill types by their ids.
#pragma once

#include "data/TableArray.h"
#include "data/TableMap.h"

struct OccupationType;

// A job.
struct OccupationAttr {
    uint16_t jobid = 0;
    int16_t atkid = 0;  // attack range
    int16_t viewid = 0; // the attack range that he sees
    int16_t move = 0;
    int16_t music = 0;
    int16_t spe = 0; // move points before all else
    std::string name;
    std::string info;
    int16_t changejob_imgid = 0;
    std::string effect; // animation of his blow
    IntMap seid;        // special effects by position
    OccupationType* jobClass = nullptr;
};

// A job class: a line of consecutive jobs that a general climbs.
struct OccupationType {
    int cid = 0;
    uint16_t cval = 0;  // number of its jobs
    uint16_t jobid = 0; // the first of them
    std::string name;
    int16_t atk_music = 0;
    int16_t job_type = 0;
    int weapon_itid = 0; // item types of the default gear
    int armour_itid = 0;
    int assist_itid = 0;
    int is_besiege = 0; // joins a pincer attack
    int evolution_type = 0;
    int install_display = 0;
    IntMap seid_grade; // quality at which the job's effect of that position opens
    IntMap adjutant;   // classes that may serve as vice generals
};

// A kind of terrain. Skills are told apart by their skill type.
struct LandformAttr {
    uint16_t mapid = 0;
    int16_t display = 0;
    std::string name;
    int16_t music = 0;
    int16_t type = 0;
    IntMap atk_up;            // skill type to power percent
    IntMap default_skilltype; // castable here in any weather
    IntMap weather_allow;     // castable here in the weathers of `weather` as well
    IntMap weather;
    int int_hp = 0; // restored at each round start
    int int_mp = 0;
    int percent_hp = 0;
    int percent_mp = 0;
    IntMap buff;
};

// Unit pictures that change while a general climbs.
struct ActorTurn {
    int hid = -1;
    int turn = 0; // number of looks
};

struct JobTables {
    using ByteRows = TableArray<TableArray<uint8_t>>;

    RecordMap<OccupationAttr> m_mOccupationAttr;
    TableArray<int16_t> m_pJobImgIds;            // job to its unit picture
    RecordMap<OccupationType> m_mOccupationType; // by place in the file
    ByteRows m_ppJobItem;                        // job, item type: not 0 when he may carry it
    RecordMap<LandformAttr> m_mLandformAttr;
    ByteRows m_ppJobTerrain; // job, terrain: percent at which he fights there
    ByteRows m_ppJobWalk;    // job, terrain: cost of a step, kImpassable for none
    GroupMap m_mJobPk;       // class, class: percent of the damage between them
    RecordMap<ActorTurn> m_mActorTurn;
    GroupMap m_mSkillTypeWeather; // skill type, weather less 1: power percent
    GroupMap m_mWeatherMoveDown;  // weather, class: change of the move points

    static constexpr int kImpassable = 255;

    void getDicJob();
    void getDicJobItem();
    void getDicLands();
    void getDicJobTerrain();
    void getDicJobWalk();
    void getDicJobpk();
    void getDicTurn();
    void getMapWeather();
    void getWeatherSkillData();

private:
    void getJobClasses();
    void loadJobRows(const char* file, ByteRows& rows);
};
