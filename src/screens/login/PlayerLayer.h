#pragma once

#include "core/YxLayer.h"

// The profile card of a player: his face, name, server and levels, his guild, and the five
// generals that he shows. On his own card the player changes face and generals; on that of
// another he looks at them. The opener hears updateState() when the own face changed.
class PlayerLayer : public YxLayer {
public:
    enum Mode { kOwnCard, kOthersCard };

    // To be filled with initData() then.
    static PlayerLayer* create(EventDelegate* delegate, int mode) { return createRef<PlayerLayer>(delegate, mode); }
    const char* className() const override { return "PlayerLayer"; }

    using YxLayer::init;
    virtual bool init(EventDelegate* delegate, int mode);
    // What the server tells of another player; the own card reads the game's state.
    void initData(Json::Value data);
    // The generals shown, by slot from 0.
    void connectingCallBack(std::map<int, int> generals) override;
    // The player has chosen another face or frame.
    void updateState() override;

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;

private:
    static constexpr int kSlots = 5;
    // What the card says, each as text.
    enum Info { kFace, kName, kLevel, kServer, kVip, kPower, kGuild, kBadge, kCode, kInfoCount };
    enum Pressed { kNothing = -1, kFaceFrame = 1, kVipBadge = 3 };

    void initShow();
    void addTitle();
    void addFace();
    void addLines();
    void addGuild();
    void addSlots();
    void addService();

    void takeOwnRecord();
    void takeRecord(const Json::Value& data);
    void upDateBaseShow();
    void showVip();
    void showGeneral(int slot, int general);
    void openRoster(int general, int slot);

    void callBackClose();
    void callBackCopy();
    void callBackService();

    Weak<EventDelegate> opener;
    int mode = kOwnCard;
    std::string info[kInfoCount];
    std::map<int, int> slotGenerals;
    int pressed = kNothing;
    int pressedSlot = kNothing; // its tag: the general times ten, and the slot from 1

    Sprite* card = nullptr;
    Sprite* faceFrame = nullptr;
    Sprite* face = nullptr;
    std::map<int, Label*> lines; // by what they say
    Sprite* vipBadge = nullptr;
    Sprite* guildBadge = nullptr;
    Sprite* slots[kSlots] = {};
    Sprite* stands[kSlots] = {}; // under the generals
};
