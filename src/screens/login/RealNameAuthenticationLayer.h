#pragma once

#include "core/YxLayer.h"

// The form on which a player proves his real name, with what he gets for it. It closes when
// the server has accepted him, and its opener hears connectingCallBack(1) then.
class RealNameAuthenticationLayer : public YxLayer, public ScrollViewDelegate {
public:
    // Null for an opener that needs no answer.
    static RealNameAuthenticationLayer* create(EventDelegate* opener) {
        return createRef<RealNameAuthenticationLayer>(opener);
    }
    const char* className() const override { return "RealNameAuthenticationLayer"; }
    using YxLayer::init;
    bool init(EventDelegate* opener);

    void clickConfirm();
    void clickBack(Ref*) { removeFromParent(); }
    void clickReset(Ref*);
    // Digits, asterisks and the letter X; the server checks the rest.
    static bool checkDataUsable(const std::string& cardNumber);
    void SendRegister();

private:
    enum Box { kName, kCardNumber };

    Sprite* addBox(Sprite* panel, float x, const char* title);
    void addReasons(Sprite* panel);
    void addRewards(Sprite* box);
    void addEntry(Sprite* box, Box which, const char* caption, float captionY, float boxY);
    void addConfirm(Sprite* panel);
    void onChecked(const Json::Value& result);
    void showRefusal(const Json::Value& result);

    std::map<int, EditBox*> boxes;
    Weak<EventDelegate> opener;
};
