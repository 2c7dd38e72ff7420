/*
 * Writes layout texts to files, loads them and checks the nodes, the error messages and the
 * animation that result. Two spaces of indentation per level make a line the child of a line above
 * it. One file can yield both a tree, through LayoutLoader, and a Timeline, whose tracks name the
 * nodes they change and which is run on the root of that tree. The tests step frames by hand, so
 * the expected positions can be computed.
 */
#include "engine/Stage.h"

#include "engine/LayoutFile.h"

namespace {

class LayoutTest : public Stage {
protected:
    void TearDown() override {
        LayoutLoader::purge();
        Stage::TearDown();
    }
};

TEST_F(LayoutTest, BuildsTheNamedTree) {
    const std::string small = picture(40, 20);
    const std::string path = file("bag.csb", R"(# the bag
size 600 340
image bg at 300 170 size 500 300 file )" + small +
                                                 R"( slice 8
  text text at 300 167 size 400 120 font 24 color #ff8000 value "提示 一\n二"
  button btn_confirm at 420 50 files )" + small + R"( title 确定 tag -5 z 3
  panel SizePanel at 10 10 size 200 100 anchor 0 0 clip touch yes
    listview showList at 0 0 size 200 100 direction horizontal margin 4
      panel one size 20 100
      panel two size 30 100
text free font 20 value 长
textfield code at 0 0 size 200 40 file )" + small +
                                                 R"( hint 输入 longest 3 value 二三
)");
    Node* root = LayoutLoader::createNode(path);
    ASSERT_TRUE(root) << (logged.empty() ? "" : logged.back());
    EXPECT_EQ(root->getContentSize(), Size(600, 340));
    auto* bg = root->getChildByName<ImageView>("bg");
    ASSERT_TRUE(bg);
    EXPECT_TRUE(bg->isScale9Enabled());
    EXPECT_FALSE(bg->isTouchEnabled());
    EXPECT_EQ(bg->getPosition(), Vec2(300, 170));
    auto* text = bg->getChildByName<Text>("text");
    ASSERT_TRUE(text);
    // The raw string holds a backslash and an n; the quoted value turns them into a line break.
    EXPECT_EQ(text->getString(), "提示 一\n二");
    EXPECT_EQ(text->getTextColor(), Color4B(255, 128, 0, 255));
    text->setString("短");
    EXPECT_EQ(text->getContentSize(), Size(400, 120)) << "keeps its size until told";
    text->ignoreContentAdaptWithSize(true);
    EXPECT_LT(text->getContentSize().width, 100);
    auto* button = bg->getChildByName<Button>("btn_confirm");
    ASSERT_TRUE(button);
    EXPECT_TRUE(button->isTouchEnabled());
    EXPECT_EQ(button->getContentSize(), Size(40, 20));
    button->loadTextureNormal(picture(80, 80));
    // Without a size in the file the button took that of its first picture; a larger one loaded
    // later must not change it.
    EXPECT_EQ(button->getContentSize(), Size(40, 20));
    EXPECT_EQ(button->getTag(), -5);
    // z 3 puts it last although the panel comes after it in the file.
    EXPECT_EQ(bg->getChildren().back(), button);
    auto* panel = bg->getChildByName<Layout>("SizePanel");
    ASSERT_TRUE(panel);
    EXPECT_TRUE(panel->isClippingEnabled() && panel->isTouchEnabled());
    auto* list = panel->getChildByName<ListView>("showList");
    ASSERT_TRUE(list);
    EXPECT_EQ(list->getItems().size(), 2u);
    // Forces the layout pass, since this test runs no frame that could do it. The second panel
    // then starts at 20 + 4 = 24, the width of the first plus the margin.
    list->forceDoLayout();
    EXPECT_EQ(list->getChildByName("two")->getPosition(), Vec2(24, 0));
    auto* field = root->getChildByName<EditBox>("code");
    ASSERT_TRUE(field);
    EXPECT_EQ(field->getContentSize(), Size(200, 40));
    EXPECT_EQ(field->getText(), "二三");
    EXPECT_EQ(field->getMaxLength(), 3);
    EXPECT_EQ(field->getPlaceHolder(), "输入");
    auto* free = root->getChildByName<Text>("free");
    ASSERT_TRUE(free);
    const float width = free->getContentSize().width;
    free->setString("更长的字");
    EXPECT_GT(free->getContentSize().width, width) << "a text without a size follows what it says";
}

