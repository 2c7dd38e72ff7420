#pragma once

#include "ui/generals/FightOverlay.h"

// Shows how an attack on a strongpoint goes and ends, then asks for the records of the city
// war. Whoever sent the attack opens it, calls playResult with the reply's "status", and after
// a failed call posts "CityBattleResultLayer_removeLayer".
class CityBattleResultLayer : public FightOverlay {
public:
    static CityBattleResultLayer* create() { return createRef<CityBattleResultLayer>(); }
    const char* className() const override { return "CityBattleResultLayer"; }
    bool init() override;

    void playResult(int status);

private:
    void giveUp();
};
