/*
 * Sends touches to scrolling widgets and tables, then compares where the content stands and what
 * was heard. Buttons, listeners and table callbacks append words to one string, so a single
 * comparison covers both which reports came and their order. Offsets are those of the content's
 * lower left corner in its window, so content that is higher than the window stands at a negative
 * y when its top is shown. The table fixture is its own data source and delegate, and counts how
 * often it is asked for rows, sizes and cells.
 */
#include "engine/Stage.h"

namespace {

// Every sort of scroller is a window of 200 x 100 at (100, 100) over content that is
// 400 high, with a button of 60 x 20 at its top left, under (120, 190).
class ScrollTest : public Stage {
protected:
    Button* makeButton() {
        Button* button = Button::create();
        // Without this the widget would take its size from its own content, and the 60 x 20 set
        // next would not hold.
        button->ignoreContentAdaptWithSize(false);
        button->setContentSize(60, 20);
        button->setAnchorPoint(0, 0);
        button->addTouchEventListener([this](Ref*, TouchEventType type) {
            if (type == TouchEventType::ENDED) heard += "ended ";
            if (type == TouchEventType::CANCELED) heard += "cancelled ";
        });
        button->addClickEventListener([this](Ref*) { heard += "click "; });
        return button;
    }
    // Items are 20 high in a column and 50 wide in a row, so 20 of them make a content of 200 x
    // 400 or 1000 x 100 behind the 200 x 100 window.
    ListView* makeList(int items, ScrollWidget::Direction direction = ScrollWidget::Direction::VERTICAL) {
        ListView* list = ListView::create();
        list->setDirection(direction);
        list->setContentSize(200, 100);
        list->setPosition(100, 100);
        for (int i = 0; i < items; ++i) {
            Layout* item = Layout::create();
            item->setContentSize(direction == ScrollWidget::Direction::VERTICAL ? Size(200, 20) : Size(50, 100));
            list->pushBackCustomItem(item);
        }
        return list;
    }
    // With the button in it; tells the offset from the top.
    std::function<float()> makeScroller(const std::string& sort, Button* button) {
        // At the top the content stands at 100 - 400 = -300, so adding 300 gives 0 there and grows
        // as the content moves up. The returned function holds a plain pointer to the scroller and
        // may be called only until the scene is emptied.
        if (sort == "list") {
            ListView* list = makeList(20);
            list->getItem(0)->addChild(button);
            scene->addChild(list);
            return [list] { return list->getInnerContainerPosition().y + 300; };
        }
        if (sort == "panel") {
            auto* panel = ScrollWidget::create();
            panel->setContentSize(200, 100);
            panel->setInnerContainerSize({200, 400});
            panel->setPosition(100, 100);
            // The content is 400 high and y grows upwards, so 400 - 20 puts the button against its
            // top edge.
            button->setPosition(0, 380);
            panel->addChild(button);
            scene->addChild(panel);
            return [panel] { return panel->getInnerContainerPosition().y + 300; };
        }
        auto* view = ScrollView::create({200, 100});
        view->setDirection(ScrollView::Direction::VERTICAL);
        view->setContentSize(200, 400);
        // This view starts at its bottom, with offset 0, so it has to be taken to the top by hand.
        view->setContentOffset({0, -300});
        view->setPosition(100, 100);
        button->setPosition(0, 380);
        view->addChild(button);
        scene->addChild(view);
        return [view] { return view->getContentOffset().y + 300; };
    }
    std::string heard;
};

TEST_F(ScrollTest, ADragTakesThePressAway) {
    // The button covers x 100 to 160 and y 180 to 200. A move of 5 is still a tap; a longer one
    // scrolls, less those first 5, so 45 moves the content by 40. The way {30, 3} runs across the
    // column and ends at (150, 193), still on the button, so it clicks.
    const Vec2 onButton(120, 190);
    const struct {
        const char* scroller;
        bool swallows;
        Vec2 way;
        float moved;
        const char* heard;
    } cases[] = {
        {"list", true, {0, 0}, 0, "ended click "},  {"list", true, {0, 5}, 0, "ended click "},
        {"list", true, {0, 45}, 40, "cancelled "},  {"list", false, {0, 45}, 40, "cancelled "},
        {"list", true, {30, 3}, 0, "ended click "}, // across
        {"panel", true, {0, 45}, 40, "cancelled "}, {"view", false, {0, 5}, 0, "ended click "},
        {"view", false, {0, 45}, 40, "cancelled "}, {"view", true, {0, 5}, 0, "ended click "},
        {"view", true, {0, 45}, 0, "cancelled "}, // the button keeps the touch; it ends beside it
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(std::string(c.scroller) + " " + std::to_string(c.way.x) + " " + std::to_string(c.way.y));
        heard.clear();
        Button* button = makeButton();
        // In a list or panel this makes no difference to a drag, which takes the press from the
        // button either way. In the view a swallowing button keeps the touch: the content stays,
        // and the press is cancelled because the finger lets go at y 235, above the button.
        button->setSwallowTouches(c.swallows);
        const auto offset = makeScroller(c.scroller, button);
        press(onButton);
        moveTo(onButton + c.way);
        EXPECT_NEAR(offset(), c.moved, 0.01);
        release();
        EXPECT_EQ(heard, c.heard);
        scene->removeAllChildren();
    }
}

// A menu's press ends as a button's does; what only watches follows the finger on.
TEST_F(ScrollTest, ADragCutsOffWhatSwallowsInTheList) {
    for (const bool swallows : {true, false}) {
        heard.clear();
        ListView* list = makeList(20);
        auto* listener = TouchListenerOneByOne::create();
        listener->setSwallowTouches(swallows);
        listener->onTouchBegan = [](Touch*, Event*) { return true; };
        listener->onTouchEnded = [this](Touch*, Event*) { heard += "ended "; };
        listener->onTouchCancelled = [this](Touch*, Event*) { heard += "cancelled "; };
        touches->addListener(listener, list->getItem(0));
        scene->addChild(list);
        drag({120, 190}, {0, 45});
        EXPECT_EQ(heard, swallows ? "cancelled " : "ended ");
        // The list starts at -300 and a drag of 45 takes it to about -260, so it has scrolled in
        // both rounds, whatever the listener did with its touch.
        EXPECT_GT(list->getInnerContainerPosition().y, -265);
        scene->removeAllChildren();
    }
}

TEST_F(ScrollTest, OutsideTheWindowNothingInsideIsTouched) {
    for (const std::string sort : {"list", "panel", "view"}) {
        SCOPED_TRACE(sort);
        heard.clear();
        Button* button = makeButton();
        makeScroller(sort, button);
        // The button now covers y 220 to 240 on the stage, so the tap at 230 would hit it if the
        // window, which ends at 200, did not count.
        button->setPositionY(button->getPositionY() + 40); // above the window, where it is clipped away
        tap({120, 230});
        EXPECT_EQ(heard, "");
        scene->removeAllChildren();
    }
}

TEST_F(ScrollTest, ASwitchedOffViewLetsTouchesPass) {
    Button* below = makeButton();
    below->setContentSize(400, 400);
    scene->addChild(below);
    const auto offset = makeScroller("view", makeButton());
    // makeScroller hands out only the offset function, so the view is fetched as the child that
    // was added last.
    auto* view = dynamic_cast<ScrollView*>(scene->getChildren().back());
    ASSERT_TRUE(view);
    // The point is inside the view but beside its small button, so the view itself is what keeps
    // this tap from the large button below.
    tap({200, 150});
    EXPECT_EQ(heard, "");
    view->setTouchEnabled(false);
    drag({200, 150}, {0, 30});
    EXPECT_EQ(offset(), 0);
    EXPECT_EQ(heard, "ended click ");
    heard.clear();
    view->setTouchEnabled(true);
    // Touches are switched on again first, so that being hidden is the only reason left for the
    // tap to pass through.
    view->setVisible(false);
    tap({200, 150});
    EXPECT_EQ(heard, "ended click ");
}

// A row of goods in a column of rows: each way of the finger has its list.
TEST_F(ScrollTest, OfNestedListsTheDirectionDecides) {
    const struct {
        ScrollWidget::Direction inner;
        bool swallows;
        Vec2 way;
        float outerMoved, innerMoved;
    } cases[] = {
        {ScrollWidget::Direction::HORIZONTAL, true, {0, 45}, 40, 0},
        {ScrollWidget::Direction::HORIZONTAL, true, {-45, 0}, 0, 40},
        {ScrollWidget::Direction::HORIZONTAL, true, {-45, 40}, 0, 40}, // mostly along the inner one
        {ScrollWidget::Direction::VERTICAL, true, {0, 45}, 0, 40},
        {ScrollWidget::Direction::VERTICAL, false, {0, 45}, 40, 0},
    };
    for (const auto& c : cases) {
        ListView* outer = makeList(0);
        ListView* inner = makeList(20, c.inner);
        inner->setSwallowTouches(c.swallows);
        outer->pushBackCustomItem(inner);
        // A second entry of 100 makes the outer content 200 high, so the outer list has something
        // to scroll and its top stands at 100 - 200 = -100.
        outer->pushBackCustomItem(makeList(1));
        scene->addChild(outer);
        press({150, 150});
        // The whole way is one single move, so the lists decide by its direction: {-45, 40} goes
        // to the row because it is longer across than up. When both lists run the same way, the
        // inner one wins only if it swallows touches.
        touches->touchMoved(0, Vec2(150, 150) + c.way);
        EXPECT_NEAR(outer->getInnerContainerPosition().y + 100, c.outerMoved, 0.01);
        const bool row = c.inner == ScrollWidget::Direction::HORIZONTAL;
        const Vec2 at = inner->getInnerContainerPosition();
        // A row starts at x 0 and moves to negative values, a column starts at y -300 and moves
        // up; both are turned into a distance from the start.
        EXPECT_NEAR(row ? -at.x : at.y + 300, c.innerMoved, 0.01);
        release();
        scene->removeAllChildren();
    }
}

TEST_F(ScrollTest, ASliderInAListKeepsTheFingerItHas) {
    ListView* list = makeList(20);
    auto* slider = Slider::create();
    slider->ignoreContentAdaptWithSize(false);
    slider->setContentSize(100, 20);
    slider->setAnchorPoint(0, 0);
    list->getItem(0)->addChild(slider);
    scene->addChild(list);
    // The press is at the slider's left end, and x 150 is the middle of its 100, hence 50 percent.
    // The next move goes 61 down, far more than a list needs to begin a drag, and still neither
    // the list nor the percentage may change.
    press({100, 190});
    moveTo({150, 191});
    moveTo({150, 130});
    release();
    EXPECT_EQ(slider->getPercent(), 50);
    EXPECT_EQ(list->getInnerContainerPosition().y, -300);
}

TEST_F(ScrollTest, ListStandsAtItsPercent) {
    ListView* list = makeList(20);
    int moves = 0;
    list->addEventListener(
        [&](Ref*, ScrollWidget::EventType type) { moves += type == ScrollWidget::EventType::CONTAINER_MOVED; });
    EXPECT_EQ(list->getInnerContainerSize(), Size(200, 400));
    EXPECT_EQ(list->getInnerContainerPosition(), Vec2(0, -300)) << "the top";
    // The way from top to bottom is 300, so y = -300 + 3 * percent: 25 gives -225. Percentages
    // outside 0 to 100 are held to the nearer end.
    const std::pair<float, float> cases[] = {{0, -300}, {100, 0}, {25, -225}, {-5, -300}, {170, 0}};
    for (const auto& [percent, y] : cases) {
        const int before = moves;
        // A jump to where the list already stands is not reported. That is so only for the first
        // case, as each later one starts from a different y.
        const bool stands = list->getInnerContainerPosition().y == y;
        list->jumpToPercentVertical(percent);
        EXPECT_EQ(list->getInnerContainerPosition().y, y);
        EXPECT_EQ(moves - before, stands ? 0 : 1) << "moves by code are told too";
    }
    scene->addChild(list);
    // The list comes from 0, the bottom, where the last case left it. After 10 frames it has to be
    // on its way to -150, and after 35 the half second is over and it stands there exactly.
    list->scrollToPercentVertical(50, 0.5f, true);
    frames(10);
    EXPECT_LT(list->getInnerContainerPosition().y, 0);
    EXPECT_GT(list->getInnerContainerPosition().y, -150);
    frames(25);
    EXPECT_EQ(list->getInnerContainerPosition().y, -150);
    EXPECT_EQ(list->getItem(0)->getTopBoundary(), 400);
    EXPECT_EQ(list->getItem(1)->getBottomBoundary(), 360);

    ListView* row = makeList(10, ScrollWidget::Direction::HORIZONTAL);
    row->setItemsMargin(10);
    // Ten items of 50 with nine gaps of 10 make 590, the margin lying only between items. The
    // right end is then at 200 - 590 = -390, and the second item begins at 50 + 10 = 60.
    EXPECT_EQ(row->getInnerContainerSize(), Size(590, 100));
    EXPECT_EQ(row->getInnerContainerPosition().x, 0) << "0 percent is the left end";
    row->jumpToPercentHorizontal(100);
    EXPECT_EQ(row->getInnerContainerPosition().x, -390);
    EXPECT_EQ(row->getItem(1)->getLeftBoundary(), 60);
}

TEST_F(ScrollTest, ListHoldsItsItemsInOrder) {
    ListView* list = makeList(0);
    EXPECT_EQ(list->getInnerContainerSize(), Size(200, 100)) << "never smaller than the list";
    const auto item = [](const char* name) {
        Layout* layout = Layout::create();
        layout->setName(name);
        layout->setContentSize(50, 30);
        return layout;
    };
    // Compares the list's items with its plain children on each call, because items can come and
    // go through either set of methods and the two must stay in the same order.
    const auto names = [&] {
        std::string all;
        for (const Node* child : list->getChildren()) all += child->getName();
        std::string items;
        for (const Widget* widget : list->getItems()) items += widget->getName();
        EXPECT_EQ(items, all);
        return items;
    };
    list->pushBackCustomItem(item("a"));
    list->pushBackCustomItem(item("c"));
    list->insertCustomItem(item("b"), 1);
    list->addChild(item("d"));
    EXPECT_EQ(names(), "abcd");
    EXPECT_EQ(list->getInnerContainerSize().height, 120);
    EXPECT_EQ(list->getChildByName("d")->getPosition(), Vec2(0, 0));
    list->removeItem(0);
    list->removeChildByName("c");
    EXPECT_EQ(names(), "bd");
    // The heights are now 80 + 30 = 110. The sum has to exceed the list's own 100, or the content
    // would keep the list's height and the change would not show.
    list->getItem(0)->setContentSize(50, 80);
    EXPECT_EQ(list->getInnerContainerSize().height, 110) << "an item that grows is laid out anew";
    list->setItemModel(item("m"));
    list->pushBackDefaultItem();
    EXPECT_EQ(names(), "bdm");
    // The item is already in the list, so it must change its place and not appear twice. The null
    // item after it has to be ignored.
    list->insertCustomItem(list->getItem(2), 0);
    EXPECT_EQ(names(), "mbd") << "one that is moved";
    list->insertCustomItem(nullptr, 0);
    list->removeAllItems();
    EXPECT_EQ(names(), "");
    EXPECT_EQ(list->getItem(0), nullptr);
}

// The new items lie where the old ones lay in memory, in another order.
TEST_F(ScrollTest, AListThatIsFilledAnewForgetsTheOldOrder) {
    ListView* list = makeList(0);
    const auto fill = [&](int count) {
        std::vector<Widget*> added;
        for (int i = 0; i < count; ++i) {
            // Made by hand and released at once, so the list is the only owner. Emptying the list
            // then frees the items immediately, and the next ones can get the same addresses.
            auto* item = new Layout();
            item->init();
            list->pushBackCustomItem(item);
            item->release();
            added.push_back(item);
        }
        return added;
    };
    fill(8);
    // Asking for the items here makes the list work out their order before they are removed, so
    // there is an old order that could be wrongly kept.
    list->getItems();
    for (int round = 0; round < 4; ++round) {
        list->removeAllItems();
        const std::vector<Widget*> added = fill(8);
        EXPECT_EQ(list->getItems(), added);
    }
    // Taken out and put back, an item is the last one.
    const RefPtr<Widget> first = list->getItem(0);
    list->removeChild(first);
    list->addChild(first);
    EXPECT_EQ(list->getIndex(first), 7);
}

TEST_F(ScrollTest, ListTellsTheItemThatWasTapped) {
    ListView* list = makeList(20);
    Button* button = makeButton();
    list->getItem(0)->addChild(button);
    list->addItemListener([&](Ref*, int index) { heard += std::to_string(index) + " "; });
    scene->addChild(list);
    tap({120, 190});
    EXPECT_EQ(heard, "ended click 0 ");
    heard.clear();
    button->setSwallowTouches(false);
    tap({120, 190});
    EXPECT_EQ(heard, "ended click 0 ");
    heard.clear();
    // The second item covers y 160 to 180 and has no button, so only the list's own report is
    // heard.
    tap({250, 170}); // on the plain second item
    EXPECT_EQ(heard, "1 ");
    EXPECT_EQ(list->getCurSelectedIndex(), 1);
}

TEST_F(ScrollTest, CoastsAndComesToRestInside) {
    for (const bool bounce : {true, false}) {
        // A hundred items are 2000 high, so the top stands at 100 - 2000 = -1900, and there is
        // room to coast.
        ListView* list = makeList(100);
        list->setBounceEnabled(bounce);
        scene->addChild(list);
        press({150, 120});
        moveTo({150, 180});
        release();
        const float released = list->getInnerContainerPosition().y;
        frames(5);
        EXPECT_GT(list->getInnerContainerPosition().y, released);
        press({150, 120}); // a touch holds it
        const float held = list->getInnerContainerPosition().y;
        frames(5);
        EXPECT_EQ(list->getInnerContainerPosition().y, held);
        release();
        list->jumpToTop();
        // Pulls the content down by 120 from the top. Only a list that bounces follows beyond
        // -1900, and 120 frames are enough for it to spring back and stop.
        press({150, 180});
        moveTo({150, 60}); // beyond the top
        EXPECT_EQ(list->getInnerContainerPosition().y < -1900, bounce);
        release();
        frames(120);
        EXPECT_EQ(list->getInnerContainerPosition().y, -1900);
        EXPECT_FALSE(list->isScrolling());
        scene->removeAllChildren();
    }
}

TEST_F(ScrollTest, ARowKeepsItsHeightWhileItIsDragged) {
    auto* view = ScrollView::create({200, 100});
    view->setDirection(ScrollView::Direction::HORIZONTAL);
    // The content is only 40 high in a window of 100. Bounds reckoned as window less content would
    // lift it to y 60, but a view that scrolls sideways has to leave y alone.
    view->setContentSize(400, 40);
    view->setPosition(100, 100);
    scene->addChild(view);
    drag({250, 150}, {-50, 0});
    frames(60);
    EXPECT_LT(view->getContentOffset().x, -20);
    EXPECT_EQ(view->getContentOffset().y, 0);
}

TEST_F(ScrollTest, AnOffsetSetByCodeIsTakenAsItIs) {
    struct Delegate : ScrollViewDelegate {
        void scrollViewDidScroll(ScrollView*) override { ++calls; }
        int calls = 0;
    } delegate;
    auto* view = ScrollView::create({200, 100});
    view->setContentSize(300, 400);
    view->setDelegate(&delegate);
    EXPECT_EQ(view->getContentOffset(), Vec2(0, 0)) << "the bottom";
    EXPECT_EQ(view->minContainerOffset(), Vec2(-100, -300));
    EXPECT_EQ(view->maxContainerOffset(), Vec2(0, 0));
    scene->addChild(view);
    // A quick drag sets the view coasting, so that the offset set next has a movement to stop.
    // That offset lies beyond both the least and the greatest one and must still be kept.
    press({50, 20});
    moveTo({50, 80});
    release();
    frames(2);
    view->setContentOffset({40, -900});
    EXPECT_EQ(view->getContentOffset(), Vec2(40, -900));
    frames(30);
    EXPECT_EQ(view->getContentOffset(), Vec2(40, -900)) << "coasting has stopped, and nothing springs back";
    delegate.calls = 0;
    view->setContentOffsetInDuration({0, -100}, 0.5f);
    frames(15);
    // Halfway through the half second the way from -900 to -100 is half done: -900 + 800 / 2 =
    // -500. One frame covers about 27, so 15 allows for about half a frame.
    EXPECT_NEAR(view->getContentOffset().y, -500, 15);
    frames(20);
    EXPECT_EQ(view->getContentOffset(), Vec2(0, -100));
    EXPECT_GE(delegate.calls, 30);
}

// --- tables -------------------------------------------------------------------------

class TableTest : public ScrollTest, protected TableViewDataSource, protected TableViewDelegate {
protected:
    // The comma counts the call first and then yields the row count; the size callback does the
    // same.
    long numberOfCellsInTableView(TableView*) override { return ++counted, rows; }
    Size tableCellSizeForIndex(TableView*, long index) override { return ++sized, Size(200, heightOf(index)); }
    TableViewCell* tableCellAtIndex(TableView* table, long index) override {
        ++built;
        // A used cell comes back with its listener still attached, so a listener is added only to
        // new cells; adding one here would make a row report twice.
        TableViewCell* cell = table->dequeueCell();
        if (cell) return cell;
        ++made;
        cell = TableViewCell::create();
        // The usual "button" of a row: a listener that only remembers, and the table's report.
        auto* listener = TouchListenerOneByOne::create();
        // Accepts a touch wherever it lies, so the first row's listener also remembers touches on
        // other rows.
        listener->onTouchBegan = [](Touch*, Event*) { return true; };
        listener->onTouchEnded = [this](Touch*, Event* event) {
            auto* row = static_cast<TableViewCell*>(event->getCurrentTarget());
            // The index is read when the touch ends, because a cell that is used again stands for
            // another row.
            if (row->getIdx() == 0) heard += "row ";
        };
        touches->addListener(listener, cell);
        (void)index;
        return cell;
    }
    void tableCellTouched(TableView*, TableViewCell* cell) override {
        heard += "touched " + std::to_string(cell->getIdx()) + " ";
    }
    void tableCellHighlight(TableView*, TableViewCell*) override { heard += "lit "; }
    void tableCellUnhighlight(TableView*, TableViewCell*) override { heard += "unlit "; }

