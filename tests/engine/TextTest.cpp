/*
 * Checks how text is broken into lines and measured, and what labels do with missing or broken
 * fonts. The wrapping test uses made-up letter widths and needs no font. The label tests count on
 * the standard font making a Chinese letter as wide as the font size, so two at size 20 measure
 * 40. No frame runs here, so tests with labels release the pool themselves.
 */
#include "TestFolder.h"

#include "engine/FontFace.h"
#include "engine/TextWrap.h"

namespace {

// The lines of a text whose Chinese letters are 10 wide and whose others are 5.
std::string wrapped(const std::string& text, float width) {
    const std::u32string characters = decodeUtf8(text);
    std::vector<float> advances;
    for (const char32_t c : characters) advances.push_back(isWideCharacter(c) ? 10.0f : 5.0f);
    std::string lines;
    for (const TextLine& line : breakLines(characters, advances, width)) {
        if (!lines.empty()) lines += '|';
        lines += encodeUtf8(std::u32string_view(characters).substr(size_t(line.first), size_t(line.end - line.first)));
        // A letter is not split, so a line may be as wide as one letter, 10, even where the limit
        // is 1.
        EXPECT_LE(line.width, std::max(width, 10.0f) + 0.01f) << text;
    }
    return lines;
}

} // namespace

TEST(Text, BreaksLines) {
    // At 40, "等级level" would take 20 + 25, so the word moves down whole; "abcdefghij" fits no line
    // of 20 and is cut after 4 letters. For the closing sign: 羽。张飞 is 40 wide, so 羽 can move down
    // with its sign. With 马 added it would be 50 and need a third line, so 羽 stays and the sign
    // begins the second line.
    const struct {
        const char* text;
        float width;
        const char* lines;
    } cases[] = {
        {"刘备关羽张飞", 30, "刘备关|羽张飞"},
        {"刘备关羽张飞", 29, "刘备|关羽|张飞"},
        {"刘备关羽", 10, "刘|备|关|羽"},
        {"刘备", 1, "刘|备"},
        {"a1", 1, "a|1"},
        {"刘备\n关羽\n", 100, "刘备|关羽|"},
        {"the red hare", 40, "the red |hare"},
        {"等级level提升", 40, "等级|level提|升"},
        {"abcdefghij", 20, "abcd|efgh|ij"},
        {"攻击+120%防御", 40, "攻击|+120%防|御"},
        // A closing sign takes the letter before it along, or stays where it would cost a line.
        {"刘备关羽。张飞", 40, "刘备关|羽。张飞"},
        {"刘备关羽。张飞马", 40, "刘备关羽|。张飞马"},
        {"「刘备」", 30, "「刘|备」"},
        {"刘。备", 10, "刘|。|备"},
        {"关　羽", 10, "关|　|羽"},
        {"", 10, ""},
    };
    for (const auto& c : cases) EXPECT_EQ(wrapped(c.text, c.width), c.lines) << c.text << " at " << c.width;
}

TEST(Text, LabelsHaveTheirSizeAtOnce) {
    const float line = FontMetrics::lineHeight("", 20);
    Label* label = Label::createWithTTF("", "", 20);
    EXPECT_EQ(label->getContentSize(), Size());
    label->setString("刘备");
    EXPECT_EQ(label->getContentSize(), Size(40, line));
    // Spacing counts after the last letter too: 2 * 20 + 2 * 6 = 52, and at size 30 below 60 + 12
    // = 72.
    label->setLetterSpacing(6);
    EXPECT_EQ(label->getContentSize(), Size(52, line));
    label->setFontSize(30);
    EXPECT_EQ(label->getContentSize(), Size(72, FontMetrics::lineHeight("", 30)));
    label->setLetterSpacing(0);
    label->setFontSize(20);

    label->setString("刘备关羽张飞");
    // 45 holds two letters, and the label is as wide as its widest line, 40, not as the limit.
    label->setMaxLineWidth(45);
    EXPECT_EQ(label->getContentSize(), Size(40, 3 * line));
    EXPECT_EQ(label->getStringNumLines(), 3);
    label->setLineHeight(24);
    EXPECT_EQ(label->getContentSize(), Size(40, 72));
    label->setMaxLineWidth(20);
    EXPECT_EQ(label->getContentSize(), Size(20, 144));
    // A given width replaces the limit of 20 and becomes the label's own: two letters a line, 3
    // lines of 24. A height of 0 lets the text decide.
    label->setDimensions(50, 0);
    EXPECT_EQ(label->getContentSize(), Size(50, 72));
    label->setDimensions(50, 30);
    EXPECT_EQ(label->getContentSize(), Size(50, 30));
    // Without text the size is zero, even though fixed dimensions are still set.
    label->setString("");
    EXPECT_EQ(label->getContentSize(), Size());
    EXPECT_EQ(label->getStringNumLines(), 0);
    Ref::releasePool();
}

