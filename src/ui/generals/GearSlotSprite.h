#pragma once

#include "core/EventDelegate.h"
#include "ui/generals/GearRequests.h"
#include "ui/goods/GoodsElemSprite.h"

// The icon of a general's slot, or of a place in a preset. A tap opens the item there, or
// the choice of those that fit. These dialogs tell the icon what the player wants; it has
// GearRequests do it, and tells its own screen.
class GearSlotSprite : public GoodsElemSprite, public EventDelegate {
public:
    static GearSlotSprite* create(HistoryGoods* worn, float scale) { return createRef<GearSlotSprite>(worn, scale); }

    // Hears updateShow(0) after every change, or updateParentShow() of a preset.
    void setDelegate(EventDelegate* listener) { delegate = listener; }
    void setAttribute(int hero, int position) { heroId = hero, slotPosition = position; }
    // How the item's dialog shows it; in a battle nothing can be chosen.
    void setIsBattle(int view) { viewKind = view; }

    // --- for the dialogs that it opens ------------------------------------
    // asker: the dialog, which shows the change. sourceHeroId: who wears the item, 0 for the bag.
    void equipActorGoods(HistoryGoods* item, Node* asker, int sourceHeroId);
    void unloadActorGoods(HistoryGoods* item, Node* asker = nullptr, int sourceHeroId = 0);
    void RemoveAllParentLayer() override;
    void popLayerCallBackAndChildNode(int answer, int, Node* asker) override; // 0: raise the item by a level

    int rosterMode = 0;     // of the screen that it is in, or kQuickPlanMode
    int quickPlanIndex = 0; // of a preset
    int quickSlotIndex = 0;

protected:
    void onTapped() override;

private:
    GearSlot place() const { return {heroId, slotPosition, rosterMode, quickPlanIndex, quickSlotIndex}; }
    void openItem();
    void openChoice(int mode);
    void send(const GearChange& change, Node* asker);
    void showChange(Node* asker);

    int heroId = 0;
    int slotPosition = 0;
    int viewKind = 0;
    Weak<EventDelegate> delegate;
};
