// Placeholder
#pragma once

#include "model/HistoryActor.h"

class LoginInfo;

// The logged-in player's game state.
class History {
public:
    void loadInitialData() {}

    std::map<int, HistoryActor*> actorMap; // by actor id, from 0
    signed char settingFlags[9] = {1, 1, 1, 1, 1, 1, 1, 1, 1};
    int curMusicId = 0;
    int curWarId = 0;
    LoginInfo* loginInfo = nullptr;
};

extern History* history;
