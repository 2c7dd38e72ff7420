// Placeholder
// Leads a battle.
#pragma once

class BattleControler {
public:
    // The states in which the player is asked for something.
    enum { kFreeCommand = 1, kChoosingTarget = 8, kChoosingWay = 20 };

    int state = 0;

    inline static int auto_run = 0; // the computer chooses

    // The pincer attack that the AI keeps aside: partners from key 3 on, by hero id.
    static std::map<int, int> getPincerMap() { return {}; }
};
