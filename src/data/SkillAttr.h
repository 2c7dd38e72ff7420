#pragma once

#include "data/TableMap.h"

class HistoryActor;

// A skill: what a general casts in place of a plain attack. The AI, the battle
// controller and the pickers ask it whether a general may cast it here and now.
class SkillAttr {
public:
    static constexpr int kAllMp = 9999; // a cost of this or more takes what the caster has

    // forced: leave the cost of a skill that takes everything at kAllMp.
    int GetMpConsume(HistoryActor* caster, int forced);
    // Whom the states of the skill remember as their source: actor id + 1, or 0.
    int GetCasterActorId(HistoryActor* caster);
    bool canUseSkillToEnemy(HistoryActor* target);
    // Whether terrain and weather of a map cell allow it.
    bool landCanUseSkill(HistoryActor* caster, int x, int y);
    bool BeingAbleToCastSpells(HistoryActor* caster);

    int skid = 0;  // from 0
    int imgid = 0; // from 0
    int object = 0;
    int type = 0;
    int skill_type = 0;
    int atkid = 0; // attack range in which it can be aimed
    int mpid = 0;  // effect range that it covers
    int mp_consume = 0;
    int power = 0;
    int hurt_num = 0;
    int prop_num = 0;
    int prop_per = 0;
    int seid = 0;
    int seid_round = 0;
    int hit_per = 0;
    int buff_hit_per = 0;
    int mp3 = 0;
    int delay1 = 0;
    int delay2 = 0;
    int full_anim = 0;
    int skill_limit = 0;
    int no_copy = 0;
    int no_cost = 0;
    int times = 0;
    int hero_times = 0;
    int control_atkid = 0;
    int self_limit = 0;
    std::vector<int> animation;
    IntMap alone_animation;
    std::string name;
    std::string info;
    std::string eff_txt;
    std::string effect;
    std::string explain;
    IntMap buff_id;
    IntMap cast_add_seid_id;
    IntMap recover_type;
    IntMap weather_limit; // weathers in which it cannot be cast
    IntMap boss_limit;    // hero grades that it does not reach
    int pvp_limit = 0;
    int qlx_limit = 0;
    int no_add_injury = 0;
    IntMap atk_type;
    int atk_share_max = 0;
    int shield = 0;
    IntMap special_skill;
    IntMap special_effe;
    IntMap condition;

private:
    bool hasMeans(HistoryActor* caster, int cost) const;
    bool meetsLimit(HistoryActor* caster, int cost, bool anyWeather) const;
    bool isLeaderSkillOf(HistoryActor* caster) const;
    bool hasUsesLeft(HistoryActor* caster) const;
    bool canSummon() const;
    bool isAllowedInMode(HistoryActor* caster) const;
};
