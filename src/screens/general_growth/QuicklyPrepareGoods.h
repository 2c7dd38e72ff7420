#pragma once

#include "core/YxLayer.h"
#include "model/QuickPlans.h"

class GearSlotSprite;
class HistoryActor;

// The six presets of a general's class: each is opened once, filled through its icons, and
// put on with one tap. The roster opens it; in the modes that edit a stored line-up the
// preset goes into that.
class QuicklyPrepareGoods : public YxLayer {
public:
    static QuicklyPrepareGoods* create(HistoryActor* actor, EventDelegate* opener, int rosterMode);
    const char* className() const override { return "QuicklyPrepareGoods"; }
    bool init(HistoryActor* general, EventDelegate* roster, int mode);

    void updateShow();
    // An icon has changed its preset.
    void updateParentShow() override { updateShow(); }

private:
    struct Slot {
        GearSlotSprite* icon = nullptr;
        Sprite* wornMark = nullptr;
    };
    struct Row {
        Slot slots[kQuickPlanSlots];
        Node* wearButton = nullptr;
        Node* openButton = nullptr;
    };

    int generalId() const;
    void initBaseShow();
    void addRow(Node* panel, int plan);
    Slot addSlot(Node* sign, int plan, int slot, const Vec2& place);

    void askToOpen(int plan);
    void askToWear(int plan);
    void openPlan(int plan);
    void wearPlan(int plan);
    void takeWorn(const Json::Value& result);
    void takeLineUp(const Json::Value& result);
    void showChange();

    int rosterMode = 0;
    HistoryActor* actor = nullptr;
    Weak<EventDelegate> opener;
    Row rows[kQuickPlanCount];
};
