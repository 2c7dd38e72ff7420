#pragma once

#include "ui/kit/ListLayer.h"

// The box above a list that describes its selected effect or state.
class StateInfoSprite : public Sprite {
public:
    bool init() override;
    void updateShow(int id, int kind);
    Scale9Sprite* getShowBg() const { return m_showBg; }

private:
    Scale9Sprite* m_showBg = nullptr;
    Label* name = nullptr;
    Sprite* icon = nullptr;
    Label* description = nullptr;
};

// One list of the state panel: a general's special effects, or his states.
class ActorStateTableView : public ListLayer {
public:
    using Callback = std::function<void(int index, int kind)>;

    // kind: a StateKind.
    static ActorStateTableView* create(HistoryActor* actor, int kind);
    ActorStateTableView() : ListLayer(false) {}
    const char* className() const override { return "ActorStateTableView"; }
    bool init(HistoryActor* actor, int kind);

    void onEnter() override;
    void onExit() override;

    // Hears of every row that a tap selects.
    void setCallBack(Callback onSelect) { m_onSelect = std::move(onSelect); }
    // False for a row that the list lacks.
    bool setSelectById(int index, bool selected);
    void setStateInfoAction(int index);
    int getBuffAddNumByType(int type) const;

private:
    friend class BattleActorStateCell;

    int itemCount() const override { return static_cast<int>(m_ids.size()); }
    ListCell* makeCell() override;
    void itemTapped(int index) override;
    void blockTouches(bool on);

    HistoryActor* m_actor = nullptr;
    int m_kind = 0;
    std::vector<int> m_ids;
    StateInfoSprite* m_infoBox = nullptr;
    Callback m_onSelect;
    bool blocksTouches = false;
};
