#pragma once

#include "core/YxLayer.h"
#include "screens/activity_hub/HubPanel.h"

class OneTimeReward;
class PictureButton;

// Binds a phone number to the account, for a reward: a code goes to the phone and is entered here. The
// server lists this entry no more once the reward was had.
class RealPhoneLayer : public YxLayer, public HubPanel {
public:
    RealPhoneLayer() : YxLayer(false) {}
    const char* className() const override { return "RealPhoneLayer"; }

    bool init() override;
    void refresh(ActiveElemData& shown, const HubState&) override;
    void answered(const std::string&, const Json::Value& result) override;

private:
    enum Request { kSendCode, kConfirm };
    void clickRedeemMenu(Request request);
    // Until another code may be asked for.
    void waitForCode(int seconds);
    void showReceived();

    const ActiveElemData* entry = nullptr;
    std::string phoneOfCode; // the number that the last request named
    EditBox *phoneBox = nullptr, *codeBox = nullptr;
    PictureButton *getCode = nullptr, *submit = nullptr;
    Label* secondsLeft = nullptr;
    Sprite* receivedMark = nullptr;
    Node* icons = nullptr;
};
