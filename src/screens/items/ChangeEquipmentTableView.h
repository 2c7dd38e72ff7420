#pragma once

#include "ui/kit/ListLayer.h"

class GearSlotSprite;
class GoodsInfoDialogLayer;
class HistoryGoods;

// An item that could go into the slot.
struct EquipmentElem {
    static constexpr int kInBag = -1;

    HistoryGoods* goods = nullptr;
    int actorId = kInBag; // hero id of its wearer
    bool isOwn = false;   // the general being equipped wears it
};

// The choice of an item for one slot of a general, or of a preset: all that fit, from the
// bag and from the generals, beside the details of the selected one. The slot's icon opens
// it and makes the changes that are asked for here.
class ChangeEquipmentTableView : public ListLayer {
public:
    // slotKind: the goods type that the slot takes. listMode: 0 or kQuickPlanMode. Null when
    // nothing fits.
    static ChangeEquipmentTableView* create(int generalId, int slotKind, EventDelegate* opener, int listMode);
    const char* className() const override { return "ChangeEquipmentTableView"; }
    bool init(int heroId, int kind, EventDelegate* opener, int mode);

    // The buttons of the details.
    void RunFunction(int answer) override;
    // After a change has taken effect.
    void resetTableview();
    // Null beyond the list.
    const EquipmentElem* getElemDataByIndex(int index) const;
    void setClickMenu(int index) { select(index); }

private:
    int itemCount() const override { return static_cast<int>(entries.size()); }
    ListCell* makeCell() override;
    void selectionChanged() override;
    void showWhetherWorn();

    void gather();
    void sortAttachGoods();
    void initElemShow();

    int generalId = 0;
    int slotKind = 0;
    int listMode = 0;
    Weak<GearSlotSprite> openerDelegate;
    std::vector<EquipmentElem> entries;
    Weak<GoodsInfoDialogLayer> detailDialog;
};
