#pragma once

#include "data/GameIds.h"

// A general's five abilities as they are, beside what his next strengthen stage makes of them.
class StrengChangeSprite : public Sprite {
public:
    static StrengChangeSprite* create(int generalId, bool withHeader) {
        return createRef<StrengChangeSprite>(generalId, withHeader);
    }
    using Sprite::init;
    bool init(int generalId, bool withHeader);

    // A general whom the game does not have changes nothing.
    void updateShow(int generalId);

private:
    void addRows();
    void addStages();

    Label* oldValues[kFiveAbilities] = {}; // from the bottom up
    Label* newValues[kFiveAbilities] = {};
    Label* stage = nullptr;
    Sprite* nextBadge = nullptr;
    Label* nextStage = nullptr;
    Label* topNotice = nullptr;
};
