// Placeholder
#pragma once

class ActionGain;

// What has to be achieved in a war.
class WinConditionTool {
public:
    static WinConditionTool* getInstance() {
        static WinConditionTool instance;
        return &instance;
    }
    void GetWinCondition(int) {}
    void InitBattleCondition() {}
    void StartBattleSetCondition() {}
    void BattleRoundEndSetCon() {} // at every end of the own turn
    void BattleSetCondition(ActionGain*, HistoryActor*) {}
    void ActorRetreatCondition(int /*actorId*/) {}
    void AddBattleConsumes(int /*goodsId*/, int /*count*/) {}
    void BattleEndSetCondition() {}
    void BattleFailedSetDate() {}
    void AddScriptCodeElem(int /*code*/) {}
    void SetListOfSoldiersEnemyNum(int /*count*/) {}
    // By the condition's place in its table: 1 reached, -1 failed, 0 open.
    std::map<int, int> ReachConditionResult(bool /*atEnd*/) { return {}; }

    std::map<int, int> scriptGoods; // box to the times that a script opened it
    bool battleWon = false;
};
