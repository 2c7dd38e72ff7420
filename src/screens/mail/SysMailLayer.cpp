#include "screens/mail/SysMailLayer.h"

#include "core/ChessSound.h"
#include "screens/mail/MailParts.h"
#include "screens/mail/SysMailInfoLayer.h"

namespace {

class SysMailCell : public ListCell {
public:
    using ListCell::init;
    bool init(const SysMailTableView* list) {
        owner = list;
        summary.build(addPicture(this, "img_ui/bg/bg28.png", {4, 0}, kAtBottomLeft),
                      {.namesX = 75, .previewWidth = 450, .deletionSize = 20, .deletionPlace = {695, 27}});
        return true;
    }

    void show(int index) override {
        const SysMailData& mail = owner->getmyCellDataList()[index];
        setName("mail" + mail.getMailId());
        summary.show(mail);
    }

private:
    const SysMailTableView* owner = nullptr;
    MailSummary summary;
};

} // namespace

bool SysMailTableView::init(EventDelegate* delegate, std::vector<SysMailData>* list) {
    if (!ListLayer::init()) return false;
    listWindow = delegate;
    mails = list;
    addList(this, {.view = {710, 387}, .cell = {702, 88}, .emptyText = "noMail"}, {12, 10});
    return true;
}

ListCell* SysMailTableView::makeCell() { return createRef<SysMailCell>(this); }

void SysMailTableView::itemTapped(int index) {
    touchedIndex = index;
    showMailInfo();
}

void SysMailTableView::showMailInfo() {
    PlayEffect(kClickSound);
    addChild(SysMailInfoLayer::create(&mails->at(touchedIndex), listWindow.get()));
}

bool SysMailLayer::init() {
    if (!YxLayer::init()) return false;
    background = addMailWindow(this);
    requestMails(this, [this](const Json::Value& allEmail) { onMailSucceed(allEmail); });
    return true;
}

void SysMailLayer::onMailSucceed(const Json::Value& allEmail) {
    mails = readMails(allEmail, TimeLeft::cut);
    list = SysMailTableView::create(this, &mails);
    background->addChild(list);
}

void SysMailLayer::updateShow(int) {
    if (list) list->updateMailCell();
}
