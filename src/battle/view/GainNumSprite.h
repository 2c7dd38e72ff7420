#pragma once

class BattleActor;

// A figure, or the word for a miss, that rises from a unit by one cell. The unit's marks choose
// its look; the unit places and removes it.
class GainNumSprite : public Sprite {
public:
    static GainNumSprite* create(int value, const BattleActor* unit, float seconds) {
        return createRef<GainNumSprite>(value, *unit, seconds);
    }
    bool init(int value, const BattleActor& unit, float seconds);

private:
    void addDigits(int value, int style);
};
