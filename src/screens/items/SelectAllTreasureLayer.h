#pragma once

#include "core/YxLayer.h"

class ChestSlots;

// Before a reward is claimed, lets the player choose what each of its chests shall hold: any
// treasure of the chest's own class. Once every chest has a choice, the opener's
// connectingCallBack hears them, position to goods id, and makes the claim itself.
class SelectAllTreasureLayer : public YxLayer {
public:
    // chests: position to goods id, an entry for every single chest.
    static SelectAllTreasureLayer* create(std::map<int, int> chests, EventDelegate* opener) {
        return createRef<SelectAllTreasureLayer>(std::move(chests), opener);
    }
    const char* className() const override { return "SelectAllTreasureLayer"; }
    using YxLayer::init;
    bool init(std::map<int, int> chests, EventDelegate* delegate);

    // The choice for the chest that was tapped last.
    void connectingCallBack(int goodsId) override;

private:
    struct Chest {
        int stars = 0;
        int peak = 0;
        int chosen = 0;
    };
    void initShow();
    void updateShow();
    void choose(int position);
    // Every chest has its treasure.
    void callBackConfirm() override;

    std::vector<Chest> entries; // of the chests that the tables know
    int chestCount = 0;
    int openPosition = 0;
    Weak<EventDelegate> opener;
    ChestSlots* slots = nullptr;
};
