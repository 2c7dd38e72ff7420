// What screens, panels and layout-built widgets do with nodes.

#include "core/VxListViewStyle.h"
#include "core/VxScrollView.h"
#include "core/YxNode.h"
#include "core/YxWidget.h"
#include "tests/core/ScreenTest.h"

namespace {

class Screen : public YxLayer {
public:
    const char* className() const override { return "Screen"; }
    Node* root() const { return csbRoot; }
};
class Panel : public YxNode {
public:
    const char* className() const override { return "Panel"; }
    Node* root() const { return csbRoot; }
};
// Unlike the two above it gives no className(), which YxWidget doesn't ask for.
class Built : public YxWidget {
public:
    Node* root() const { return csbRoot; }
};

class NodeServicesTest : public ScreenTest {
protected:
    void SetUp() override {
        // Comes first, because `scene` is used right below.
        ScreenTest::SetUp();
        screen = createRef<Screen>();
        scene->addChild(screen);
    }
    // Hangs a list of equal, empty items into the screen. What can be scrolled is the items' total
    // length less the view's: nine items of 100 in a view of 300 leave 600.
    ListView* list(ScrollWidget::Direction direction, int count, const Size& item, const Size& size) {
        ListView* view = ListView::create();
        view->setDirection(direction);
        view->setContentSize(size);
        for (int i = 0; i < count; ++i) {
            Layout* place = Layout::create();
            place->setContentSize(item);
            view->pushBackCustomItem(place);
        }
        screen->addChild(view);
        return view;
    }
    Screen* screen = nullptr;
};

using enum ScrollWidget::Direction;

} // namespace

TEST_F(NodeServicesTest, LayoutsStandWhereTheirOwnerWantsThem) {
    auto* panel = createRef<Panel>();
    auto* widget = createRef<Built>();
    // A widget that adapts to its content would ignore the size set next, and the layout's place
    // is derived from that size.
    widget->ignoreContentAdaptWithSize(false);
    widget->setContentSize(200, 100);
    screen->addChild(panel);
    screen->addChild(widget);
    // One layout, three owners: a screen puts its middle at the middle of 960 by 540, a panel puts
    // it at the panel's own origin, and a widget puts the layout's corner at half its size, (100,
    // 50).
    screen->initCsbNodeAndAction("GoldNode.csb");
    panel->initCsbNodeAndAction("GoldNode.csb");
    widget->initCsbNodeAndAction("GoldNode.csb");
    EXPECT_EQ(screen->root()->getPosition(), Vec2(480, 270));
    EXPECT_EQ(screen->root()->getAnchorPoint(), Vec2(0.5f, 0.5f));
    EXPECT_EQ(panel->root()->getPosition(), Vec2());
    EXPECT_EQ(panel->root()->getAnchorPoint(), Vec2(0.5f, 0.5f));
    EXPECT_EQ(widget->root()->getPosition(), Vec2(100, 50));
    EXPECT_EQ(widget->root()->getAnchorPoint(), Vec2());

    Text* text = nullptr;
    Button* button = nullptr;
    // The pointer's type is part of the question: the node must have the name and be of that
    // class.
    EXPECT_TRUE(widget->assignUINode(text, "Text_1"));
    EXPECT_TRUE(text);
    EXPECT_FALSE(widget->assignUINode(button, "Text_1")); // is no button
    // A miss also clears the pointer filled above, so an old node can't pass for the answer.
    EXPECT_FALSE(widget->assignUINode(text, "Text_2"));
    EXPECT_FALSE(text);
    // A layout that can't be loaded sets the root to null, but the layout from before remains
    // among the children.
    const int children = panel->getChildrenCount();
    panel->initCsbNodeAndAction("Missing.csb");
    EXPECT_FALSE(panel->root());
    EXPECT_EQ(panel->getChildrenCount(), children);
}

