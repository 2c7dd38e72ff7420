#pragma once

// Covers the screen while a battle is set up: the stage's name and a tip, or in a room the two
// teams. The controller removes it when it enters the battle.
class BattleTitleLayer : public YxLayer {
public:
    const char* className() const override { return "BattleTitleLayer"; }
    bool init() override;

    // The current stage, as the battle's panels name it.
    static std::string stageTitle();
};
