#pragma once

#include "core/YxLayer.h"

class ChestSlots;

// Behind the use button of a chest, it asks how many to open and what each shall give; behind
// that of a fragment, how many things to make of them. The opener's updateRTDate(kind, values)
// hears the answer and sends the request. Both buttons close the dialog.
class SelectNewTreasureLayer : public YxLayer {
public:
    // kChoices comes with the chosen goods ids from key 0, perhaps none; kMaking with the keys below.
    enum Answer { kChoices, kMaking };
    enum MakingKey { kFragmentKey, kProductKey, kConsumeKey, kCountKey };

    static SelectNewTreasureLayer* create(int goodsId, EventDelegate* opener) {
        return createRef<SelectNewTreasureLayer>(goodsId, opener);
    }
    const char* className() const override { return "SelectNewTreasureLayer"; }
    using YxLayer::init;
    bool init(int usedGoodsId, EventDelegate* delegate);

    // The choice for the slot that was tapped last.
    void connectingCallBack(int chosenId) override;

private:
    void initShow();
    void addCounter(Node* panel);
    void updateShow();
    void changeAmount(int step);
    int64_t needed(int wanted) const;
    void slotTapped(int position);
    // The choice is confirmed.
    void callBackConfirm() override;
    void answer(Answer kind, const std::map<int, int>& values);

    int goodsId = 0;
    const BackPackMakeData* recipe = nullptr; // null for a chest
    int amount = 1;
    std::map<int, int> choices; // by position, all of them below the amount
    int editPosition = 0;
    Weak<EventDelegate> opener;
    ChestSlots* slots = nullptr;
    Label* slideLab = nullptr;
    Label* makeLab = nullptr;
};