TEST_F(NodeServicesTest, TheFirstNodeOfANameIsFound) {
    const auto add = [](Node* parent, const char* name) {
        Node* node = Node::create();
        node->setName(name);
        parent->addChild(node);
        return node;
    };
    Node* root = add(screen, "root");
    // Two nodes are called "twice", at the same depth. The one in the branch added first is found.
    Node* deep = add(add(root, "left"), "twice");
    Node* right = add(root, "right");
    add(right, "twice");
    EXPECT_EQ(findChildNode("twice", root), deep);
    EXPECT_EQ(findChildNode("right", root), right);
    // Now the start and a node below it share a name, and the start itself wins.
    deep->setName("root");
    EXPECT_EQ(findChildNode("root", root), root);
    EXPECT_FALSE(findChildNode("Right", root));
    EXPECT_FALSE(findChildNode("root", nullptr));
}

TEST_F(NodeServicesTest, ButtonsShowTheirPressAndCallBack) {
    // How a button looks while held. Its own scale is 0.8, so GREY and NONE leave the size alone,
    // while SCALE goes to 0.95 whatever the scale was before.
    const struct {
        ButtonClickEffect effect;
        float scale;
        Color3B color;
    } cases[] = {{ButtonClickEffect::SCALE, 0.95f, Color3B::WHITE},
                 {ButtonClickEffect::GREY, 0.8f, {166, 166, 166}},
                 {ButtonClickEffect::NONE, 0.8f, Color3B::WHITE}};
    for (const auto& c : cases) {
        SCOPED_TRACE(static_cast<int>(c.effect));
        int clicks = 0;
        Layout* button = Layout::create();
        button->setContentSize(100, 50);
        button->setPosition(200, 200);
        button->setScale(0.8f);
        screen->addChild(button);
        screen->addBtnEvent(button, c.effect, [&] { ++clicks; });
        // The button is 80 by 40 after scaling and stands at (200, 200), so this point is on it
        // and (400, 400) is far off.
        press({220, 220});
        seconds(0.25f);
        EXPECT_FLOAT_EQ(button->getScale(), c.scale);
        EXPECT_EQ(button->getColor(), c.color);
        release({220, 220});
        seconds(0.25f);
        EXPECT_EQ(clicks, 1);
        // SCALE ends at 1, not at the 0.8 the button had before the press.
        EXPECT_FLOAT_EQ(button->getScale(), c.effect == ButtonClickEffect::SCALE ? 1 : 0.8f);
        EXPECT_EQ(button->getColor(), Color3B::WHITE);
        // Let go outside: no click, yet the pressed look has to be taken back.
        drag({220, 220}, {400, 400});
        seconds(0.25f);
        EXPECT_EQ(clicks, 1);
        EXPECT_EQ(button->getColor(), Color3B::WHITE);

        Node* inside = Node::create();
        button->addChild(inside);
        // Switching off greys the children too and stops clicks. Switching on brings back only the
        // button's own shading.
        screen->setBtnTouchStatus(button, false);
        tap({220, 220});
        EXPECT_EQ(clicks, 1);
        EXPECT_EQ(inside->getShading(), Shading::GREY);
        screen->setBtnTouchStatus(button, true);
        tap({220, 220});
        EXPECT_EQ(clicks, 2);
        EXPECT_EQ(button->getShading(), Shading::NORMAL);
        EXPECT_EQ(inside->getShading(), Shading::GREY); // stays as it was
        // The next round puts its button in the same place, where this one would be in the way of
        // the touches.
        button->removeFromParent();
    }
    // A missing button is passed over without a crash.
    screen->addBtnEvent(nullptr, [] {});
}

