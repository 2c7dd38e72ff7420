#pragma once

#include "ui/kit/FigureFile.h"

// The combat power of the team that is being picked for a city or the battle tower, which
// rolls to each new figure. No mode shows it: it would lie on the table.
class OwnPower : public Sprite {
public:
    static OwnPower* addTo(Node* ground, float y, int power);
    using Sprite::init;
    bool init(int shownPower);

    void updateOwnActorCE(const std::map<int, int>& team); // place to hero id

private:
    void roll(int target);

    const FigureFile arrowFile{"ani_jiantou"};
    Label* number = nullptr;
    Armature* arrow = nullptr;
    int power = 0; // where the last whole roll ended
    int step = 0;
};
