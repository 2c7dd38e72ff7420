#pragma once

#include "screens/login/PhoneCodeForm.h"

// Sets a new password for a player who forgot his: the phone that is bound to the account
// proves him. The opener gets the account's name and the new password to fill in.
class ChangePassLayer : public PhoneCodeForm {
public:
    static ChangePassLayer* create(EventDelegate* opener) { return createRef<ChangePassLayer>(opener); }
    const char* className() const override { return "ChangePassLayer"; }

    using YxLayer::init;
    virtual bool init(EventDelegate* delegate);

private:
    enum Box { kNewPassword = 2, kAccount };

    void initShow();
    void onChanged();
    void sendClick(Request request) override;
    void SendUserPhone(int type) override;
};
