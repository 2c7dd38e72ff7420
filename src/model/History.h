// Placeholder
#pragma once

class LoginInfo;

// The logged-in player's game state.
class History {
public:
    signed char settingFlags[9] = {1, 1, 1, 1, 1, 1, 1, 1, 1};
    int curMusicId = 0;
    int curWarId = 0;
    LoginInfo* loginInfo = nullptr;
};

extern History* history;
