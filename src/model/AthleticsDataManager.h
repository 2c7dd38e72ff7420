// Placeholder
#pragma once

// What the arena knows of the player's line-ups.
class AthleticsDataManager {
public:
    static AthleticsDataManager* getInstance() {
        static AthleticsDataManager instance;
        return &instance;
    }
    void loadNetActorEquip(Json::Value) {}
    void loadNetActorEquipArrey(Json::Value) {}
};
