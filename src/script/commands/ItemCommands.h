#pragma once

#include "script/Script.h"

// Stands for an animation over the whole screen, of which the game has none: it ends at once.
class ScriptCallMagic : public Script {
public:
    static constexpr int kCode = 107;
    explicit ScriptCallMagic(int x = 0, int y = 0, int animation = 0)
        : Script(kCode), x(x), y(y), animation(animation) {}

    void initPara(ScriptReader& in) override;

    int x;
    int y;
    int animation;
};

// Takes items from the player: from his bag, or else from a general of his team.
class ScriptGoodThrow : public Script {
public:
    static constexpr int kCode = 111;

    void initPara(ScriptReader& in) override;
    int HandleScript() override;

private:
    bool takeFromBag() const;
    bool takeFromTeam() const;

    int goodsId = 0;
};
