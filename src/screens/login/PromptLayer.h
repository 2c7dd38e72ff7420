#pragma once

#include "core/YxLayer.h"
#include "screens/login/UserNameCell.h"

// Asks whether an account shall be forgotten on this device.
class PromptLayer : public YxLayer {
public:
    static PromptLayer* create(UserNameCell* row) { return createRef<PromptLayer>(row); }
    const char* className() const override { return "PromptLayer"; }

    using YxLayer::init;
    virtual bool init(UserNameCell* asked);
    // How the player has answered.
    bool getIsConfirm() const { return isConfirmed; }
    void setIsConfirm(bool value) { isConfirmed = value; }
    // The tutorial and the layer manager know nothing of it.
    void onEnter() override { Layer::onEnter(); }
    void onExit() override { Layer::onExit(); }

private:
    void callbackClose(bool isConfirming);

    Weak<UserNameCell> row;
    bool isConfirmed = false;
};
