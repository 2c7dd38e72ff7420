#pragma once

#include "battle/hud/UnitPanel.h"

// A general's abilities as bars, with what his states add or take, his nature and his equipment.
class BattleActorInfoLayer : public UnitPanel {
public:
    // How a value is drawn.
    struct Bar {
        float filled = 0;
        float marked = 0; // the share of the whole bar that stands for his states
    };

    static BattleActorInfoLayer* create(HistoryActor* actor, EventDelegate* delegate);
    BattleActorInfoLayer() : UnitPanel(kAttributes) {}
    const char* className() const override { return "BattleActorInfoLayer"; }
    bool init(HistoryActor* actor, EventDelegate* delegate);

    // Rows 0 to 4 are the base abilities, 5 to 9 the battle values, 10 the move points.
    static Bar barOf(int row, int value, int byStates);

private:
    void addRow(int row);
    void addNature();
    void addEquipment();

    HistoryActor* m_actor = nullptr;
};
