#pragma once

#include "screens/mail/MailData.h"
#include "ui/kit/ListLayer.h"

// The titles in the mail box, whose updateShow hears which one is selected.
class MailTableView : public ListLayer {
public:
    // The mails are the mail box's, in which this list lies.
    static MailTableView* create(EventDelegate* delegate, const std::vector<MailData>* mails) {
        return createRef<MailTableView>(delegate, mails);
    }
    MailTableView() : ListLayer(false) {}
    const char* className() const override { return "MailTableView"; }
    using ListLayer::init;
    bool init(EventDelegate* delegate, const std::vector<MailData>* list);

    const std::vector<MailData>& getmyCellDataList() const { return *mails; }

private:
    int itemCount() const override { return static_cast<int>(mails->size()); }
    ListCell* makeCell() override;
    void selectionChanged() override;

    Weak<EventDelegate> mailBox;
    const std::vector<MailData>* mails = nullptr;
};
