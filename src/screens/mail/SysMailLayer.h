#pragma once

#include "screens/mail/MailData.h"
#include "ui/kit/ListLayer.h"

// The rows of the older mail list. A tap opens the mail's own window over them.
class SysMailTableView : public ListLayer {
public:
    // The mails are the list window's, in which this list lies.
    static SysMailTableView* create(EventDelegate* delegate, std::vector<SysMailData>* mails) {
        return createRef<SysMailTableView>(delegate, mails);
    }
    SysMailTableView() : ListLayer(false) {}
    const char* className() const override { return "SysMailTableView"; }
    using ListLayer::init;
    bool init(EventDelegate* delegate, std::vector<SysMailData>* list);

    const std::vector<SysMailData>& getmyCellDataList() const { return *mails; }
    // Shows the row that was tapped last anew.
    void updateMailCell() { refreshItem(touchedIndex); }

private:
    int itemCount() const override { return static_cast<int>(mails->size()); }
    ListCell* makeCell() override;
    void itemTapped(int index) override;
    void showMailInfo();

    Weak<EventDelegate> listWindow;
    std::vector<SysMailData>* mails = nullptr;
    int touchedIndex = kNoItem;
};

// The older form of the mail box, in which every row shows a mail at a glance.
class SysMailLayer : public YxLayer {
public:
    const char* className() const override { return "SysMailLayer"; }
    bool init() override;

    // A mail's window has taken it.
    void updateShow(int) override;

private:
    void onMailSucceed(const Json::Value& allEmail);

    std::vector<SysMailData> mails;
    Sprite* background = nullptr;
    SysMailTableView* list = nullptr;
};
