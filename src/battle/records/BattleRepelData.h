#pragma once

// What one step of a recorded battle did to one general. The members are named as in JSON.
class BattleGainData {
public:
    Json::Value writeJson() const;
    // What is missing or no integer keeps its value.
    void loadJson(const Json::Value& value);

    int hitActorId = 0; // hero id
    int gain_hp = 0;    // a gain in an action, a loss at a round's start
    int gain_mp = 0;
    int probability = 0;
    int buffProbability = 0;
    std::map<int, int> addBuff;       // by buff id
    std::map<int, int> eliminateBuff; // by effect type
    std::map<int, int> eliminatePlusBuff;
    int repel_x = 0;
    int repel_y = 0;
    int index = 1; // within the step, from 1
    int deadly_attack = 0;
    int skill_deadly_attack = 0;
    int gain_BShield = 0;
    int gain_DShield = 0;
    int gain_AShield = 0;
    int share_actor = 0;  // hero id
    int oppo_BShield = 0; // his shields when the step was recorded
    int oppo_DefShield = 0;
    int oppo_AShield = 0;
    int bgAttackReplyHp = 0;
    int attackOtherHp = 0;
    int isType760 = 0;
};

// One step of a battle that the server, the opponent or the own recorder wrote down.
class BattleRepelData {
public:
    enum Kind { kRoundStart = 1, kAction = 2, kActionEnd = 3, kWeather = 4, kPlacement = 5, kActionBegin = 6 };

    Json::Value writeJson() const;
    // What is missing or no integer keeps its value.
    void loadJson(const Json::Value& value);

    int state = 0; // the kind
    int move_x = 0;
    int move_y = 0;
    int hit_x = 0;
    int hit_y = 0;
    int skillId = 0;    // 0 none
    int curActorId = 0; // hero id; the weather in kWeather
    int gain_hp = 0;
    int gain_mp = 0;
    int index = 0; // from 1
    int cur_BShield = 0;
    int cur_DefShield = 0;
    int curAvoidShield = 0;  // has no JSON form
    bool iIsPozheng = false; // he breaks through a formation
    std::map<int, int> reboundBuffId;
    std::map<int, BattleGainData> gain; // by index - 1
};
