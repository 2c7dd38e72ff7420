// Placeholder
#pragma once

#include "model/HistoryActor.h"

class LoginInfo;
class PlayerInfo;

// The logged-in player's game state.
class History {
public:
    void loadInitialData() {}

    int getMoney() { return money; }
    void setMoney(int total) { money = total; }
    int getCurAir() { return curAir; }
    void setCurAir(int air) { curAir = air; }
    // The item's icon; a stand-in for what no item has.
    Texture2D* getGoodsTexture(int goodsId);
    HistoryActor* FindActor(short actorId) {
        const auto found = actorMap.find(actorId);
        return found == actorMap.end() ? nullptr : found->second;
    }

    std::map<int, HistoryActor*> actorMap; // by actor id, from 0
    signed char settingFlags[9] = {1, 1, 1, 1, 1, 1, 1, 1, 1};
    int curMusicId = 0;
    int curWarId = 0;
    int battleType = 0;
    int battleWarDifficulty = 0;
    int activeScreenId = -1;
    int mapWidth = 0;
    int mapHeight = 0;
    std::vector<std::vector<unsigned char>> terrainGrid; // y, x
    LoginInfo* loginInfo = nullptr;
    PlayerInfo* playerInfo = nullptr;

private:
    int money = 0;
    int curAir = 0;
};

extern History* history;
