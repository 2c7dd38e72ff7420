// Placeholder
#pragma once

// The player's achievements.
class AchievementTool {
public:
    static AchievementTool* getInstance() {
        static AchievementTool instance;
        return &instance;
    }
    void battleInitAchievementData() {}
};
