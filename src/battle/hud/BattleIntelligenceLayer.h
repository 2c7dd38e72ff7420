#pragma once

#include "core/YxLayer.h"

class BattleScreen;

// What the battle is about: its name, weather and round, how it is won and lost, and in the
// trial tower the defenders' effects. The script shows it when the battle starts, the
// player by a button. The clock of a cross-server war stands still meanwhile.
class BattleIntelligenceLayer : public YxLayer {
public:
    // autoClose: it goes by itself after a while, and then clears the screen's openLayer.
    static BattleIntelligenceLayer* create(BattleScreen* screen, bool autoClose);
    const char* className() const override { return "BattleIntelligenceLayer"; }
    bool init(BattleScreen* screen, bool closesItself);

    // Neither the layer manager nor the tutorial hears of it.
    void onEnter() override { Layer::onEnter(); }
    void onExit() override { Layer::onExit(); }

private:
    void initControl();
    void removeLayer(float);

    Weak<BattleScreen> battleScreen;
    bool autoClose = false;
};
