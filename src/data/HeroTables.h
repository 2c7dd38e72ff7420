// The generals: who they are, and what belongs to their names and looks.
//
// The hero table and the general model count generals from 0 ("hid" - 1); the
// fashion tables keep "hid" as written, from 1. Arguments named hid count from 1.
#pragma once

#include "data/TableMap.h"

class TableRow;

// A general's design. HistoryActor takes its starting values from here.
class ActorAttr {
public:
    void loadJson(const TableRow& row);
    // The name up to its first digit: generals that appear several times are
    // numbered. Valid until the next call.
    const char* getActorName();

    uint16_t hero_type = 0; // not 0: an extended general
    uint16_t id = 0;        // from 0
    uint16_t face = 0;
    uint16_t image = 0;
    uint16_t imageFight = 0; // set by the turn table, or from the job
    uint16_t job = 0;        // from 0
    uint16_t atk = 0;
    uint16_t def = 0;
    uint16_t ints = 0;
    uint16_t burst = 0;
    uint16_t fortune = 0;
    uint16_t level = 0;
    uint16_t hp = 0;
    uint16_t mp = 0;
    uint16_t skill = 0; // skill group
    uint16_t qid = 1;   // growth group
    uint16_t quality = 1;
    uint16_t border_color = 1;
    uint16_t job_img = 0;
    std::string name;
    std::string info;
    std::string kill;    // empty or "null": no line of his own
    std::string retreat; // "null": none
    int gender = 0;
    int hero_grade = 0;
    int recruit = 0;
    int cost = 0;
    int killid = 0; // row of the kill texts, -1 for none
    int sound_click = 0;
    int sound_fight = 0;
    int camp = 0;
    int can_station = 0;
    IntMap seid;
    IntMap talent_seid;
    std::string nature;

private:
    std::string shortName;
};

struct FashionSeidListData {
    int hid = 0;
    std::string name;
    GroupMap seid;
    GroupMap cam_seid;
};

struct HeroTables {
    RecordMap<ActorAttr> m_mDicHero; // and the line-ups of opponents, at reserved ids
    IntMap m_mDicHeroRow;            // id to its place in the file
    IntMap m_mActorViewId;
    TextMap m_mRandNameFront;
    TextMap m_mRandNameBack;
    TextMap m_mHeroNameForbid;
    GroupMap m_mShiZhuangImg;  // hid, fashion item: battle image
    GroupMap m_mShiZhuangView; // hid, fashion item: view
    IntMap m_mShiZhuangHero;   // fashion item: hid
    RecordMap<FashionSeidListData> m_mFashionSeid;

    void getDicHero();
    void getActorViewId();
    void getNetHeroName();
    void getNetHeroNameForbid();
    void getDicShiZhuang();
    void getFashionSeidData();

    bool isExHero(int hid) const;

    // Gives a general the design of another; who he is and what he costs stays.
    void CopyActor2toActor1(ActorAttr* target, ActorAttr* source);
    // Make records and generals for an opponent's line-up (slot from 0 to hid) at ids
    // reserved for it, so that the player's own generals stay untouched.
    void initPvpActorDicData(std::map<int, int> slots);
    void initActivityActorDicData(std::map<int, int> slots);

private:
    void copyLineUp(const std::map<int, int>& slots, int firstId);
};
