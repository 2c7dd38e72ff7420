/*
 * Holds the pieces that mail screens share: the window with its veil, title and close button, and
 * the summary of one mail. A summary is built once on a ground that the caller supplies, and
 * show() then refills the same nodes for each mail. Titles and previews are shortened by measuring
 * the label itself, so the result follows its font.
 */
#include "screens/mail/MailParts.h"

#include "ui/generals/SmallFaceSprite.h"

namespace {

constexpr float kTextX = 75;
constexpr float kDeletionWidth = 130;

Label* addNamedLabel(Node* parent, const char* name, const TextLook& look, const Vec2& place) {
    Label* label = addLabel(parent, "", look, place);
    label->setName(name);
    return label;
}

// As many whole letters of the first line as fit.
void showBeginning(Label* label, const std::string& text, float width) {
    // In UTF-8 the bytes after a letter's first look like 10xxxxxx. Of E4 B8 AD only E4 passes, so
    // the three are dropped together and no half letter remains.
    const auto startsLetter = [](char byte) { return (byte & 0xC0) != 0x80; };
    // Without a line break find() gives npos, and the whole text is taken.
    std::string line = text.substr(0, text.find('\n'));
    label->setString(line);
    // Each round drops one letter and measures again with the ellipsis included. If nothing fits,
    // the ellipsis alone is left and the empty line ends the loop.
    while (!line.empty() && label->getContentSize().width > width) {
        const auto last = std::find_if(line.rbegin(), line.rend(), startsLetter);
        // base() of a reverse iterator points one past the byte found, so prev() steps back onto
        // it. If no byte starts a letter, the whole line goes, which keeps the loop from running
        // forever.
        line.erase(last == line.rend() ? line.begin() : std::prev(last.base()), line.end());
        label->setString(line + "…");
    }
}

} // namespace

void addMailTitle(Node* background) {
    addCentred(background, uiPicture("img_ui/bg/bg_light26.png"));
    const Size size = background->getContentSize();
    Sprite* bar = addPicture(background, "img_ui/bg/bg29.png", {size.width / 2, size.height}, kAtTop);
    addPicture(bar, "img_ui/text/text74.png", middleOf(bar) + Vec2(0, 1));
}

Sprite* addMailWindow(Node* screen) {
    // Added before the window so that it lies beneath it and dims only what is behind.
    screen->addChild(LayerColor::create(kDialogVeil));
    Sprite* window = addPicture(screen, "img_ui/bg/bg26.png", uiScreenCentre());
    window->setName("bgSp");
    addMailTitle(window);
    const Size size = window->getContentSize();
    addButton(window, "close", {.picture = kCross, .press = Press::tint, .anchor = kAtTopRight, .sound = kCloseSound},
              {size.width - 10, size.height - 3}, [screen] { screen->removeFromParent(); });
    return window;
}

Label* addDeletionLabel(Node* parent, float size, const Vec2& anchor, const Vec2& place) {
    return addNamedLabel(parent, "delTimeLab", {.size = size, .color = {240, 72, 60}, .anchor = anchor}, place);
}

void MailSummary::build(Node* ground, const Look& wanted) {
    // Kept because show() needs the measures again; build() must therefore run first.
    look = wanted;
    face = uiAdd(ground, SmallFaceSprite::create(1, 2, false), {38, middleOf(ground).y + 2});
    face->setName("headSp");
    // A child of the face, so it moves with it.
    readMark = addPicture(face, "img_ui/actor_info/icon17.png", {-10, 50}, kAtLeft);
    readMark->setName("isReadSp");
    sender = addNamedLabel(ground, "senderNameLab", {.color = kMailSenderColor, .anchor = kAtLeft}, {look.namesX, 65});
    title =
        addNamedLabel(ground, "titleLab", {.size = 16, .color = kMailTitleColor, .anchor = kAtLeft}, {look.namesX, 42});
    preview =
        addNamedLabel(ground, "mailInfoLab", {.size = 14, .color = kMailTextColor, .anchor = kAtTopLeft}, {kTextX, 30});
    date = addNamedLabel(ground, "timeLab", {.size = 16, .color = kMailTextColor, .anchor = kAtRight},
                         {look.deletionPlace.x, 66});
    deletion = addDeletionLabel(ground, look.deletionSize, kAtRight, look.deletionPlace);
}

void MailSummary::show(const MailData& mail) {
    face->updateShowByid(mail.getSenderId());
    readMark->setVisible(mail.getMailIsRead() == MailData::kRead);
    sender->setString(mail.getMailSender());
    // The title may run up to 130 short of the deletion text's right edge. In the mail box that is
    // 540 - 130 - 140 = 270.
    showBeginning(title, mail.getMailTitle(), look.deletionPlace.x - kDeletionWidth - look.namesX);
    showBeginning(preview, mail.getMailContent(), look.previewWidth);
    date->setString(mail.getMailTime());
    deletion->setString(mail.getMailDelTime());
}
