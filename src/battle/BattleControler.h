// Placeholder
// Leads a battle.
#pragma once

class BattleControler {
public:
    inline static int auto_run = 0; // the computer chooses
};
