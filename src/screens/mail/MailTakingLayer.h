#pragma once

#include "core/YxLayer.h"
#include "screens/mail/MailData.h"

class PictureButton;

// A screen that shows one mail at a time and lets the player take it: he chooses what its
// chests shall hold, the server is asked, and the goods are booked and shown.
class MailTakingLayer : public YxLayer {
public:
    // What the choosers report: one item, or position to goods id for every chest.
    void connectingCallBack(int goodId) override;
    void connectingCallBack(std::map<int, int> chosen) override;

protected:
    // Null when there is none. It stays where it is while the screen lives.
    virtual MailData* shownMail() = 0;
    // The server has answered, and the mail's read flag says how.
    virtual void showTaken() = 0;

    void addTakeButton(Node* parent, const Vec2& place);
    void allowTaking(bool allowed);
    void onMailSucceed(MailData& mail, const Json::Value& result);

    PictureButton* takeButton = nullptr;

private:
    void callBackGetGoods();
    // True when the mail has chests to choose from, and the chooser has opened.
    bool getSelectedTicket();
    void mailHttpRequest(int goodId, const std::map<int, int>& chosenChests);

    Sprite* takeCaption = nullptr;
};
