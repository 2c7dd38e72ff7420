#pragma once

#include "core/YxLayer.h"

class PictureButton;
class BattleScreen;

// The settings: music, sounds, what a battle shows, and the player's account. Over a
// battle it looks like the battle's own panels and leaves the account alone. Settings act
// at once; the close button keeps them for the next start.
class SetLayer : public YxLayer {
public:
    static SetLayer* create() { return createRef<SetLayer>(); }
    // The battle's clock stands still until the screen is closed.
    static SetLayer* create(BattleScreen* screen) { return createRef<SetLayer>(screen); }
    const char* className() const override { return "SetLayer"; }

    bool init() override { return init(nullptr); }
    virtual bool init(BattleScreen* screen);
    bool onTouchBegan(Touch*, Event*) override { return true; }
    // The player has bound a phone number.
    void updateParentShow() override;

private:
    struct Look;

    void initShow();
    void addSettings(Node* panel);
    void addAccountName(Node* panel);
    void addAccountButtons(Node* panel);

    void callBackClick(Ref* box);
    void callBackClose();
    void callBackSwitch();
    void callBackCheck();
    void callBackDelete();

    bool isBattleLook = false;
    const Look* look = nullptr;
    Weak<BattleScreen> battle;
    PictureButton* phoneButton = nullptr; // null over a battle, and for players of a channel
};
