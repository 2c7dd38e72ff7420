#pragma once

#include "core/YxLayer.h"

class PictureButton;
class TowerEnemies;

// The battle tower: floors that other players' teams hold, climbed anew each week by generals who
// keep their wounds. The player can ask for another opponent, sweep what last week's climb allows,
// or fight. Nothing in the game opens it.
class BattleTowerLayer : public YxLayer {
public:
    static BattleTowerLayer* create(Json::Value info) { return createRef<BattleTowerLayer>(std::move(info)); }
    const char* className() const override { return "BattleTowerLayer"; }
    using YxLayer::init;
    bool init(Json::Value towerInfo);

    // Shows that floor.
    void updateShow(int shownFloor) override;
    // The sweep is confirmed.
    void callBackListClick(int count) override { onHttpRequest(count); }

private:
    struct Opponent {
        std::string name;
        int formationId = 0;
        int level = 0;
        int power = 0;
        std::map<int, int> lineUp;  // place to hero id
        std::map<int, int> dressed; // hero ids
    };

    void takeOpponent();
    void takeFloor();
    void onHttpRequest(int sweep);

    Label* addValue(const char* key, const char* name, const Vec2& place);
    void addActions();
    void showRewardRow(const IntMap& rewards);
    void removeLayer();
    void askToReset();
    void askToSweep();
    void fight();

    Json::Value info;
    int floor = 0;
    int preWeekWarId = 0;
    int resetsLeft = 0;
    bool cleared = false;
    Opponent opponent;

    Sprite* panel = nullptr;
    Label* title = nullptr;
    Node* floorNode = nullptr; // all that a cleared tower does not show; null then
    Label *enemyName = nullptr, *levelNum = nullptr, *formationType = nullptr, *fightNum = nullptr;
    Node* rewardNode = nullptr;
    TowerEnemies* enemyNode = nullptr;
    PictureButton *resetMenu = nullptr, *sweepMenu = nullptr;
};
