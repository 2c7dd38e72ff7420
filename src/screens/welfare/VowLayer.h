#pragma once

#include "screens/activity_hub/HubPanel.h"

class PictureButton;

// The wish pool. Of ten goods the player wishes for five, in his order, and then gets one a day.
// Until the last has come he can only look at them.
class VowLayer : public YxLayer, public HubPanel {
public:
    VowLayer() { setSwallow(false); }
    const char* className() const override { return "VowLayer"; }

    bool init() override;
    // Both replies of the pool, "getDesireGoods" and "selectDesireGoods", tell what it holds now.
    void refresh(ActiveElemData&, const HubState& state) override;
    void answered(const std::string&, const Json::Value& result) override;

    // A tap takes goods into the choice or out of it; a long press tells about them.
    bool onTouchBegan(Touch* touch, Event*) override;
    void onTouchMoved(Touch* touch, Event*) override;
    void onTouchEnded(Touch*, Event*) override;
    void onTouchCancelled(Touch*, Event*) override { touchedSlot = nullptr; }

private:
    struct Wish {
        int id = 0; // as the server names it
        int goodID = 0;
        int count = 0;
    };
    struct Slot {
        Sprite* icon = nullptr;
        Label* count = nullptr;
        Wish shown{}; // without goods the slot is empty
    };

    void addBoard(const char* ground, float y, const char* caption, std::vector<Slot>& slots, int count);
    void take(const Json::Value& result);
    void updateShow();
    static void fill(Slot& slot, const Wish& wish);
    void add(const Wish& wish);
    void remove(long place);
    void send();
    Slot* slotAt(const Touch* touch);

    std::vector<Wish> offered;
    std::vector<Wish> coming;   // wished for already, the next first
    std::vector<Wish> wishList; // chosen, but not sent yet
    std::vector<Slot> goodsSlots, wishSlots;
    Slot* touchedSlot = nullptr;
    PictureButton* mallItem = nullptr;
};

// Explains the pool in two lines. A tap beside them closes it.
class VowInfoLayer : public YxLayer {
public:
    static VowInfoLayer* create() { return createRef<VowInfoLayer>(); }
    const char* className() const override { return "VowInfoLayer"; }
    bool init() override;
};
