/*
 * Draws two strips near the top of the screen, each with a clipping window. Prompts alternate
 * between two rows of the lower strip: UpdataTxtLab fills the row that is out of sight, moves both
 * up and notes the new one in m_iCurRow, or starts afresh when that is kNone. Filling a row also
 * measures it, and a line that is too long slides left a second later. The upper strip works on
 * its own: UpdataSysCallFunc shows one notice, and the end of its action calls the method again
 * until the map is used up.
 */
#include "net/NetPromptLayer.h"

#include "core/ChessFile.h"
#include "core/ChessViewTool.h"
#include "net/NetPromptElem.h"

namespace {

constexpr const char* kStrip = "img_ui/main/cont.png";
constexpr const char* kFont = "fonts/SourceHanSansCN-Regular.ttf";
constexpr float kPromptHeight = 0.86f; // of the screen
constexpr float kNoticeHeight = 0.94f;
constexpr float kPromptSize = 14;
constexpr float kNoticeSize = 15;
constexpr float kGap = 2;    // between the pieces of a prompt
constexpr float kMargin = 8; // behind a line that slid to its end

constexpr float kFade = 0.08f;
constexpr float kScroll = 0.5f;
constexpr float kReadingTime = 1;
constexpr float kNoticeTime = 5;

constexpr Color3B kGreen{0, 255, 0};
constexpr Color3B kYellow{255, 255, 0};

Sprite* stripPicture() { return Sprite::create(getRespath(kStrip, 0, 1)); }

} // namespace

bool NetPromptLayer::init() {
    if (!Layer::init()) return false;
    m_pPromptBg = addStrip(kPromptHeight);
    m_pSysBg = addStrip(kNoticeHeight);
    // Both strips use the same picture, so one size serves both. It must be set before addClip and
    // the second addRow, which read it.
    m_iBgWidth = static_cast<int>(m_pPromptBg->getContentSize().width);
    m_iBgHeight = static_cast<int>(m_pPromptBg->getContentSize().height);
    Node* clip = addClip(m_pPromptBg);
    m_rowMap[kFirst] = addRow(clip, 0);
    m_rowMap[kSecond] = addRow(clip, static_cast<float>(-m_iBgHeight));
    m_rowMap[kNotices] = addRow(addClip(m_pSysBg), 0);
    return true;
}

Sprite* NetPromptLayer::addStrip(float heightPart) {
    const DSizeF& screen = ChessViewTool::getInstance()->getFullSize();
    const int middle = static_cast<int>(screen.width) / 2;
    Sprite* strip = stripPicture();
    strip->setPosition(static_cast<float>(middle), heightPart * std::floor(screen.height));
    strip->setVisible(false);
    addChild(strip);
    return strip;
}

Node* NetPromptLayer::addClip(Sprite* strip) {
    DrawNode* window = DrawNode::create();
    // The stencil of the clip: children of the ClippingNode show only inside this rectangle, which
    // hides the row waiting below and the ends of long lines.
    window->drawSolidRect(Vec2(), Vec2(static_cast<float>(m_iBgWidth), static_cast<float>(m_iBgHeight)),
                          Color4B::WHITE);
    ClippingNode* clip = ClippingNode::create(window);
    strip->addChild(clip);
    return clip;
}

// An invisible picture that only holds its labels.
Sprite* NetPromptLayer::addRow(Node* clip, float y) {
    Sprite* row = stripPicture();
    // Opacity does not pass to children by default, so the labels stay visible.
    row->setOpacity(0);
    row->setAnchorPoint(0, 0);
    row->setPosition(0, y);
    clip->addChild(row);
    return row;
}

Label* NetPromptLayer::addLabel(Row row, const std::string& text, float size) {
    Label* label = Label::createWithTTF(text, getRespath(kFont, 0, 1), size);
    label->setAnchorPoint(0, 0.5f);
    label->setPosition(0, static_cast<float>(m_iBgHeight / 2));
    m_rowMap[row]->addChild(label);
    return label;
}

// --- prompts --------------------------------------------------------------

void NetPromptLayer::UpdataTxtLab(const NetPromptElem& prompt) {
    // A slide still pending belongs to the old prompt; left alone, it would move the new row by a
    // distance that may not be its own.
    unschedule(&NetPromptLayer::DelayMoveLeft);
    if (m_iCurRow != kNone) return scrollTo(m_iCurRow == kFirst ? kSecond : kFirst, prompt);
    // Ends a fade-out begun by StopPlay, whose callback would otherwise hide the strip under the
    // new prompt.
    m_pPromptBg->stopAllActions();
    m_pPromptBg->runAction(Sequence::create(FadeIn::create(kFade), CallFunc::create([this] { BgFadein(); })));
    for (const Row row : {kFirst, kSecond}) m_rowMap[row]->stopAllActions();
    m_rowMap[kFirst]->setPosition(0, 0);
    m_rowMap[kSecond]->setPosition(0, static_cast<float>(-m_iBgHeight));
    m_iCurRow = kFirst;
    if (UpdataPromptSpShow(prompt, m_iCurRow)) scheduleOnce(&NetPromptLayer::DelayMoveLeft, kReadingTime);
}

