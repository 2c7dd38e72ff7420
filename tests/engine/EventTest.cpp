// Touches, keys, named events, menus.
#include "Fixture.h"

namespace {

// Records what listeners hear as one string, so a test checks who was called, in which phase and
// in which order by a single comparison. Listeners append to heard, the test feeds touches in, and
// take() returns the record and empties it. For instance, "a(a-a)" is a touch on a that began,
// moved once and ended.
class EventTest : public Fixture {
protected:
    // A node whose listener writes its letter and the phase, and claims what it hears.
    TouchListenerOneByOne* listen(Node* node, const std::string& letter) {
        auto* listener = TouchListenerOneByOne::create();
        const auto write = [this, letter](const char* phase) { heard += letter + phase; };
        listener->onTouchBegan = [write](Touch*, Event*) {
            write("(");
            return true;
        };
        listener->onTouchMoved = [write](Touch*, Event*) { write("-"); };
        listener->onTouchEnded = [write](Touch*, Event*) { write(")"); };
        listener->onTouchCancelled = [write](Touch*, Event*) { write("!"); };
        dispatcher->addListener(listener, node);
        return listener;
    }
    static Node* add(Node* parent, int z = 0) {
        Node* node = Node::create();
        parent->addChild(node, z);
        return node;
    }
    std::string take() { return std::exchange(heard, ""); }

