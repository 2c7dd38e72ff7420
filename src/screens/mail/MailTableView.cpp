#include "screens/mail/MailTableView.h"

#include "screens/mail/MailParts.h"

namespace {

constexpr const char* kUnreadRow = "img_ui/mail/btn_1.png";
constexpr const char* kSelectedRow = "img_ui/mail/btn_2.png";
constexpr const char* kReadRow = "img_ui/mail/btn_3.png";

class MailCell : public ListCell {
public:
    using ListCell::init;
    bool init(const MailTableView* list) {
        owner = list;
        ground = addPicture(this, kUnreadRow, {90, 40});
        title = addLabel(ground, "", {.color = kMailTitleColor, .outline = Color4B(30, 24, 0, 255)}, middleOf(ground));
        title->setDimensions(130, 60);
        title->setAlignment(TextHAlignment::CENTER, TextVAlignment::CENTER);
        return true;
    }

    void show(int) override {
        setName("mail" + mail().getMailId());
        title->setString(mail().getMailTitle());
    }

    void showSelected(bool selected) override {
        const bool isUnread = mail().getMailIsRead() == MailData::kUnread;
        uiSetPicture(ground, selected ? kSelectedRow : isUnread ? kUnreadRow : kReadRow);
    }

private:
    const MailData& mail() const { return owner->getmyCellDataList()[getIndex()]; }

    const MailTableView* owner = nullptr;
    Sprite* ground = nullptr;
    Label* title = nullptr;
};

} // namespace

bool MailTableView::init(EventDelegate* delegate, const std::vector<MailData>* list) {
    if (!ListLayer::init()) return false;
    mailBox = delegate;
    mails = list;
    addList(this, {.view = {180, 395}, .cell = {170, 86}, .selects = true, .emptyText = "noMail"}, {0, 7});
    return true;
}

ListCell* MailTableView::makeCell() { return createRef<MailCell>(this); }

void MailTableView::selectionChanged() {
    if (mailBox) mailBox->updateShow(selectedIndex());
}
