/*
 * Builds the mail box and fills it from one reply. init() sets up the window with a hidden detail
 * panel and then asks for the mails; showList() stores them, completes the panel and adds the list
 * of titles. From then on updateShow() brings the panel in line with the mail at currentIndex,
 * also after its goods were taken.
 */
#include "screens/mail/MailLayer.h"

#include "screens/mail/MailTableView.h"
#include "ui/kit/GoodsStrip.h"

namespace {

constexpr TextLook kCaption{.size = 16, .color = kMailTextColor, .outline = Color4B(20, 17, 0, 255), .anchor = kAtLeft};
constexpr Size kContentBox{534, 228};
constexpr float kTakenDrop = 3; // the button sinks once it is used

} // namespace

bool MailLayer::init() {
    if (!YxLayer::init()) return false;
    initShowElem();
    requestMails(this, [this](const Json::Value& allEmail) { showList(allEmail); });
    return true;
}

void MailLayer::initShowElem() {
    background = addMailWindow(this);
    detailPanel = uiAdd(background, Node::create(), {}, kAtBottomLeft);
    detailPanel->setVisible(false);
    addPicture(detailPanel, "img_ui/mail/cont_3.png", {10, 5}, kAtBottomLeft);

    Sprite* header = addPicture(detailPanel, "img_ui/mail/cont_1.png", {179, 320}, kAtBottomLeft);
    addLabel(header, LL("jijianren") + std::string(":"), kCaption, {75, 65});
    addLabel(header, LL("biaoti") + std::string(":"), kCaption, {75, 42});
    summary.build(header, {.namesX = 140, .previewWidth = 360, .deletionSize = 18, .deletionPlace = {540, 37}});

    Sprite* sheet = addPicture(detailPanel, "img_ui/mail/cong_4.png", {454, 193});
    content = addLabel(sheet, "", kCaption, {8, sheet->getContentSize().height - 18});
    content->setName("mailContentLab");
    // Changing the anchor leaves the position alone, so the point given above is now the text's
    // top left corner.
    content->setAnchorPoint(kAtTopLeft);
    // The fixed width makes long mails wrap.
    content->setDimensions(kContentBox.width, kContentBox.height);
}

void MailLayer::addGoodElem() {
    Sprite* frame = addPicture(detailPanel, "img_ui/mail/cont_2.png", {454, 38});
    frame->setName("getGoodsBgSp");
    const float middle = middleOf(frame).y;
    addLabel(frame, LL("fujian"), kCaption, {10, middle});
    goodsList = GoodsStrip::create({.view = {370, 58}, .step = 50, .scale = 0.7f, .qualityFrame = false});
    goodsList->setName("listView");
    goodsList->setPosition(53, 1);
    frame->addChild(goodsList);
    addTakeButton(frame, {486, middle});
}

void MailLayer::showList(const Json::Value& allEmail) {
    mails = readMails(allEmail, TimeLeft::rounded);
    // Without mails the whole right side stays hidden.
    detailPanel->setVisible(!mails.empty());
    // Has to come before the selection below: updateShow() uses the goods strip and the take
    // button without checking for them.
    addGoodElem();
    // The list gets a pointer to this layer's own vector, so the mails must be stored first.
    MailTableView* list = MailTableView::create(this, &mails);
    background->addChild(list);
    list->select(0);
}

// Null if the index is outside the list, as 0 is when there are no mails. The pointer leads into
// the vector and is good only until that is refilled.
MailData* MailLayer::shownMail() {
    return currentIndex >= 0 && currentIndex < std::ssize(mails) ? &mails[currentIndex] : nullptr;
}

void MailLayer::updateShow(int index) {
    currentIndex = index;
    const MailData* mail = shownMail();
    if (!mail) return;
    summary.show(*mail);
    content->setString(mail->getMailContent());
    goodsList->show(mail->goods);
    const bool isRead = mail->getMailIsRead() == MailData::kRead;
    allowTaking(!isRead);
    // Reckoned from the frame's middle each time, so showing a read mail again doesn't sink the
    // button by another 3.
    takeButton->setPositionY(middleOf(takeButton->getParent()).y - (isRead ? kTakenDrop : 0));
}