    TableView* makeTable(long count) {
        // Has to be set before the table is made, since creating it already asks for the rows and
        // builds the visible cells.
        rows = count;
        TableView* table = TableView::create(this, {200, 100});
        table->setPosition(100, 100);
        table->setDelegate(this);
        return table;
    }
    std::string cellsOf(TableView* table) {
        std::string all;
        for (long i = 0; i < rows; ++i)
            if (TableViewCell* cell = table->cellAtIndex(i)) {
                EXPECT_EQ(cell->getIdx(), i);
                EXPECT_TRUE(cell->getParent());
                all += std::to_string(i) + " ";
            }
        return all;
    }

    long rows = 0;
    std::function<float(long)> heightOf = [](long) { return 30.0f; };
    int counted = 0, sized = 0, built = 0, made = 0;
};

TEST_F(TableTest, CellsExistAtOnceAndAreAskedForAnew) {
    TableView* table = makeTable(20);
    EXPECT_EQ(cellsOf(table), "0 1 2 3 ");
    // 100 / 30 reaches into a fourth row, hence 4 cells for 20 sizes asked.
    EXPECT_EQ(std::vector({counted, sized, built}), std::vector({1, 20, 4}));
    // A row may know its height only now.
    heightOf = [](long i) { return i == 0 ? 60.0f : 30.0f; };
    // Loads everything again: 20 more sizes, but only 3 cells, as 60 + 30 + 30 already fills the
    // window. The content is 60 + 19 * 30 = 630 high, so the first row lies at 570 and the top
    // offset is -530.
    table->setVerticalFillOrder(TableView::VerticalFillOrder::TOP_DOWN);
    EXPECT_EQ(std::vector({counted, sized, built}), std::vector({2, 40, 7}));
    EXPECT_EQ(cellsOf(table), "0 1 2 ");
    EXPECT_EQ(table->getContentSize(), Size(200, 630));
    EXPECT_EQ(table->cellAtIndex(0)->getPositionY(), 570);
    EXPECT_EQ(table->getContentOffset(), Vec2(0, -530));
    table->setContentOffset({0, -100});
    table->reloadData();
    EXPECT_EQ(table->getContentOffset(), Vec2(0, -530)) << "back to the first row";
    EXPECT_EQ(made, 4) << "cells are used again";

    table->setVerticalFillOrder(TableView::VerticalFillOrder::BOTTOM_UP);
    EXPECT_EQ(table->cellAtIndex(0)->getPositionY(), 0);
    EXPECT_EQ(table->getContentOffset(), Vec2(0, 0));
}

TEST_F(TableTest, BuildsRowsThatHaveNoHeightBefore) {
    // The height is 0 until a cell has been built, so the table must build the row even though it
    // would take up no room. The next load then gets the real 250.
    heightOf = [this](long) { return built > 0 ? 250.0f : 0.0f; };
    TableView* table = makeTable(1);
    EXPECT_EQ(built, 1);
    table->setVerticalFillOrder(TableView::VerticalFillOrder::TOP_DOWN);
    EXPECT_EQ(cellsOf(table), "0 ");
    EXPECT_EQ(table->getContentSize(), Size(200, 250));
    EXPECT_EQ(table->getContentOffset(), Vec2(0, -150));
}

TEST_F(TableTest, ShowsWhatItsWindowCovers) {
    const struct {
        long rows;
        float offset;
        const char* cells;
    } cases[] = {
        {20, -500, "0 1 2 3 "}, {20, -470, "1 2 3 4 "}, {20, -480, "0 1 2 3 "}, {20, 0, "16 17 18 19 "},
        {20, -560, "0 1 "},     {20, 70, "19 "},        {20, -900, ""},         {20, 300, ""},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.offset);
        TableView* table = makeTable(c.rows);
        // The rows are 600 high together and the window covers -offset to -offset + 100. At -470
        // that is 470 to 570: the first row begins at 570 and merely touches the edge, so it gets
        // no cell, while the fifth, 450 to 480, does.
        table->setContentOffset({0, c.offset});
        EXPECT_EQ(cellsOf(table), c.cells);
    }
    TableView* few = makeTable(2);
    EXPECT_EQ(few->getContentOffset(), Vec2(0, 40)) << "few rows hang from the top";
    EXPECT_EQ(cellsOf(few), "0 1 ");
    few->setDirection(ScrollView::Direction::HORIZONTAL);
    EXPECT_EQ(few->cellAtIndex(0)->getPosition(), Vec2(0, 0));
    EXPECT_EQ(few->getContentOffset(), Vec2(0, 0));
    EXPECT_EQ(cellsOf(makeTable(0)), "");
}

