#pragma once

#include "battle/records/BattleRepelData.h"

// The steps of a recorded battle, or of the opponent's move in a room, handed out one at
// a time. The battle screen holds it; the controller plays from it.
class BattleRepelTool {
public:
    // A whole record, each step at the place that it names itself.
    void loadJson(const Json::Value& steps);
    // A further batch, after the steps that are waiting.
    void loadOnlineJson(const Json::Value& steps);
    // Whether something was refused, and logged, because it was no list of steps.
    bool isDamaged() const { return damaged; }

    // Null when there is none, or none yet.
    BattleRepelData* getNextRepel();
    void RepelAddIndex() { ++repelIndex; }
    void resetRepelIndex();

    // The camp of the general who acts first: finds it, and tells what was found.
    int getFirstRandom();
    int getIsFirstRandom() const { return isFirstRandom; }

private:
    bool accepts(const Json::Value& steps);

    std::map<int, BattleRepelData> records;
    int repelIndex = 0;
    int loadedCount = 0; // in a room the keys from here on hold steps of former batches
    int isFirstRandom = 0;
    bool damaged = false;
};
