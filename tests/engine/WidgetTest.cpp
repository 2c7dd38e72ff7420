#include "engine/Stage.h"

namespace {

class WidgetTest : public Stage {
protected:
    // 100 x 40 at the middle (200, 200).
    template <class T>
    T* add(Node* parent) {
        T* widget = T::create();
        widget->ignoreContentAdaptWithSize(false);
        widget->setContentSize(100, 40);
        widget->setAnchorPoint(0.5f, 0.5f);
        widget->setPosition(200, 200);
        parent->addChild(widget);
        return widget;
    }
    void listen(Widget* widget) {
        widget->addTouchEventListener([this](Ref*, TouchEventType type) {
            static const char* const kNames[] = {"began ", "moved ", "ended ", "cancelled "};
            if (type != TouchEventType::MOVED) heard += kNames[static_cast<int>(type)];
        });
        widget->addClickEventListener([this](Ref*) { heard += "click "; });
    }
    std::string heard;
};

TEST_F(WidgetTest, ReportsATouchByWhereItEnds) {
    const Vec2 inside(200, 200), outside(200, 260);
    const struct {
        const char* name;
        std::function<void(Button*)> prepare;
        std::vector<Vec2> way;
        const char* heard;
    } cases[] = {
        {"tap", [](Button*) {}, {inside}, "began ended click "},
        {"slides off", [](Button*) {}, {inside, outside}, "began cancelled "},
        {"slides off and back", [](Button*) {}, {inside, outside, inside}, "began ended click "},
        {"slides on", [](Button*) {}, {outside, inside}, ""},
        {"dim", [](Button* b) { b->setBright(false); }, {inside}, "began ended click "},
        {"no touch", [](Button* b) { b->setTouchEnabled(false); }, {inside}, ""},
        {"off", [](Button* b) { b->setEnabled(false); }, {inside}, ""},
        {"off and on", [](Button* b) { b->setEnabled(false), b->setEnabled(true); }, {inside}, "began ended click "},
        {"hidden", [](Button* b) { b->setVisible(false); }, {inside}, ""},
        {"in a hidden panel", [](Button* b) { b->getParent()->setVisible(false); }, {inside}, ""},
        {"in a panel that is off",
         [](Button* b) { dynamic_cast<Widget*>(b->getParent())->setEnabled(false); },
         {inside},
         ""},
        {"turned away", [](Button* b) { b->setRotation(90); }, {Vec2(240, 200)}, ""},
        {"turned under", [](Button* b) { b->setRotation(90); }, {Vec2(200, 240)}, "began ended click "},
        {"shrinks under the finger",
         [this](Button* b) {
             b->addTouchEventListener([this, b](Ref*, TouchEventType type) {
                 if (type == TouchEventType::BEGAN) b->setScale(0.5f);
                 if (type == TouchEventType::ENDED) heard += "ended ";
             });
         },
         {Vec2(248, 218)},
         "ended click "},
        {"called off by its listener",
         [](Button* b) {
             b->addTouchEventListener([b](Ref*, TouchEventType type) {
                 if (type == TouchEventType::MOVED) b->setHighlighted(false);
             });
         },
         {inside, inside + Vec2(4, 0)},
         ""},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        heard.clear();
        Layout* panel = Layout::create();
        panel->setContentSize(400, 400);
        scene->addChild(panel);
        Button* button = add<Button>(panel);
        listen(button);
        c.prepare(button);
        press(c.way[0]);
        for (size_t i = 1; i < c.way.size(); ++i) moveTo(c.way[i]);
        release();
        EXPECT_EQ(heard, c.heard);
        panel->removeFromParent();
    }
}

TEST_F(WidgetTest, LivesUntilItsListenerHasReturned) {
    Button* button = add<Button>(scene);
    Weak<Button> alive(button);
    auto captured = std::make_shared<int>(7);
    bool clicked = false;
    button->addClickEventListener([&](Ref*) { clicked = true; });
    button->addTouchEventListener([&, captured](Ref* sender, TouchEventType type) {
        if (type != TouchEventType::ENDED) return;
        scene->removeAllChildren();
        static_cast<Button*>(sender)->addTouchEventListener(nullptr);
        Ref::releasePool();
        EXPECT_EQ(*captured, 7);
        EXPECT_TRUE(alive);
    });
    tap({200, 200});
    Ref::releasePool();
    EXPECT_FALSE(alive);
    EXPECT_FALSE(clicked) << "what has left the scene hears no more of the touch";
}

TEST_F(WidgetTest, APressEndsWithWhatEndsTheWidget) {
    Button* button = add<Button>(scene);
    listen(button);
    const std::pair<std::function<void()>, const char*> cases[] = {
        {[&] { button->setEnabled(false), button->setEnabled(true); }, "began cancelled "},
        {[&] { button->setTouchEnabled(false), button->setTouchEnabled(true); }, "began cancelled "},
        {[&] {
             const RefPtr<Button> keep(button);
             button->removeFromParent();
             scene->addChild(button);
         },
         "began "},
    };
    for (const auto& [end, expected] : cases) {
        heard.clear();
        press({200, 200});
        end();
        EXPECT_FALSE(button->isHighlighted());
        release();
        EXPECT_EQ(heard, expected);
    }
}

TEST_F(WidgetTest, FollowsItsContentOrKeepsItsSize) {
    const std::string small = picture(30, 20), large = picture(60, 50);
    const auto sizes = [&](Widget* widget, const std::function<void(const std::string&)>& load) {
        std::vector<Size> result;
        load(small);
        result.push_back(widget->getContentSize());
        load(large);
        result.push_back(widget->getContentSize());
        widget->ignoreContentAdaptWithSize(false);
        load(small);
        result.push_back(widget->getContentSize());
        widget->setContentSize(90, 10);
        result.push_back(widget->getContentSize());
        load(large);
        result.push_back(widget->getContentSize());
        widget->ignoreContentAdaptWithSize(true);
        result.push_back(widget->getContentSize());
        return result;
    };
    const std::vector<Size> expected = {{30, 20}, {60, 50}, {60, 50}, {90, 10}, {90, 10}, {60, 50}};
    auto* image = ImageView::create();
    EXPECT_EQ(sizes(image, [&](auto& path) { image->loadTexture(path); }), expected);
    auto* button = Button::create();
    EXPECT_EQ(sizes(button, [&](auto& path) { button->loadTextureNormal(path); }), expected);
    auto* box = CheckBox::create();
    EXPECT_EQ(sizes(box, [&](auto& path) { box->loadTextures(path, path); }), expected);
    auto* bar = LoadingBar::create();
    EXPECT_EQ(sizes(bar, [&](auto& path) { bar->loadTexture(path); }), expected);
}

TEST_F(WidgetTest, ButtonGrowsByItsZoomWhilePressed) {
    for (const float zoom : {0.1f, -0.2f}) {
        Button* button = add<Button>(scene);
        button->setTitleText("确定");
        button->setZoomScale(zoom);
        press({200, 200});
        EXPECT_FLOAT_EQ(button->getTitleRenderer()->getScale(), 1 + zoom);
        EXPECT_EQ(button->getScale(), 1);
        release();
        EXPECT_EQ(button->getTitleRenderer()->getScale(), 1);
        button->removeFromParent();
    }
}

TEST_F(WidgetTest, GreysItselfAndNotItsChildren) {
    Button* button = add<Button>(scene);
    Sprite* child = Sprite::create();
    button->addChild(child);
    EXPECT_EQ(button->getChildrenCount(), 1) << "its own pictures are no children";
    button->setShading(Shading::GREY);
    EXPECT_EQ(button->getTitleRenderer()->getShading(), Shading::GREY);
    button->setBright(false);
    button->setBright(true);
    EXPECT_EQ(button->getTitleRenderer()->getShading(), Shading::GREY) << "stays until it is taken off";
    button->setShading(Shading::NORMAL);
    EXPECT_EQ(button->getTitleRenderer()->getShading(), Shading::NORMAL);
    button->setBright(false);
    EXPECT_EQ(button->getTitleRenderer()->getShading(), Shading::GREY);
    EXPECT_EQ(child->getShading(), Shading::NORMAL);
}

TEST_F(WidgetTest, CheckBoxTellsOfTouchesOnly) {
    CheckBox* box = add<CheckBox>(scene);
    listen(box);
    box->addEventListener([this, box](Ref*, CheckBox::EventType type) {
        heard += type == CheckBox::EventType::SELECTED ? "selected " : "unselected ";
        EXPECT_EQ(box->isSelected(), type == CheckBox::EventType::SELECTED);
    });
    box->setSelected(true);
    box->setSelected(false);
    EXPECT_EQ(heard, "");
    tap({200, 200});
    tap({200, 200});
    EXPECT_EQ(heard, "began ended click selected began ended click unselected ");
    heard.clear();
    drag({200, 200}, {0, 100});
    EXPECT_EQ(heard, "began cancelled ");
    EXPECT_FALSE(box->isSelected());
}

TEST_F(WidgetTest, SliderFollowsTheFingerInWholeSteps) {
    Slider* slider = add<Slider>(scene);
    std::string events;
    slider->addEventListener([&](Ref*, Slider::EventType type) {
        static const char* const kNames[] = {"changed ", "down ", "up ", "cancel "};
        events += kNames[static_cast<int>(type)];
    });
    slider->setPercent(30);
    slider->setMaxPercent(200);
    EXPECT_EQ(slider->getPercent(), 30);
    EXPECT_FLOAT_EQ(slider->getSlidBallRenderer()->getPositionX(), 15);
    slider->setMaxPercent(20);
    EXPECT_EQ(slider->getPercent(), 20);
    slider->setMaxPercent(4);
    slider->setPercent(0);
    EXPECT_EQ(events, "");

    press({150, 200});                  // the left end
    touches->touchMoved(0, {160, 200}); // a tenth: no whole step
    EXPECT_EQ(slider->getPercent(), 0);
    touches->touchMoved(0, {202, 200});
    EXPECT_EQ(slider->getPercent(), 2);
    touches->touchMoved(0, {900, 300}); // followed anywhere
    EXPECT_EQ(slider->getPercent(), 4);
    touches->touchEnded(0, {900, 300});
    EXPECT_EQ(events, "down changed changed up ");

    slider->setMaxPercent(0);
    EXPECT_EQ(slider->getPercent(), 0);
    EXPECT_EQ(slider->getSlidBallRenderer()->getPositionX(), 0);
    slider->loadProgressBarTexture("");
    EXPECT_TRUE(logged.empty()) << "no picture is none that is missing";
}

TEST_F(WidgetTest, LoadingBarKeepsWithinItsEnds) {
    LoadingBar* bar = add<LoadingBar>(scene);
    const std::pair<float, float> cases[] = {{40, 40}, {-3, 0}, {170, 100}, {std::nanf(""), 0}};
    for (const auto& [set, shown] : cases) {
        bar->setPercent(set);
        EXPECT_EQ(bar->getPercent(), shown);
    }
}

TEST_F(WidgetTest, ClonesTheWholeSubtree) {
    Layout* row = Layout::create();
    row->setContentSize(300, 80);
    row->setName("row");
    Button* button = add<Button>(row);
    button->setName("buy");
    button->setTag(-7);
    button->setTitleText("购买");
    button->setTitleFontSize(26);
    listen(button);
    Text* text = Text::create("名称", "", 18);
    text->setName("name");
    text->setTextColor(Color4B(1, 2, 3, 255));
    text->setVisible(false);
    button->addChild(text);
    Node* holder = Node::create();
    holder->setName("holder");
    ImageView* icon = ImageView::create(picture(30, 20));
    icon->setName("icon");
    icon->setOpacity(90);
    holder->addChild(icon);
    row->addChild(holder, 3);

    auto* copy = dynamic_cast<Layout*>(row->clone());
    ASSERT_TRUE(copy);
    EXPECT_EQ(copy->getName(), "row");
    EXPECT_EQ(copy->getContentSize(), Size(300, 80));
    auto* buy = copy->getChildByName<Button>("buy");
    ASSERT_TRUE(buy);
    EXPECT_EQ(buy->getTag(), -7);
    EXPECT_EQ(buy->getTitleText(), "购买");
    EXPECT_EQ(buy->getTitleRenderer()->getFontSize(), 26);
    EXPECT_EQ(buy->getContentSize(), Size(100, 40));
    EXPECT_EQ(buy->getChildrenCount(), 1);
    auto* name = buy->getChildByName<Text>("name");
    ASSERT_TRUE(name);
    EXPECT_EQ(name->getString(), "名称");
    EXPECT_EQ(name->getTextColor(), Color4B(1, 2, 3, 255));
    EXPECT_FALSE(name->isVisible());
    Node* copiedHolder = copy->getChildByName("holder");
    ASSERT_TRUE(copiedHolder);
    EXPECT_EQ(copiedHolder->getLocalZOrder(), 3);
    auto* copiedIcon = copiedHolder->getChildByName<ImageView>("icon");
    ASSERT_TRUE(copiedIcon);
    EXPECT_EQ(copiedIcon->getOpacity(), 90);
    EXPECT_EQ(copiedIcon->getContentSize(), Size(30, 20));

    scene->addChild(copy);
    tap({200, 200});
    EXPECT_EQ(heard, "began ended click ");
}

} // namespace