void NetPromptLayer::scrollTo(Row next, const NetPromptElem& prompt) {
    // The next row starts one strip height below the window, and both rows then travel up by that
    // height. The old one also returns to x 0 on its way if it had slid left.
    m_rowMap[next]->setPosition(0, static_cast<float>(-m_iBgHeight));
    const bool isLong = UpdataPromptSpShow(prompt, next);
    m_rowMap[m_iCurRow]->runAction(MoveTo::create(kScroll, Vec2(0, static_cast<float>(m_iBgHeight))));
    m_rowMap[next]->runAction(MoveTo::create(kScroll, Vec2()));
    m_iCurRow = next;
    if (isLong) scheduleOnce(&NetPromptLayer::DelayMoveLeft, kReadingTime);
}

void NetPromptLayer::DelayMoveLeft(float) {
    // Uses m_iCurRow and m_fMoveLeft as they are when the timer fires, so it is scheduled only
    // after a row that proved too long.
    m_rowMap[m_iCurRow]->runAction(MoveTo::create(kScroll, Vec2(-m_fMoveLeft, 0)));
}

// Splits the contents at each Q and lays the pieces out from left to right. "Q gets Q" gives the
// value of "Q1", the text " gets " and the value of "Q2". A mark without a value in infoMap shows
// nothing but still counts, so later marks keep their numbers.
bool NetPromptLayer::UpdataPromptSpShow(const NetPromptElem& prompt, Row row) {
    m_rowMap[row]->removeAllChildren();
    if (prompt.geteISSYS()) return showPlain(prompt, row);

    float x = 0;
    const auto append = [&](const std::string& text, float gap) {
        Label* label = addLabel(row, text, kPromptSize);
        // The gap shifts only this label, not x itself: after a text 50 wide, x is 52, a value 30
        // wide stands at 54, and the next piece starts at 84.
        label->setPositionX(x + gap);
        x += label->getContentSize().width + kGap;
        return label;
    };
    const std::string contents = prompt.geteCONTENTS();
    size_t from = 0;
    for (int n = 1;; ++n) {
        const size_t mark = std::min(contents.find('Q', from), contents.size());
        if (mark > from) append(contents.substr(from, mark - from), 0);
        if (mark == contents.size()) break;
        const auto value = prompt.infoMap.find("Q" + std::to_string(n));
        if (value != prompt.infoMap.end()) append(value->second, kGap)->setColor(GetStringColor(prompt.geteTYPE(), n));
        from = mark + 1;
    }
    const float spare = static_cast<float>(m_iBgWidth) - (x - kGap);
    if (spare < 0) {
        m_fMoveLeft = kMargin - spare;
        return true;
    }
    for (Node* label : m_rowMap[row]->getChildren()) label->setPositionX(label->getPositionX() + spare / 2);
    return false;
}

bool NetPromptLayer::showPlain(const NetPromptElem& prompt, Row row) {
    Label* label = addLabel(row, prompt.geteCONTENTS(), kPromptSize);
    const float length = label->getContentSize().width;
    if (length > static_cast<float>(m_iBgWidth)) {
        m_fMoveLeft = std::floor(length) - static_cast<float>(m_iBgWidth) + kMargin;
        return true;
    }
    label->setAnchorPoint(0.5f, 0.5f);
    label->setPositionX(static_cast<float>(m_iBgWidth / 2));
    return false;
}

Color3B NetPromptLayer::GetStringColor(int type, int n) {
    constexpr int kGreenFirst = 3;
    if (n > 2) return Color3B::WHITE;
    // Type 3 has its first value green and the second yellow, other types the reverse.
    // AddNetPrompt names the player second in type 3 and first in its other types, so his name is
    // yellow in either order.
    return (n == 1) == (type == kGreenFirst) ? kGreen : kYellow;
}

void NetPromptLayer::StopPlay() {
    unschedule(&NetPromptLayer::DelayMoveLeft);
    for (const Row row : {kFirst, kSecond}) m_rowMap[row]->removeAllChildren();
    // With no current row, the next prompt takes the path that resets both rows and shows the
    // strip again.
    m_iCurRow = kNone;
    m_pPromptBg->stopAllActions();
    m_pPromptBg->runAction(Sequence::create(FadeOut::create(kFade), CallFunc::create([this] { BgFadeOut(); })));
}

// --- notices of the server ------------------------------------------------

void NetPromptLayer::UpdataSysTxtLab(std::map<int, std::string> notices) {
    m_iSysIndex = 0;
    // The keys must run from 0 without gaps, because UpdataSysCallFunc uses its counter as the
    // key.
    m_sysShowMap = std::move(notices);
    m_pSysBg->setVisible(true);
    UpdataSysCallFunc();
}

void NetPromptLayer::UpdataSysCallFunc() {
    // Removing the label also stops its action, so a batch that cuts in leaves no old callback to
    // advance the index a second time.
    m_rowMap[kNotices]->removeAllChildren();
    if (m_iSysIndex >= static_cast<int>(m_sysShowMap.size())) {
        m_iSysIndex = 0;
        m_sysShowMap.clear();
        m_pSysBg->setVisible(false);
        return;
    }
    Label* label = addLabel(kNotices, m_sysShowMap[m_iSysIndex++], kNoticeSize);
    label->setTag(1);
    label->setPositionX(static_cast<float>(m_iBgWidth));
    // From just outside the right edge to wholly outside the left one. The time is fixed, so long
    // notices run faster: a label 200 wide in a strip of 300 covers 500 in five seconds.
    const float way = static_cast<float>(m_iBgWidth) + label->getContentSize().width;
    label->runAction(Sequence::create(MoveBy::create(kNoticeTime, Vec2(-way, 0)),
                                      CallFunc::create([this] { UpdataSysCallFunc(); })));
}
