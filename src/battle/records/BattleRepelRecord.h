// Placeholder
#pragma once

// Writes a battle down for the server.
class BattleRepelRecord {
public:
    static BattleRepelRecord* getInstance() {
        static BattleRepelRecord instance;
        return &instance;
    }
    void saveStartRoundRecord(int, std::map<int, int>, std::map<int, int>) {}
};
