// Placeholder
#pragma once

// The statistics of one battle.
class ActorBattleGainData {
public:
    void clearData() {}
    void setActorGainList(int, int, int) {}
};