TEST_F(LayoutTest, NamesTheLineThatIsBroken) {
    const struct {
        const char* text;
        const char* fault;
    } cases[] = {
        {"", "line 1: the size is missing"},
        {"image a\n", "line 1: a layout begins with its size"},
        {"size 10\n", "line 1: a size is two numbers"},
        {"size 10 10\n\nwheel a\n", "line 3: there is no wheel"},
        {"size 10 10\nimage\n", "line 2: a name is missing"},
        {"size 10 10\nimage a at 1 x\n", "line 2: at lacks a value"},
        {"size 10 10\nimage a at 1 nan\n", "line 2: at lacks a value"},
        {"size 10 10\nimage a title 1\n", "line 2: image has no title"},
        {"size 10 10\nimage a color #12345\n", "line 2: color lacks a value"},
        {"size 10 10\ntext a value \"offen\n", "line 2: a quote is left open"},
        {"size 10 10\nimage a\n    image b\n", "line 3: a level is left out"},
        {"size 10 10\nimage a\n   image b\n", "line 3: levels are two spaces wide"},
        {"size 10 10\ntimeline x\n", "line 2: a timeline is told by its frames"},
        {"size 10 10\ntimeline 60\n  a at 0 1\n", "line 3: a key is a frame and 2 numbers"},
        {"size 10 10\ntimeline 60\n  a opacity 9 1 3 1\n", "line 3: frames go upwards"},
        {"size 10 10\ntimeline 60\n  a colour 9 1\n", "line 3: a timeline cannot change colour"},
    };
    for (const auto& c : cases) {
        std::string fault;
        EXPECT_FALSE(LayoutFile::parse(c.text, &fault)) << c.text;
        EXPECT_EQ(fault, c.fault);
    }
    const std::string path = file("broken.csb", "size 10 10\nwheel a\n");
    for (const std::string& name : {path, std::string("nowhere.csb")}) {
        logged.clear();
        EXPECT_EQ(LayoutLoader::createNode(name), nullptr);
        EXPECT_EQ(Timeline::create(name), nullptr);
        // The second call fails on the same file without a second message; logged is cleared for
        // each name, so the line comes from this pair.
        ASSERT_EQ(logged.size(), 1u) << "one line for both";
        EXPECT_NE(logged[0].find(name), std::string::npos);
    }
}

TEST_F(LayoutTest, PlaysItsTimeline) {
    // A key is a frame followed by its values: the box is at (0, 0) on frame 0 and at (60, 120) on
    // frame 60, so its x equals the frame number, which the checks use.
    const std::string path = file("move.csb", R"(size 100 100
node box
  node dot
timeline 60 loop
  part in 10 20
  dot opacity 0 255 30 128 60 255
  box at 0 0 0 60 60 120
  dot visible 0 1 45 0
)");
    Node* root = LayoutLoader::createNode(path);
    ASSERT_TRUE(root);
    scene->addChild(root);
    Node* box = root->getChildByName("box");
    Node* dot = box->getChildByName("dot");
    Timeline* timeline = Timeline::create(path);
    ASSERT_TRUE(timeline);
    EXPECT_EQ(timeline->getDurationFrames(), 60);
    root->runAction(timeline);
    // Passing false overrides the loop in the file, so this run ends at frame 60.
    timeline->gotoFrameAndPlay(0, false);
    int ends = 0;
    timeline->setLastFrameCallFunc([&] { ++ends; });
    frames(30);
    EXPECT_NEAR(dot->getOpacity(), 128, 1);
    EXPECT_NEAR(box->getPositionY(), 60, 0.1);
    EXPECT_TRUE(dot->isVisible());
    // 30 + 40 = 70 frames overshoot the end by 10; the last keys must hold and the end be reported
    // just once.
    frames(40);
    EXPECT_EQ(box->getPosition(), Vec2(60, 120)) << "stands exactly on the last frame";
    EXPECT_FALSE(dot->isVisible());
    EXPECT_FALSE(timeline->isPlaying());
    EXPECT_EQ(ends, 1);
    timeline->gotoFrameAndPlay(0, true);
    // When looping, 90 frames pass the end once and stop at frame 30, which makes x 30 and the
    // count 2.
    frames(90);
    EXPECT_NEAR(box->getPositionX(), 30, 0.1);
    EXPECT_EQ(ends, 2);
    timeline->play("in", true);
    // The part runs from frame 10 to 20: 10 frames bring it to its end and back to 10, 5 more to
    // 15.
    frames(15);
    EXPECT_NEAR(box->getPositionX(), 15, 0.1);
    timeline->gotoFrameAndPause(45);
    frames(5);
    EXPECT_EQ(box->getPositionX(), 45);
}

} // namespace
