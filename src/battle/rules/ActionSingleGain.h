// Placeholder
#pragma once

class HistoryActor;

// What an action does to one general.
class ActionSingleGain {
public:
    HistoryActor* hitActor = nullptr;
    HistoryActor* shareActor = nullptr; // takes the damage in his place
    int gain_hp = 0;
    int probability = 0; // below 1: it misses him
    int deadly_attack = 0;
    int skill_deadly_attack = 0;
};
