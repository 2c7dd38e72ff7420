// Getting and training generals: recruiting, composing, pedigrees and trainings.
#pragma once

#include "data/TableMap.h"

struct NetRecruitData {
    int hid = 0;
    int warID = 0;
    int gold = 0;
    IntMap silver_jadeseal;
};

struct NetGeneralCompose {
    int type = 0;
    int stage = 0;
    int consume = 0;
    IntMap item; // goods id to amount
};

// Turns `consume` goods of one kind into one of another.
struct BackPackMakeData {
    int id = 0;
    int before = 0;
    int after = 0;
    int consume = 0;
};

struct NetPedigree {
    int id = 0;
    std::string name;
    int main_hero = 0;
    int img = 0;
    int warID = 0;
    std::string open_info;
    IntMap hero_list; // general to his place, from 1
};

struct TrainingListData {
    int id = 0;
    int total_lv = 0;
    std::string name;
    std::string description;
    IntMap cid;
};

struct TrainingLvUpData {
    int id = 0;
    int lv = 0;
    IntMap seid;
    IntMap up;
};

struct TrainingTypePriceData {
    int id = 0;
    int time = 0;
    int consum = 0;
    int good = 0;
};

struct RecruitTables {
    RecordMap<NetRecruitData> m_mRecruit;
    TableMap<int, RecordMap<NetGeneralCompose>> m_mGeneralCompose; // type, stage
    RecordMap<BackPackMakeData> m_mSuipianMake;
    IntMap m_mSuipianMakeByBefore;
    IntMap m_mExpItem;        // goods id to the experience it gives
    IntMap m_mStrengthenItem; // goods id to what it adds
    RecordMap<NetPedigree> m_mPedigree;
    RecordMap<TrainingListData> m_mTrainingList;
    RecordMap<TrainingLvUpData> m_mTrainingLvUp;
    GroupMap m_mTrainingLvUpRow;   // training, level: its row above
    GroupMap m_mTrainingSeidCount; // row: how often each effect came up to it
    RecordMap<TrainingTypePriceData> m_mTrainingTypePrice;

    void getNetRecruit();
    void getNetGeneralCompose();
    void getNetPedigree();
    void getTrainingData();
    void getTrainingLevelData();

private:
    void numberTrainingRows();
};