TEST(Text, LettersAreNodes) {
    Label* label = Label::createWithTTF("刘备关", "", 20);
    Sprite* second = label->getLetter(1);
    ASSERT_NE(second, nullptr);
    // A letter's position is its centre: 20 for the letter before it plus half its own width. The
    // spacing of 4 set below moves the same node to 34.
    EXPECT_EQ(second->getPosition().x, 30);
    EXPECT_EQ(second->getPosition().y, label->getContentSize().height / 2);
    EXPECT_EQ(label->getLetter(1), second);
    EXPECT_EQ(label->getLetter(3), nullptr);
    EXPECT_EQ(label->getLetter(-1), nullptr);
    // Letters have the label as their parent but are not counted among its children.
    EXPECT_EQ(label->getChildrenCount(), 0);
    label->setLetterSpacing(4);
    EXPECT_EQ(second->getPosition().x, 34);
    label->setString("刘");
    EXPECT_EQ(second->getParent(), nullptr);
    EXPECT_EQ(label->getLetter(1), nullptr);
    Ref::releasePool();
}

TEST(Text, BrokenFontsGiveTheStandardOneAndOneLine) {
    TestFolder folder;
    folder.write("broken.ttf", "no font at all");
    folder.write("broken.fnt", "common lineHeight=20\nchar id=48 page=3\n");
    // The picture d.png is not written, so sizes must come from this text alone.
    folder.write("digits.fnt",
                 "info face=\"my font\" size=20\ncommon lineHeight=24 base=20\npage id=0 file=\"d.png\"\n"
                 "char id=48 x=0 y=0 width=10 height=20 xoffset=1 yoffset=2 xadvance=12 page=0\n"
                 "char id=49 x=10 y=0 width=8 height=20 xadvance=9 page=0\nkerning first=48 second=49 amount=-2\n");
    LogLines log;
    for (int i = 0; i < 2; ++i) {
        for (const char* name : {"Arial", "none.ttf"})
            EXPECT_EQ(Label::createWithTTF("刘备", name, 20)->getContentSize().width, 40);
        EXPECT_EQ(Label::createWithTTF("刘备", folder / "broken.ttf", 20)->getContentSize().width, 40);
        EXPECT_EQ(Label::createWithBMFont(folder / "broken.fnt", "刘备")->getContentSize().width, 40);
    }
    // Eight labels from four names log three lines in all, so a failing font is not reported anew
    // for every label.
    EXPECT_EQ(log.lines.size(), 3u);
    // The font lacks 一, which adds no width and also parts the pair: 12 + 9 = 21. Next to each
    // other, 0 and 1 move 2 closer and give 19.
    EXPECT_EQ(Label::createWithBMFont(folder / "digits.fnt", "0一1")->getContentSize(), Size(21, 24));
    EXPECT_EQ(Label::createWithBMFont(folder / "digits.fnt", "01")->getContentSize(), Size(19, 24));
    FontMetrics::purge();
    Ref::releasePool();
}
