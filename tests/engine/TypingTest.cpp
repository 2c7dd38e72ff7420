#include "TestFolder.h"

namespace {

struct Writer : EditBoxDelegate {
    std::vector<std::string> heard;
    void editBoxEditingDidBegin(EditBox*) override { heard.push_back("begin"); }
    void editBoxEditingDidEnd(EditBox*) override { heard.push_back("end"); }
    void editBoxTextChanged(EditBox*, const std::string& text) override { heard.push_back("text " + text); }
    void editBoxReturn(EditBox*) override { heard.push_back("return"); }
    std::vector<std::string> take() { return std::exchange(heard, {}); }
};

class Typing : public testing::Test {
protected:
    void SetUp() override { Director::getInstance()->runWithScene(scene = Scene::create()); }
    void TearDown() override { Director::getInstance()->reset(); }

    EditBox* addBox(float x) {
        EditBox* box = EditBox::create(Size(200, 30), "");
        box->setPosition(x, 100);
        box->setDelegate(&writer);
        scene->addChild(box);
        return box;
    }
    static void tap(float x, float y) {
        Director::getInstance()->getEventDispatcher()->touchBegan(0, Vec2(x, y));
        Director::getInstance()->getEventDispatcher()->touchEnded(0, Vec2(x, y));
    }

    Scene* scene = nullptr;
    Writer writer;
};

using Heard = std::vector<std::string>;

} // namespace

TEST_F(Typing, GoesToTheBoxThatWasTapped) {
    EditBox* name = addBox(150);
    EditBox* word = addBox(400);
    name->setOpacity(0);
    name->setMaxLength(3);
    EditBox::typeText("x");
    EXPECT_EQ(name->getText(), "");

    tap(150, 100);
    EXPECT_EQ(EditBox::getFocused(), name);
    EditBox::composeText("guan");
    EditBox::typeBackspace(); // the input method's
    EditBox::typeText("关羽\n云长");
    EXPECT_EQ(name->getText(), "关羽云");
    EditBox::typeBackspace();
    EditBox::typeReturn();
    EXPECT_EQ(writer.take(), (Heard{"begin", "text 关羽云", "text 关羽", "end", "return"}));

    // A lost focus is no return.
    tap(150, 100);
    tap(400, 100);
    EXPECT_EQ(EditBox::getFocused(), word);
    tap(10, 10);
    EXPECT_EQ(EditBox::getFocused(), nullptr);
    EXPECT_EQ(writer.take(), (Heard{"begin", "end", "begin", "end"}));

    tap(400, 100);
    scene->setVisible(false);
    EXPECT_EQ(EditBox::getFocused(), nullptr);
    tap(400, 100);
    EXPECT_EQ(EditBox::getFocused(), nullptr);
    scene->setVisible(true);
    tap(400, 100);
    word->removeFromParent();
    EXPECT_EQ(EditBox::getFocused(), nullptr);
}

TEST_F(Typing, HeedsTheKindOfInput) {
    EditBox* box = addBox(150);
    box->openKeyboard();
    box->setInputMode(EditBox::InputMode::NUMERIC);
    EditBox::typeText("a1 2\n3");
    EXPECT_EQ(box->getText(), "123");
    box->setInputMode(EditBox::InputMode::ANY);
    EditBox::typeReturn();
    EditBox::typeText("4");
    EXPECT_EQ(box->getText(), "123\n4");
    box->setEnabled(false);
    EXPECT_FALSE(box->isEditing());
    box->setEnabled(true);
    box->openKeyboard();
    static_cast<Widget*>(box)->setEnabled(false);
    EXPECT_EQ(EditBox::getFocused(), nullptr);
}

TEST(RichText, WrapsAllRunsTogether) {
    const auto run = [](const std::string& text, float size) {
        return RichElementText::create(0, Color3B::WHITE, 255, text, "", size);
    };
    const float high = FontMetrics::lineHeight("", 30), low = FontMetrics::lineHeight("", 20);
    RichText* text = RichText::create();
    EXPECT_EQ(text->getContentSize(), Size());
    text->pushBackElement(run("刘备", 20));
    text->pushBackElement(run("张飞", 20));
    EXPECT_EQ(text->getContentSize(), Size(80, low));
    text->insertElement(run("关羽", 30), 1);
    EXPECT_EQ(text->getContentSize().width, 140);
    text->ignoreContentAdaptWithSize(false);
    text->setContentSize(Size(100, 0));
    EXPECT_EQ(text->getContentSize(), Size(100, high + low));
    text->insertElement(RichElementNewLine::create(0), 1);
    text->insertElement(RichElementNewLine::create(0), 1);
    EXPECT_EQ(text->getContentSize().height, low + low + high);
    text->formatText();
    text->removeElement(3);
    text->removeAllElements();
    text->formatText();
    EXPECT_EQ(text->getContentSize(), Size(100, 0));
    Ref::releasePool();
}
