#pragma once

#include "screens/mail/MailTakingLayer.h"

// One mail of the older list, in a window that covers the list's.
class SysMailInfoLayer : public MailTakingLayer {
public:
    // The mail is the delegate's, whose updateShow hears when it is taken.
    static SysMailInfoLayer* create(SysMailData* mail, EventDelegate* delegate) {
        return createRef<SysMailInfoLayer>(mail, delegate);
    }
    const char* className() const override { return "SysMailInfoLayer"; }
    using MailTakingLayer::init;
    bool init(SysMailData* shown, EventDelegate* delegate);

    using MailTakingLayer::connectingCallBack;
    // The chooser's answer: what to take of the mail.
    void connectingCallBack(int goodId) override;
    void addSelecteGoodsLayer(int star, int peak);

private:
    void initShowElem();
    void addHeader();
    void addGoods(Node* strip);
    MailData* shownMail() override { return mail; }
    void showTaken() override;

    SysMailData* mail = nullptr;
    Weak<EventDelegate> listWindow;
    Sprite* background = nullptr;
};
