#pragma once

#include "core/YxLayer.h"

// The three cards that the trial tower offers before a floor. The choice goes to the opener as a
// CardReport; with a full pool the player first picks the card that gives way.
class SelectSeidLayer : public YxLayer {
public:
    // offered: the keys 1 to 3, to their cards.
    static SelectSeidLayer* create(std::map<int, int> offered, EventDelegate* delegate) {
        return createRef<SelectSeidLayer>(std::move(offered), delegate);
    }
    const char* className() const override { return "SelectSeidLayer"; }
    using YxLayer::init;
    bool init(std::map<int, int> offered, EventDelegate* delegate);

    void connectingCallBack(std::map<int, int> report) override;
    bool onTouchBegan(Touch* touch, Event*) override;
    void onTouchEnded(Touch*, Event*) override;

private:
    void addChoice(int tag, int seid);
    void clickSelectMenu(int tag);
    void clickReceiveMenu();

    std::map<int, Node*> ticks; // by tag
    int iSelectTag = 0;         // none is marked
    bool bOutside = false;
    Sprite* pPanel = nullptr;
    Weak<EventDelegate> opener;
};
