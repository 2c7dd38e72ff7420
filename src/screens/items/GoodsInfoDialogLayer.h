// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

class HistoryGoods;

// Shows all about one item, and offers what its opener allows to be done with it.
class GoodsInfoDialogLayer : public PlaceholderPanel {
public:
    enum Mode { kInSlot, kBesideList, kDocked, kToSelect, kToDeselect, kViewOnly, kInBackpack, kInHandbook };
    enum ViewKind { kPlainView, kBattleView, kGeneralView };
    // What the opener's RunFunction hears.
    enum Answer { kChangeAsked = 1, kUnloadAsked, kSelectAsked };

    // kInSlot; the opener is the slot's icon.
    static GoodsInfoDialogLayer* create(HistoryGoods*, int /*actorId*/, EventDelegate* /*opener*/, int /*viewKind*/) {
        return createRef<GoodsInfoDialogLayer>();
    }
    // kBesideList: the opener places it and adds it to itself.
    static GoodsInfoDialogLayer* create(HistoryGoods*, EventDelegate* /*opener*/, int /*holderId*/) {
        return createRef<GoodsInfoDialogLayer>();
    }
    static GoodsInfoDialogLayer* create(HistoryGoods*, int /*mode*/) { return createRef<GoodsInfoDialogLayer>(); }
    static GoodsInfoDialogLayer* create(HistoryGoods*, int /*mode*/, int /*holderId*/, EventDelegate* /*opener*/) {
        return createRef<GoodsInfoDialogLayer>();
    }
    // For the pickers of materials.
    static GoodsInfoDialogLayer* create(HistoryGoods*, EventDelegate* /*opener*/, int /*holderId*/, bool /*toSelect*/,
                                        bool /*selectEnabled*/) {
        return createRef<GoodsInfoDialogLayer>();
    }
    static GoodsInfoDialogLayer* create(int /*goodsId*/, EventDelegate* /*opener*/, bool /*toSelect*/) {
        return createRef<GoodsInfoDialogLayer>();
    }
    const char* className() const override { return "GoodsInfoDialogLayer"; }

    void updateAllShow(HistoryGoods*, int /*holderId*/) {}
    void updateShow() {}
    void updateAbilityShow() {}
    void setResetNumVisible(bool) {}

    // --- the panels of casting and enchanting -----------------------------
    void initBattltShow() {}
    void setGoodAttachVisible(bool) {}
    void resetGoodAttachPos() {}
    void updateGoodAttach() {}
    void clickGooodAttach() {}
    void updateGoodAttachBtn() {}

    int listMode = 0;
    int viewKind = kPlainView;
    int generalId = 0;
};
