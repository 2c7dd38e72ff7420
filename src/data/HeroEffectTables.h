// What a general gains beside his own growth: opened effects, research, posts and
// vice generals.
#pragma once

#include "data/TableMap.h"

// An effect that opens at a level and grade, for a price.
struct ActorOpenSeid {
    int owner = 0; // job class, or general from 1
    int open_id = 0;
    int seid = 0;
    int open_lv = 0;
    int grade = 0;
    int currency = 0;
    int consume = 0;
    int unique = 0;
};

struct NetInteriorSeid {
    int id = 0;
    int index = 0;
    int group = 0;
    int max_index = 0;
    int x = 0;
    int y = 0;
    int img = 0;
    int rank = 0;
    int condition = 0;
    int consume = 0;
    IntMap seid;
    std::string name;
};

struct NetPostLv {
    int id = 0;
    int lv = 0;
    int exp = 0;
};

struct NetPostConsume {
    int id = 0;
    int postId = 0;
    int sum = 0;
    int gold = 0;
    int lv = 0;
    int getExp = 0;
};

struct NetPostActor {
    int id = 0;
    int number = 0;
    int base = 0;
    int type = 1;
    int postId = 0;
    std::string name;
    IntMap jobType;
    IntMap effect;
    IntMap effectAdd;
};

// A type of vice general: its job classes, and its values by effect step.
struct NetAdjutantDate {
    int type_no = 0;
    IntMap cid;
    IntMap equip_star;
    IntMap foundry;
    IntMap enchanting;
    IntMap strengthen;
    IntMap jewelry;
    IntMap book;
    IntMap dress;
};

struct NetAdjutantSeidDate {
    int con_lv = 0;
    int equip_star = 0;
    int foundry = 0;
    int enchanting = 0;
    int strengthen = 0;
    int jewelry = 0;
    int book = 0;
    int dress = 0;
    int type = 0;
};

struct NetAdjutantOpenDate {
    int no = 0;
    int hid = 0;
    std::string name;
};

struct HeroEffectTables {
    TableMap<int, RecordMap<ActorOpenSeid>> m_mJobClassOpenSeid; // job class, slot
    TableMap<int, RecordMap<ActorOpenSeid>> m_mHeroOpenSeid;     // hid, slot
    RecordMap<NetInteriorSeid> m_mInteriorSeid;
    RecordMap<NetPostLv> m_mPostLv;
    RecordMap<NetPostConsume> m_mPostConsume;
    RecordMap<NetPostActor> m_mPostActor;
    TableMap<int, TableMap<int, RecordMap<NetPostActor>>> m_mPostActorByType; // type, post, holder
    RecordMap<NetAdjutantDate> m_mAdjutant;
    RecordMap<NetAdjutantSeidDate> m_mAdjutantSeid;
    IntMap m_mAdjutantTypeByLv;
    IntMap m_mAdjutantLvByType; // the first level of a type
    RecordMap<NetAdjutantOpenDate> m_mAdjutantOpen;
    IntMap m_mAdjutantOpenByHid;

    void getActorOpenSeid();
    void getNetInteriorSeid();
    void getNetPostLv();
    void getNetPostConsume();
    void getNetPostActors();
    void getAdjutantDate();
    void getAdjutantSeidDate();
    void getAdjutantOpenData();
};