TEST_F(NodeServicesTest, ListsScrollByWhatTheyShow) {
    // These can scroll by 900 - 300 = 600, by 450 - 150 = 300, and not at all, as two items of 50
    // don't fill 150.
    ListView* row = list(HORIZONTAL, 9, {100, 50}, {300, 50});
    ListView* column = list(VERTICAL, 9, {100, 50}, {100, 150});
    ListView* brief = list(VERTICAL, 2, {100, 50}, {100, 150});
    // The steps build on each other, each starting where the last one of its list ended. One step
    // goes on by the length of the view and halts at the end. A column starts at its top, which is
    // y = -300, so DOWN leads over -150 to 0.
    const struct {
        ListView* list;
        Direction direction;
        Vec2 position;
    } steps[] = {
        {row, Direction::RIGHT, {-300, 0}},   {row, Direction::RIGHT, {-600, 0}}, {row, Direction::RIGHT, {-600, 0}},
        {row, Direction::LEFT, {-300, 0}},    {row, Direction::LEFT, {0, 0}},     {row, Direction::LEFT, {0, 0}},
        {column, Direction::DOWN, {0, -150}}, {column, Direction::DOWN, {0, 0}},  {column, Direction::DOWN, {0, 0}},
        {column, Direction::UP, {0, -150}},   {column, Direction::UP, {0, -300}}, {column, Direction::UP, {0, -300}},
        {brief, Direction::DOWN, {0, 0}},     {nullptr, Direction::DOWN, {}}};
    for (const auto& step : steps) {
        screen->listViewScrollEvent(step.list, step.direction, 0.5f);
        // A little longer than the 0.5 seconds of the scroll, so the list has come to rest.
        seconds(0.6f);
        if (!step.list) continue;
        // The pointer difference is the index of the step, shown when a check fails.
        EXPECT_NEAR(step.list->getInnerContainerPosition().x, step.position.x, 0.1f) << &step - steps;
        EXPECT_NEAR(step.list->getInnerContainerPosition().y, step.position.y, 0.1f) << &step - steps;
    }
}

TEST_F(NodeServicesTest, ItemsFadeWhereTheyStickOut) {
    ListView* row = list(HORIZONTAL, 9, {100, 50}, {300, 50});
    ListView* column = list(VERTICAL, 9, {100, 50}, {100, 150});
    row->getItem(0)->addChild(Node::create());
    screen->addListViewFadeBound(row, 10, 5);
    screen->addListViewFadeBound(column, 10, 5);
    // The first five of the nine are enough: three in view and two beyond it.
    const auto opacities = [](ListView* view) {
        std::vector<int> result;
        for (const Widget* item : view->getItems()) result.push_back(item->getOpacity());
        result.resize(5);
        return result;
    };
    // Holds before anything has scrolled, so the fading is applied as soon as it is added.
    EXPECT_EQ(opacities(row), (std::vector<int>{255, 255, 255, 0, 0}));
    EXPECT_EQ(opacities(column), (std::vector<int>{255, 255, 255, 0, 0}));
    // The first item sticks out by 15, and 255 - 10 * (15 - 5) = 155. At 35 the same sum falls
    // below zero and gives 0. For the column, -285 is 15 away from its top at -300.
    row->setInnerContainerPosition({-15, 0});
    column->setInnerContainerPosition({0, -285});
    EXPECT_EQ(opacities(row), (std::vector<int>{155, 255, 255, 0, 0}));
    EXPECT_EQ(opacities(column), (std::vector<int>{155, 255, 255, 0, 0}));
    EXPECT_EQ(row->getItem(0)->getChildren()[0]->getDisplayedOpacity(), 155);
    row->setInnerContainerPosition({-35, 0});
    EXPECT_EQ(opacities(row), (std::vector<int>{0, 255, 255, 0, 0}));
    // Back to full opacity first. Then the same -35 that gave 0 above changes nothing, because a
    // list that scrolls both ways doesn't fade.
    row->setInnerContainerPosition({0, 0});
    row->setDirection(BOTH);
    row->setInnerContainerPosition({-35, 0});
    EXPECT_EQ(opacities(row)[0], 255);
}
