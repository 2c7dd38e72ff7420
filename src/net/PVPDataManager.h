// Placeholder
#pragma once

// What a sender says in a room message, and what a listener hears of one.
struct NetData {
    int intParam = 0;
    int observerLimit = 0;
    int roomScore = 0;
    int roomWarID = 0;
    std::string roomTitle;
    std::string roomPassword;
    std::string mainText;
    std::string extraText;
    Json::Value payload;
};

// The messages of the real-time rooms and of the battles fought in them.
class PVPDataManager {
public:
    static PVPDataManager* getInstance() {
        static PVPDataManager instance;
        return &instance;
    }

    enum Message { kBattleClick = 4, kAutoBattle = 18 };

    // The plain messages need no data.
    void sendMessage(int /*id*/, NetData* /*data*/) {}
    // Rebuilds the battle that runs on the relay.
    void pvpReconnect(Json::Value) {}
};
