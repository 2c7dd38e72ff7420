#pragma once

#include "core/YxLayer.h"

class NetForm;
class TowerEnemies;

// The floor of the trial tower that the player has reached. The server holds the whole climb;
// the reply to "playerGauntletInfo" opens this screen, anew after every battle. The challenge
// button first settles what is due, a new pool or a new card, and then opens the roster.
class GameBattleTrailTowerLayer : public YxLayer {
public:
    enum Refresh { kEnemies, kPoolCount };

    static GameBattleTrailTowerLayer* create(Json::Value result) {
        return createRef<GameBattleTrailTowerLayer>(std::move(result));
    }
    GameBattleTrailTowerLayer();
    const char* className() const override { return "GameBattleTrailTowerLayer"; }
    using YxLayer::init;
    bool init(Json::Value result);

    // A CardReport becomes its request.
    void connectingCallBack(std::map<int, int> report) override;
    // The pool of cards has changed.
    void updateParentShow() override { updateShow(kPoolCount); }
    // Shows the enemies or the pool's size anew.
    void updateShow(int kind) override;

private:
    void initData();
    void takeCards(const Json::Value& result);
    void initFashionData(const Json::Value& goods, const std::map<int, int>& enemies);

    void initShow();
    void addRankButtons(Node* backdrop, float helpWidth);
    void addPool(Node* backdrop);
    void explain();
    void showPool();
    void showRanking();
    void challenge();
    void sendCards(const char* function, const char* tag, const NetForm& form);
    void openRoster();

    Json::Value mInfo;
    int iLayer = 1;
    int iWarId = 0;
    bool bResetPools = false;
    bool bAddPool = false;
    std::map<int, int> mEnemyHeroMap;    // place to hero id
    std::map<int, int> mEnemyFashionMap; // hero ids
    std::map<int, int> mSelectSeidMap;   // the cards on offer
    TowerEnemies* enemyNode = nullptr;
    Label* shadowTxt = nullptr;
};
