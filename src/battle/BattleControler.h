// Placeholder
// Leads a battle.
#pragma once

class BattleControler {
public:
    inline static int auto_run = 0; // the computer chooses

    // The pincer attack that the AI keeps aside: partners from key 3 on, by hero id.
    static std::map<int, int> getPincerMap() { return {}; }
};
