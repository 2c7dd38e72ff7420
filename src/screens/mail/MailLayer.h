#pragma once

#include "screens/mail/MailParts.h"
#include "screens/mail/MailTakingLayer.h"

class GoodsStrip;

// The mail box: the titles at the left, unread ones first, and the selected mail at the
// right. The list is fetched once, when it opens.
class MailLayer : public MailTakingLayer {
public:
    const char* className() const override { return "MailLayer"; }
    bool init() override;

    // Shows the mail at that place of the list.
    void updateShow(int index) override;

private:
    void initShowElem();
    void addGoodElem();
    void showList(const Json::Value& allEmail);
    MailData* shownMail() override;
    void showTaken() override { updateShow(currentIndex); }

    std::vector<MailData> mails;
    int currentIndex = 0;
    Sprite* background = nullptr;
    Node* detailPanel = nullptr;
    MailSummary summary;
    Label* content = nullptr;
    GoodsStrip* goodsList = nullptr;
};