TEST_F(TableTest, RecycledCellsKeepTheirTimersAndActions) {
    TableView* table = makeTable(20);
    scene->addChild(table);
    TableViewCell* cell = table->cellAtIndex(0);
    int ticks = 0;
    cell->schedule("tick", [&](float) { ++ticks; });
    cell->runAction(RepeatForever::create(RotateBy::create(1, 90)));
    // Shows rows 16 to 19, so the cell loses its first row. Its timer and its action must survive
    // that and the way back.
    table->setContentOffset({0, 0});
    frames(3);
    table->setContentOffset({0, -500});
    frames(3);
    EXPECT_GE(ticks, 3);
    EXPECT_EQ(cell->getNumberOfRunningActions(), 1);
}

TEST_F(TableTest, ReportsARowAfterItsOwnListeners) {
    TableView* table = makeTable(20);
    scene->addChild(table);
    const struct {
        Vec2 from, way;
        const char* heard;
    } cases[] = {
        {{200, 190}, {0, 0}, "lit row unlit touched 0 "},
        {{200, 190}, {0, -5}, "lit row unlit touched 0 "},
        {{200, 190}, {60, 0}, "lit row unlit touched 0 "}, // across the table
        {{200, 190}, {0, -6}, "lit unlit row "},
        {{200, 190}, {150, 0}, "lit row unlit "}, // released beside the table
        {{200, 150}, {0, 0}, "lit row unlit touched 1 "},
        {{200, 250}, {0, 0}, ""},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.heard);
        heard.clear();
        drag(c.from, c.way);
        EXPECT_EQ(heard, c.heard);
        // Brings the table back to its first row after a drag, so that the next case finds row 0
        // under y 190 again.
        table->reloadData();
    }
}

