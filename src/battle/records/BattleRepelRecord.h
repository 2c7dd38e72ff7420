#pragma once

#include "battle/records/BattleRepelData.h"

class ActionGain;

// Writes the running battle down in the steps that BattleRepelTool plays. Its callers
// ask History::battleRecordOn first.
class BattleRepelRecord {
public:
    static BattleRepelRecord* getInstance();

    // All that happens at a round's start is one step, and none when nothing happens.
    void startRoundRecordStart();
    void saveStartRoundRecord(int heroId, int hpLoss, int mpLoss);
    // Gained states by buff id, lost ones by effect type.
    void saveStartRoundRecord(int heroId, std::map<int, int> added, std::map<int, int> removed,
                              std::map<int, int> removedHelpful = {});
    void startRoundRecordEnd();

    // kind: a BattleRepelData::Kind. heroId is the weather for kWeather; only kAction takes
    // an action, and only kActionBegin a cell.
    void saveBattleRecord(int kind, int heroId, ActionGain* action, int x, int y);

    // Hands the steps over and forgets them.
    Json::Value takeSteps();
    // Both write "record.json" and forget the steps; the first without writing if told so.
    std::string getStringData(bool write);
    void saveData();

private:
    BattleRepelData& stepAt(int key, int kind);
    BattleGainData& addRoundEntry(int heroId);
    void forget();

    std::map<int, BattleRepelData> records;
    int roundRecordIndex = 0; // key of the round's start that is being written
    int roundEntryCount = 0;
    int recordCount = 0; // key of the next step
};
