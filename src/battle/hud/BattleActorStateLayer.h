#pragma once

#include "battle/hud/UnitPanel.h"

class ActorStateTableView;

// A general's special effects beside the states that he is in. One row of the two lists is
// selected and described.
class BattleActorStateLayer : public UnitPanel {
public:
    static BattleActorStateLayer* create(HistoryActor* actor, EventDelegate* delegate);
    BattleActorStateLayer() : UnitPanel(kStates) {}
    const char* className() const override { return "BattleActorStateLayer"; }
    bool init(HistoryActor* actor, EventDelegate* delegate);

private:
    void keepOnlySelection(int index, int kind);

    ActorStateTableView* m_tables[2] = {}; // by kind
    int m_selIndex = -1;
    int m_selKind = -1;
};
