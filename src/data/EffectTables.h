// Special effects, the timed states that carry them, and what generals shout.
#pragma once

#include "data/Seid.h"
#include "data/TableArray.h"
#include "data/TableMap.h"

// How the effects of one type are kept and merged.
struct SeidType {
    int type = 0;
    int seidClass = 0;  // as the first parameter of a group it matches every id
    int groupWidth = 0; // parameters a group
    int power_five = 0;
    int add_pos = 0;
    IntMap add_type;
};

// A timed state.
struct BuffElem {
    int buff_id = 0;
    int img = 0;
    int seid = 0; // the effect that it carries
    int prop_per = 0;
    int reset = 0;
    int effect_type = 0; // 0 harms
    int round = 0;
    int max_overlay = 0;
    int is_play = 0;
    int sound = 0;
    int is_random = 0;
    int debuff = 0;
    std::string name;
    std::string animation1;
    std::string animation2;
    int next_id = 0; // a stronger state
    int oppo_id = 0; // its opposite
    int cantRemove = 0;
};

struct KillTxt {
    std::string txt1;
    std::string txt2;
    std::string txt3;
};

struct EffectTables {
    static constexpr int kKillTexts = 100;

    RecordMap<Seid> m_mSeid;
    RecordMap<SeidType> m_mSeidType;
    RecordMap<BuffElem> m_mBuffElem;
    GroupMap m_mBuffIdsByDebuff; // "debuff" value: buff ids in the order of the file
    TableArray<KillTxt> m_aKillTxt{kKillTexts};

    void getdicseid();
    void getDicKillTxt();
    void getNetBuff();

private:
    void setGroupWidths();
};
