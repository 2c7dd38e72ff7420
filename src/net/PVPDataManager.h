// Placeholder
#pragma once

// The messages of the real-time rooms and of the battles fought in them.
class PVPDataManager {
public:
    static PVPDataManager* getInstance() {
        static PVPDataManager instance;
        return &instance;
    }

    // Rebuilds the battle that runs on the relay.
    void pvpReconnect(Json::Value) {}
};
