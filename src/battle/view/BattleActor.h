// Placeholder
#pragma once

#include "battle/rules/MovePath.h"

// A general as the battle draws him.
class BattleActor {
public:
    // The ways of the general that is being commanded; null when there are none.
    inline static DList<MovePath>* moveList = nullptr;
    inline static int move_index = 0;
    inline static int is_default_move = 0;

    static void clearMoveList() {
        delete moveList;
        moveList = nullptr;
        move_index = 0;
    }
};
