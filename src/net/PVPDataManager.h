// Placeholder
#pragma once

#include "net/NetData.h"

// The messages of the real-time rooms and of the battles fought in them.
class PVPDataManager {
public:
    static PVPDataManager* getInstance() {
        static PVPDataManager instance;
        return &instance;
    }

    enum Message { kBattleClick = 4, kLeaveBattle = 17, kAutoBattle = 18, kPlayVideoEnd = 22 };

    // The plain messages need no data.
    void sendMessage(int /*id*/, NetData* /*data*/) {}
    // Rebuilds the battle that runs on the relay.
    void pvpReconnect(Json::Value) {}
};