// Rows often answer a tap by loading the table anew.
TEST_F(TableTest, MayBeReloadedWhileItReports) {
    TableView* table = makeTable(20);
    scene->addChild(table);
    auto* listener = TouchListenerOneByOne::create();
    listener->onTouchBegan = [](Touch*, Event*) { return true; };
    listener->onTouchEnded = [&](Touch*, Event*) {
        // The count changes first, so the reload, which runs inside the row's own listener and
        // before the table's report, already finds a single row.
        rows = 1;
        table->reloadData();
    };
    touches->addListener(listener, table->cellAtIndex(2));
    tap({200, 120});
    EXPECT_EQ(cellsOf(table), "0 ");
    EXPECT_EQ(heard.find("touched"), std::string::npos) << "the row that was touched is gone";
}

TEST_F(TableTest, AFrameOfALongTableAsksForNothing) {
    TableView* table = makeTable(10000);
    scene->addChild(table);
    EXPECT_EQ(built, 4);
    const int asked = counted + sized + built;
    frames(10);
    EXPECT_EQ(counted + sized + built, asked);
    // Each step of 290 is longer than the window, so no row stays in view and 4 cells are needed
    // anew every time. Few may be made all the same, and no height is asked for after the first
    // load.
    for (int i = 0; i < 1000; ++i) table->setContentOffset({0, static_cast<float>(-i * 290)});
    EXPECT_LE(made, 6);
    EXPECT_EQ(sized, 10000);
}

} // namespace