    EventDispatcher* dispatcher = director->getEventDispatcher();
    std::string heard;
};

TEST_F(EventTest, TouchesReachTheTopmostFirst) {
    Node* parent = add(scene);
    listen(parent, "p");
    listen(add(parent, -1), "below");
    listen(add(parent, 5), "top");
    listen(add(parent), "child");
    tap({10, 10});
    // The order follows the drawing, not the registration: z 5 before z 0, then the parent, then
    // the child at z -1, which lies behind its parent. As none swallows, all four hear both
    // phases.
    EXPECT_EQ(take(), "top(child(p(below(top)child)p)below)");

    // One finger counts, until it is lifted.
    dispatcher->touchBegan(1, {10, 10});
    take();
    dispatcher->touchBegan(2, {10, 10});
    dispatcher->touchMoved(2, {10, 10});
    dispatcher->touchEnded(2, {10, 10});
    EXPECT_EQ(take(), "");
    dispatcher->touchEnded(1, {10, 10});
    EXPECT_EQ(take(), "top)child)p)below)");
}

TEST_F(EventTest, SwallowingCountsFromTheMomentItIsSwitched) {
    TouchListenerOneByOne* low = listen(add(scene), "a");
    TouchListenerOneByOne* high = listen(add(scene), "b");
    high->setSwallowTouches(true);
    tap({10, 10});
    EXPECT_EQ(take(), "b(b)");

    // Switched on inside the handler of a move: the one below is cut off.
    high->setSwallowTouches(false);
    const auto move = high->onTouchMoved;
    high->onTouchMoved = [=](Touch* touch, Event* event) {
        high->setSwallowTouches(true);
        move(touch, event);
    };
    drag({10, 10}, {20, 20}, 2);
    // b sets the flag before it writes, and the change acts within the same move: a gets its
    // cancel instead of the move, then only b hears the rest.
    EXPECT_EQ(take(), "b(a(b-a!b-b)");

    // A scrolling view takes a touch over, wherever it lies.
    high->setSwallowTouches(false);
    high->onTouchMoved = move;
    press({10, 10});
    // The claim goes against the drawing order: b above is cancelled, and a alone hears the move
    // and the end.
    dispatcher->claimTouch(low);
    moveTo({11, 11});
    release({11, 11});
    EXPECT_EQ(take(), "b(a(b!a-a)");
}

TEST_F(EventTest, ListenersMayComeAndGoDuringADispatch) {
    Node* first = add(scene);
    Node* second = add(scene);
    Node* third = add(scene);
    TouchListenerOneByOne* low = listen(first, "a");
    listen(second, "b");
    TouchListenerOneByOne* high = listen(third, "c");
    // Runs while the dispatcher is going through its listeners. The two below that it takes away
    // must not be called any more, the one it adds has to wait for the next touch, and the handler
    // still uses its captures after removing itself, so the closure must outlive the call.
    high->onTouchBegan = [=, this](Touch*, Event*) {
        dispatcher->removeListener(low);
        second->removeFromParent();
        listen(third, "new");
        dispatcher->removeListener(high);
        heard += "c(";
        return true;
    };
    tap({10, 10});
    EXPECT_EQ(take(), "c(");
    tap({10, 10});
    EXPECT_EQ(take(), "new(new)");

    // Custom events, in the order of registration, nested, from a listener that goes.
    CustomListener* gone = nullptr;
    dispatcher->addCustomListener("event", [&](EventCustom* event) {
        heard += "1";
        dispatcher->removeListener(gone);
        // Only the outer event carries user data, so the nesting stops after one level. Both 1s
        // come first, then the inner 3, then the outer 3; the 2 is removed before its turn.
        if (event->getUserData()) dispatcher->dispatchCustomEvent("event");
    });
    gone = dispatcher->addCustomListener("event", [&](EventCustom*) { heard += "2"; });
    dispatcher->addCustomListener("event", [&](EventCustom*) { heard += "3"; });
    dispatcher->dispatchCustomEvent("event", this);
    EXPECT_EQ(take(), "1133");
}

TEST_F(EventTest, ListenersSleepWithTheirNode) {
    // Held here because the scene lets go of the node on each removal, and the listener has to
    // wake when the node is added again.
    const RefPtr<Node> node(Node::create());
    listen(node, "a");
    tap({10, 10});
    EXPECT_EQ(take(), "");
    for (int i = 0; i < 2; ++i) {
        scene->addChild(node);
        node->setVisible(false);
        tap({10, 10});
        EXPECT_EQ(take(), "a(a)") << "hidden nodes are alive";
        node->removeFromParent();
        tap({10, 10});
        EXPECT_EQ(take(), "");
    }
}

TEST_F(EventTest, TouchesThatBeginOutsideAWindowReachNothingInIt) {
    struct Window : Node {
        bool opensTouchesAt(const Vec2& world) const override { return world.x < 100; }
    };
    Node* window = createRef<Window>();
    scene->addChild(window);
    listen(add(add(window)), "a");
    tap({150, 10});
    EXPECT_EQ(take(), "");
    // Only the starting point is asked: x 50 lies in the window, so the move and the end at 150
    // still arrive.
    drag({50, 10}, {150, 10}, 1);
    EXPECT_EQ(take(), "a(a-a)");
}

TEST_F(EventTest, KeysReachEverybodyFromConstructionOn) {
    auto* listener = KeyboardListener::create();
    listener->onKeyReleased = [&](int key, Event*) { heard += std::to_string(key); };
    dispatcher->addListener(listener, 1);
    pressBack();
    EXPECT_EQ(take(), "6");
    dispatcher->removeListener(listener);
    pressBack();
    EXPECT_EQ(take(), "");
}

TEST_F(EventTest, NoticesReachTheirObservers) {
    NotificationCenter* centre = NotificationCenter::getInstance();
    // Only their addresses matter: they serve as the identity of two observers.
    int a = 0, b = 0;
    centre->addObserver(
        &a,
        [&](Ref*) {
            heard += "a";
            // Removes b in the middle of the first post, before its turn, so b is not heard at
            // all.
            centre->removeAllObservers(&b);
        },
        "notice");
    centre->addObserver(
        &b, [&](Ref*) { heard += "b"; }, "notice");
    centre->addObserver(
        &a, [&](Ref*) { heard += "scene"; }, "notice", scene);
    centre->postNotification("notice");
    centre->postNotification("notice", scene);
    centre->removeObserver(&a, "notice");
    centre->postNotification("notice", scene);
    // The first post names no sender, so the observer bound to scene stays silent and only "a" is
    // added. The second adds "a" and "scene". Removing a takes both of its observers, so the third
    // adds nothing.
    EXPECT_EQ(take(), "aascene");
}

// --- menus --------------------------------------------------------------------

class MenuTest : public EventTest {
protected:
    static MenuItemSprite* item(MenuItem::Callback callback = nullptr) {
        Node* images[3];
        for (Node*& image : images) {
            image = Node::create();
            image->setContentSize(100, 40);
        }
        auto* result = MenuItemSprite::create(images[0], images[1], images[2], std::move(callback));
        // The images are 100 by 40, so the item covers x 150 to 250 and y 180 to 220; the points
        // in the tests are chosen around these edges.
        result->setPosition(200, 200);
        return result;
    }
    static std::string look(const MenuItemSprite* item) {
        std::string shown;
        if (item->getNormalImage()->isVisible()) shown += "normal";
        if (item->getSelectedImage()->isVisible()) shown += "selected";
        if (item->getDisabledImage()->isVisible()) shown += "disabled";
        return shown;
    }
};

TEST_F(MenuTest, ItemsArePressedAndCallBack) {
    MenuItemSprite* tapped = nullptr;
    tapped = item([&](Ref* sender) {
        EXPECT_EQ(sender, tapped);
        EXPECT_EQ(look(tapped), "normal") << "restored before the callback";
        tapped->selected();
        heard += "tap";
    });
    Menu* menu = Menu::create(tapped);
    scene->addChild(menu);
    // Lies below the menu and hears what the menu does not take: "tap" without an s means the
    // touch was swallowed.
    listen(scene, "s");

    press({200, 200});
    EXPECT_EQ(look(tapped), "selected");
    moveTo({300, 300});
    EXPECT_EQ(look(tapped), "normal");
    moveTo({160, 190});
    EXPECT_EQ(look(tapped), "selected");
    release({160, 190});
    EXPECT_EQ(take(), "tap");
    EXPECT_EQ(look(tapped), "selected") << "a look set by the callback stays";

    drag({200, 200}, {300, 300});
    EXPECT_EQ(take(), "") << "released outside";

    // The rows share one item and run in order: a change lasts until a later row undoes it. Turned
    // by 90 degrees, the item covers x 180 to 220 and y 150 to 250, so (200, 240) is inside and
    // (240, 200) no longer is.
    const struct {
        const char* what;
        std::function<void()> change;
        Vec2 point;
        const char* expected;
    } cases[] = {
        {"beside the item", [] {}, {300, 200}, "s(s)"},
        {"turned, inside", [&] { tapped->setRotation(90); }, {200, 240}, "tap"},
        {"turned, beside", [] {}, {240, 200}, "s(s)"},
        {"disabled",
         [&] {
             tapped->setRotation(0);
             tapped->setEnabled(false);
         },
         {200, 200},
         "s(s)"},
        {"hidden item",
         [&] {
             tapped->setEnabled(true);
             tapped->setVisible(false);
         },
         {200, 200},
         "s(s)"},
        {"hidden menu",
         [&] {
             tapped->setVisible(true);
             menu->setVisible(false);
         },
         {200, 200},
         "s(s)"},
        {"shown again, images invisible",
         [&] {
             menu->setVisible(true);
             // Opacity is not visibility: an item whose picture is fully transparent still takes
             // the touch.
             tapped->getNormalImage()->setOpacity(0);
         },
         {200, 200},
         "tap"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        c.change();
        tap(c.point);
        EXPECT_EQ(take(), c.expected);
    }
}

TEST_F(MenuTest, TheLastCallDecidesOnTheLook) {
    MenuItemSprite* one = item();
    scene->addChild(Menu::create(one));
    one->setEnabled(false);
    EXPECT_EQ(look(one), "disabled");
    one->selected();
    EXPECT_EQ(look(one), "selected");
    one->unselected();
    EXPECT_EQ(look(one), "normal");
    one->selected();
    one->setEnabled(true);
    EXPECT_EQ(look(one), "normal");

    one->setEnabled(false);
    one->setDisabledImage(nullptr);
    EXPECT_TRUE(one->getNormalImage()->isVisible()) << "a missing disabled image means the normal one";
    Node* wide = Node::create();
    wide->setContentSize(300, 40);
    one->setNormalImage(wide);
    EXPECT_EQ(one->getContentSize(), Size(300, 40));
}

TEST_F(MenuTest, ACallbackMayCloseEverything) {
    const auto captured = std::make_shared<int>(7);
    MenuItemSprite* one = nullptr;
    one = item([=, this](Ref* sender) {
        // Drops the old scene, and with it the item whose callback is running. Capture and sender
        // must nevertheless stay valid until the callback returns.
        director->runWithScene(scene = Scene::create());
        EXPECT_EQ(*captured, 7);
        EXPECT_EQ(static_cast<MenuItem*>(sender)->getPosition(), Vec2(200, 200));
        heard += "closed";
    });
    scene->addChild(Menu::create(one));
    const Weak<Node> alive(one);
    tap({200, 200});
    EXPECT_EQ(take(), "closed");
    EXPECT_EQ(alive.get(), nullptr);
    // The closure held the second reference; a count of 1 shows that it was freed as well as the
    // item.
    EXPECT_EQ(captured.use_count(), 1);
}

} // namespace
