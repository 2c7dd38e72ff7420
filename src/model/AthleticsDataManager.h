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
    void loadMirrorGoods() {}
    void loadActorEquips(int) {}
    void restoreMirrorGoods() {}

    std::map<int, std::vector<int>> defenceLineups;
    std::map<int, std::vector<int>> attackLineups;
    std::map<int, int> formationLevels;
    int attackLineupNo = 1;
    int defenceLineupNo = 1;
};
