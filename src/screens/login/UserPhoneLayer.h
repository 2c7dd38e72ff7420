#pragma once

#include "screens/login/PhoneCodeForm.h"

// Binds a phone number to the player's account, or replaces the one that is bound. The
// opener hears updateParentShow() afterwards.
class UserPhoneLayer : public PhoneCodeForm {
public:
    enum Mode { kBind, kChange };

    static UserPhoneLayer* create(int mode, EventDelegate* opener) { return createRef<UserPhoneLayer>(mode, opener); }
    const char* className() const override { return "UserPhoneLayer"; }

    using YxLayer::init;
    virtual bool init(int mode, EventDelegate* delegate);

private:
    enum Box { kNewPhone = 2 };

    void initShow();
    void sendClick(Request request) override;
    void SendUserPhone(int type) override;

    int mode = kBind;
};
