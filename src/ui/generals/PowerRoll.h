#pragma once

class HistoryActor;

// The combat power on a general's card: it rolls from the value last shown to the new one,
// beside an arrow that tells the way. The card places both and ticks it.
class PowerRoll {
public:
    static constexpr float kInterval = 0.125f;
    static int lastShown(int generalId);

    // Remembers his power as shown. True when it is another than before: ticks are due.
    bool start(int generalId, const HistoryActor& general);
    // False after the last.
    bool tick();

    Label* number = nullptr;
    Armature* arrow = nullptr;

private:
    int from = 0;
    int ticks = 0;
    float step = 0;
};
