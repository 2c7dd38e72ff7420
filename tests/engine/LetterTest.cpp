/*
 * Draws short labels into small pictures and judges them by single pixels or by how often a
 * colour's letter occurs in the picture's text. The fixture sets a design size of 320 by 180
 * before each test, runs one frame, and puts 960 by 540 back afterwards, since the Director
 * outlives the test. Glyphs are 40 units wide and anchored at the origin, so the centre of the
 * first lies at x = 20 and that of the second at x = 60.
 */
#include "Drawing.h"
#include "TestFolder.h"

namespace {

class Letters : public DrawingTest {
protected:
    void SetUp() override {
        DrawingTest::SetUp();
        Director::getInstance()->setDesignSize(Size(320, 180));
        frame();
    }
    void TearDown() override {
        Director::getInstance()->setDesignSize(Size(960, 540));
        DrawingTest::TearDown();
    }
    static void frame() { Director::getInstance()->step(1 / 60.0f); }
    // "一" is a bar through the middle of its square.
    static Label* bars(const std::string& text, float size = 40) {
        Label* label = Label::createWithTTF(text, "", size);
        label->setAnchorPoint(0, 0);
        return label;
    }
    static int countOf(const std::string& picture, char letter) {
        return int(std::count(picture.begin(), picture.end(), letter));
    }
};

} // namespace

TEST_F(Letters, HaveTheLabelsLook) {
    Label* label = bars("一");
    const int middle = int(label->getContentSize().height / 2);
    label->setTextColor(Color4B::YELLOW);
    EXPECT_EQ(Drawing(label, 40, 60).at(20, middle), Color4B::YELLOW);
    label->setColor(Color3B::RED);
    // The tint multiplies the text colour: yellow (255, 255, 0) times red (255, 0, 0) leaves (255,
    // 0, 0). White then brings the yellow back.
    EXPECT_EQ(Drawing(label, 40, 60).at(20, middle), Color4B::RED);
    label->setColor(Color3B::WHITE);
    EXPECT_EQ(countOf(Drawing(label, 40, 60).text(), 'b'), 0);
    label->enableOutline(Color4B::BLUE, 3);
    const Drawing outlined(label, 40, 60);
    EXPECT_GT(countOf(outlined.text(), 'b'), 100);
    EXPECT_EQ(outlined.at(20, middle), Color4B::YELLOW);
    label->disableOutline();
    label->enableShadow(Color4B::GREEN, Vec2(0, -10));
    EXPECT_EQ(Drawing(label, 40, 60).at(20, middle - 10), Color4B::GREEN);
    label->setShading(Shading::GREY);
    const Color4B grey = Drawing(label, 40, 60).at(20, middle);
    EXPECT_EQ(grey.r, grey.b);
}

TEST_F(Letters, MoveAndHideAlone) {
    Label* label = bars("一一");
    const int middle = int(label->getContentSize().height / 2);
    // Letters count from 0, so this one covers x from 40 to 80. The first letter must stay in
    // place while this one moves and hides.
    Sprite* second = label->getLetter(1);
    EXPECT_EQ(Drawing(label, 80, 80).at(60, middle), Color4B::WHITE);
    second->setPosition(second->getPosition() + Vec2(0, 20));
    EXPECT_EQ(Drawing(label, 80, 80).at(60, middle), Color4B::BLACK);
    EXPECT_EQ(Drawing(label, 80, 80).at(60, middle + 20), Color4B::WHITE);
    second->setVisible(false);
    const Drawing hidden(label, 80, 80);
    EXPECT_EQ(hidden.at(60, middle + 20), Color4B::BLACK);
    EXPECT_EQ(hidden.at(20, middle), Color4B::WHITE);
}

// More letters than all textures hold: those in sight stay right.
TEST_F(Letters, MakeRoomForEachOther) {
    // The RefPtr holds the label through the forty frames stepped below, whose labels bring 1600
    // different letters at size 110.
    const RefPtr<Label> kept(bars("关羽 Lv.9"));
    const std::string before = Drawing(kept, 200, 60).text();
    for (char32_t first = 0x4E00; first < 0x4E00 + 1600; first += 40) {
        std::u32string text;
        for (char32_t c = first; c < first + 40; ++c) text += c;
        Drawing(bars(encodeUtf8(text), 110), 8, 8);
        frame();
    }
    EXPECT_EQ(Drawing(kept, 200, 60).text(), before);
    // Two blank pictures would be equal as well, so the first one must really show its letters.
    EXPECT_GT(countOf(before, 'w'), 300);
}
