#pragma once

#include "ui/kit/ListLayer.h"

enum BattleType { kDefensiveWar, kBossWar };

// A card: a city of the defensive war, or a boss.
struct DefensiveData {
    enum Status { kNothingWon, kStagesWon, kSwept };

    int mapId = 0;
    int status = kNothingWon; // a city's
    int curWarId = 0;         // a city's stage that is fought next
    int warId = 0;            // the boss's
    bool isOpen = false;      // the boss of this week
};

// The main screen of the defensive war and of the boss war: a row of cards, and the way to rules, rankings and
// rewards. The replies to "getGuardData" and "getPlayerGuardBoss" open it.
class DefensiveBattleMainLayer : public ListLayer {
public:
    static DefensiveBattleMainLayer* create(const Json::Value& result, BattleType mode = kDefensiveWar) {
        return createRef<DefensiveBattleMainLayer>(result, mode);
    }
    const char* className() const override { return "DefensiveBattleMainLayer"; }
    using ListLayer::init;
    bool init(const Json::Value& result, BattleType mode);

    // Null where there is none.
    const DefensiveData* cellUpdateByIndex(int row) const;
    BattleType getMode() const { return warMode; }
    void cellTouchSweep(int row);
    // Opens the city's stages; after a battle, too.
    void layerFightBack(int mapId);

private:
    int itemCount() const override { return static_cast<int>(rowData.size()); }
    ListCell* makeCell() override;
    void itemTapped(int row) override;

    void initBaseData(const Json::Value& result);
    void initBossData(const Json::Value& result);
    void initBaseShow();
    void addCornerButtons(Sprite* ground);
    void askForRanking();
    void takeSweep(int row, const Json::Value& result);

    std::vector<DefensiveData> rowData;
    std::map<int, int> cityRowMap; // by the number that the server gives the city
    int bossWarId = 0;
    BattleType warMode = kDefensiveWar;
};
