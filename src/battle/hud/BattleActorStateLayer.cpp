/*
 * Puts a list of effects and a list of states on one panel and keeps a single row selected across
 * both. Either list reports its selection through a callback to keepOnlySelection.
 */
#include "battle/hud/BattleActorStateLayer.h"

#include "battle/hud/ActorStateTableView.h"
#include "battle/hud/HudParts.h"

BattleActorStateLayer* BattleActorStateLayer::create(HistoryActor* actor, EventDelegate* delegate) {
    return createRef<BattleActorStateLayer>(actor, delegate);
}

bool BattleActorStateLayer::init(HistoryActor* actor, EventDelegate* delegate) {
    constexpr float kListWidth = 190;
    if (!YxLayer::init()) return false;
    m_delegate = delegate;
    addFrame("img_ui/war_ui/war_hero_bg2.png", 0, kListWidth);
    // The kind is both the index into m_tables and the column, so the two values must be 0 and 1:
    // kind 1 stands 190 to the right.
    for (const int kind : {kEffectKind, kBuffKind}) {
        ActorStateTableView* list =
            uiAdd(m_panel, ActorStateTableView::create(actor, kind), Vec2(kListWidth * kind, 0));
        list->setName(kind == kEffectKind ? "effects" : "buffs");
        list->setCallBack([this](int index, int listKind) { keepOnlySelection(index, listKind); });
        m_tables[kind] = list;
        // The second list gets the opening selection only if the first could not select its row 0.
        if (m_selKind < 0 && list->setSelectById(0, true)) keepOnlySelection(0, kind);
    }
    return true;
}

void BattleActorStateLayer::keepOnlySelection(int index, int kind) {
    // Only a change of list needs this; within one list nothing is deselected here.
    if (m_selKind >= 0 && m_selKind != kind) m_tables[m_selKind]->setSelectById(m_selIndex, false);
    m_selIndex = index;
    m_selKind = kind;
}
