// Placeholder
#pragma once

// What has to be achieved in a war.
class WinConditionTool {
public:
    static WinConditionTool* getInstance() {
        static WinConditionTool instance;
        return &instance;
    }
    void GetWinCondition(int) {}
    void InitBattleCondition() {}
};
