/*
 * Checks how layers, sprites and menu sprites take touches, the back key and animations inside a
 * launched game. Each test adds nodes to the running scene, sends touches or keys, lets time pass
 * with seconds() and then reads counters, opacity, scale or position. The scene holds the nodes,
 * so a pointer to one is good only until it is removed or closes itself. Weak handles show when a
 * layer is really gone.
 */
#include "core/YxLayer.h"

#include "core/YxMenuSprite.h"
#include "core/YxSprite.h"
#include "tests/core/ScreenTest.h"
#include "tests/platform/JavaRecorder.h"
#include "ui/dialogs/ExitGameLayer.h"

namespace {

// Counts the touches and keys that reach it. Keys are passed on to YxLayer, so the back key still
// has its real effect, while a touch ends here.
class Screen : public YxLayer {
public:
    explicit Screen(bool touchable = true) : YxLayer(touchable) {}
    const char* className() const override { return "Screen"; }
    void onTouchEnded(Touch*, Event*) override { ++taps; }
    void onKeyReleased(int key, Event* event) override {
        ++keys;
        YxLayer::onKeyReleased(key, event);
    }
    int taps = 0, keys = 0;
};

class Icon : public YxSprite {
public:
    void onTouchEnded(Touch*, Event*) override { ++taps; }
    void onTouchCancelled(Touch*, Event*) override { ++cancels; }
    int taps = 0, cancels = 0;
};

class YxLayerTest : public ScreenTest {
protected:
    // After autorelease() the scene is the only lasting holder. A screen added later lies above
    // the earlier ones and is offered a touch first.
    Screen* add(bool touchable = true) {
        auto* screen = new Screen(touchable);
        screen->init();
        screen->autorelease();
        scene->addChild(screen);
        return screen;
    }
    // The inner node lets a test see that fading reaches the children too.
    Node* box(Node* parent) {
        Node* node = Node::create();
        node->addChild(Node::create());
        parent->addChild(node);
        return node;
    }
};

} // namespace

TEST_F(YxLayerTest, ATouchableLayerKeepsTouchesFromWhatLiesBelow) {
    Screen* below = add();
    Screen* above = add();
    // This one lies on top but is not touchable, so it neither counts the tap nor keeps it from
    // the screen below.
    Screen* frame = add(false);
    tap({900, 500});
    EXPECT_EQ(above->taps, 1);
    EXPECT_EQ(below->taps, 0);
    EXPECT_EQ(frame->taps, 0);
    above->setSwallow(false);
    frame->setSwallow(true); // has nothing to swallow with
    tap({900, 500});
    EXPECT_EQ(above->taps, 2);
    EXPECT_EQ(below->taps, 1);
    above->removeFromParent();
    tap({900, 500});
    EXPECT_EQ(below->taps, 2);
}

TEST_F(YxLayerTest, TheBackKeyAsksOnce) {
    // With yijie alone the back key calls the channel's own exit. With both flags set the game's
    // dialog opens, just as it does with none.
    const struct {
        const char* name;
        bool yijie, douyin;
        size_t dialogs, channelCalls;
    } cases[] = {{"plain", false, false, 1, 0}, {"aggregator", true, false, 0, 1}, {"both", true, true, 1, 0}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        funConst->YijieChannel = c.yijie;
        funConst->DouyinChannel = c.douyin;
        scene->removeAllChildren();
        const JavaRecorder java({"YijieTool"});
        // Three screens hear each key, yet one press may open only one dialog or make only one
        // channel call.
        const std::vector<Screen*> screens{add(), add(false), add()};
        director->getEventDispatcher()->keyReleased(KEY_RETURN);
        EXPECT_EQ(open<ExitGameLayer>().size(), 0u);
        pressBack();
        EXPECT_EQ(open<ExitGameLayer>().size(), c.dialogs);
        EXPECT_EQ(java.calls, std::vector<std::string>(c.channelCalls, "YijieTool.yijieExitGame()V"));
        // The second press must not put another dialog on the first, but it does call the channel
        // again. With the return key before, each screen has then counted three keys.
        pressBack();
        EXPECT_EQ(open<ExitGameLayer>().size(), c.dialogs);
        EXPECT_EQ(java.calls.size(), 2 * c.channelCalls);
        for (const Screen* screen : screens) EXPECT_EQ(screen->keys, 3);
    }
}

TEST_F(YxLayerTest, ALayerClosesWithTheLastOfItsAnimations) {
    Screen* screen = add();
    Node *first = box(screen), *second = box(screen);
    std::string heard;
    screen->runFadeOutAction(first, true, [&] { heard += "fade "; });
    screen->runFadeScaleOutAction(second, true, [&] { heard += "scale "; });
    // With no node there is nothing to animate: the callback is never run, and the other
    // animations still close the layer.
    screen->runFadeOutAction(nullptr, true, [&] { heard += "nothing "; });
    EXPECT_TRUE(first->isCascadeOpacityEnabled() && first->getChildren()[0]->isCascadeOpacityEnabled());
    tap({900, 500});
    EXPECT_EQ(screen->taps, 0) << "it is about to go";
    // This ends after the fade but before the scaling, so one callback has run and the layer is
    // still there. The 0.1 seconds below bring the scaling to its end as well.
    seconds(0.15f);
    EXPECT_EQ(heard, "fade ");
    EXPECT_EQ(first->getOpacity(), 0);
    EXPECT_TRUE(screen->isRunning());
    // The layer goes when the scaling ends, and from then on the plain pointer must not be used.
    const Weak<Screen> handle(screen);
    seconds(0.1f);
    EXPECT_EQ(heard, "fade scale ");
    EXPECT_FALSE(handle);

    // A layer that is gone hears nothing of an animation that ran elsewhere.
    screen = add();
    // This node belongs to the scene, so it and its animations outlive the screen that started
    // them.
    Node* elsewhere = box(scene);
    screen->runFadeOutAction(elsewhere, true, [&] { heard += "late "; });
    screen->runMoveOutAction(
        elsewhere, true, [&] { heard += "late "; }, 10, Direction::UP);
    screen->removeFromParent();
    // Longer than the 0.55 seconds that are enough for a move in the next test, so silence here
    // does not come from stopping too early.
    seconds(0.7f);
    EXPECT_EQ(heard, "fade scale ");
}

TEST_F(YxLayerTest, NodesFadeGrowAndMoveIn) {
    Screen* screen = add();
    bool done = false;
    Node* faded = box(screen);
    Node* grown = box(screen);
    screen->runFadeInAction(faded, [&] { done = true; });
    screen->runFadeScaleInAction(grown);
    // The starting state is set within the call, before any time has passed, so the node does not
    // show at full size or strength first.
    EXPECT_EQ(faded->getOpacity(), 0);
    EXPECT_EQ(grown->getScale(), 0);
    seconds(0.25f);
    EXPECT_TRUE(done);
    EXPECT_EQ(faded->getOpacity(), 255);
    EXPECT_EQ(grown->getScale(), 1);

    // A node comes in from 40 behind its target and leaves to 40 beyond it, as seen in its
    // direction. For UP with the target at y = 100 it goes from 60 to 100 and then to 140.
    const struct {
        Direction direction;
        Vec2 start, gone;
    } cases[] = {{Direction::UP, {100, 60}, {100, 140}},
                 {Direction::DOWN, {100, 140}, {100, 60}},
                 {Direction::LEFT, {140, 100}, {60, 100}},
                 {Direction::RIGHT, {60, 100}, {140, 100}}};
    for (const auto& c : cases) {
        Node* moved = box(screen);
        screen->runMoveInAction(moved, {100, 100}, 40, c.direction);
        EXPECT_EQ(moved->getPosition(), c.start);
        seconds(0.55f);
        EXPECT_EQ(moved->getPosition(), Vec2(100, 100));
        EXPECT_EQ(moved->getOpacity(), 255);
        // The false keeps the screen open, since the next case needs it again. The callback may be
        // left out.
        screen->runMoveOutAction(moved, false, nullptr, 40, c.direction);
        seconds(0.55f);
        EXPECT_EQ(moved->getPosition(), c.gone);
        EXPECT_EQ(moved->getOpacity(), 0);
    }

    std::string heard;
    faded->setOpacity(255);
    // The callback runs once, at opacity 0, so what it changes on the node is not seen to jump.
    screen->runFadeChangeAction(
        faded, [&] { heard += std::to_string(faded->getOpacity()); }, 0.2f);
    EXPECT_EQ(faded->getOpacity(), 0);
    seconds(0.45f);
    EXPECT_EQ(heard, "0");
    EXPECT_EQ(faded->getOpacity(), 255);
}

TEST_F(YxLayerTest, ASpriteFollowsEveryTouchUntilItIsClosed) {
    Screen* below = add();
    // The icon has no picture, size or position and still gets the tap, so its touches are not
    // limited to its own area.
    auto* icon = createRef<Icon>();
    scene->addChild(icon);
    tap({500, 300});
    EXPECT_EQ(icon->taps, 1);
    EXPECT_EQ(below->taps, 1);
    icon->setSwallow(true);
    tap({500, 300});
    EXPECT_EQ(below->taps, 1);
    press({500, 300});
    director->getEventDispatcher()->touchCancelled(0);
    EXPECT_EQ(icon->cancels, 1);
    // From here on the icon hears nothing, and asking it to swallow again has no effect: the tap
    // goes through to the screen below. The cancelled press before was not counted as a tap.
    icon->closeTouchFun();
    icon->setSwallow(true);
    tap({500, 300});
    EXPECT_EQ(icon->taps, 2);
    EXPECT_EQ(below->taps, 2);
}

TEST_F(YxLayerTest, AMenuSpriteIsPressedWhileTheFingerStaysOnIt) {
    // The button covers x from 150 to 250 and y from 180 to 220. A finger may move up to 40
    // sideways: 230 is 30 away and still clicks, while 245 is 45 away and does not, though it is
    // on the picture. Once the finger has left, coming back does not bring the click back.
    const struct {
        const char* name;
        std::vector<Vec2> way;
        int clicks;
    } cases[] = {{"tap", {{200, 200}}, 1},
                 {"moves inside", {{200, 200}, {230, 210}}, 1},
                 {"leaves and comes back", {{200, 200}, {300, 200}, {200, 200}}, 0},
                 {"begins outside", {{300, 200}, {200, 200}}, 0},
                 {"moves too far", {{200, 200}, {245, 200}, {200, 200}}, 0}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        int clicks = 0;
        Sprite* picture = Sprite::create();
        picture->setContentSize(100, 40);
        YxMenuSprite* button = YxMenuSprite::create(
            picture, [&](YxMenuSprite*) { ++clicks; }, 1.2f);
        button->setPosition(200, 200);
        button->setMaxOffsetX(40);
        scene->addChild(button);
        press(c.way[0]);
        // Only a press that begins on the button enlarges the picture.
        EXPECT_EQ(picture->getScale(), c.way[0].x == 200 ? 1.2f : 1);
        for (size_t i = 1; i < c.way.size(); ++i) moveTo(c.way[i]);
        release(c.way.back());
        EXPECT_EQ(clicks, c.clicks);
        // The picture is back at its size after the release, with or without a click.
        EXPECT_EQ(picture->getScale(), 1);
        button->removeFromParent();
    }
    EXPECT_FALSE(YxMenuSprite::create(nullptr, nullptr, 1));
}

TEST_F(YxLayerTest, AMenuSpriteCanBeItsOwnPicture) {
    int clicks = 0;
    auto* button = createRef<YxMenuSprite>();
    button->setContentSize(100, 40);
    button->setPosition(200, 200);
    button->setCallback([&](YxMenuSprite*) { ++clicks; });
    scene->addChild(button);
    tap({240, 210});
    EXPECT_EQ(clicks, 1);
    tap({260, 200});
    // This is the middle of a 100 by 40 box at the origin, so it would click if the button's
    // position were left out of the check.
    tap({50, 20});
    EXPECT_EQ(clicks, 1);
}

TEST_F(YxLayerTest, AMenuSpriteMayCloseItsScreenAndTakesNoTapWhileHidden) {
    Screen* screen = add();
    Sprite* picture = Sprite::create();
    picture->setContentSize(100, 40);
    int clicks = 0;
    YxMenuSprite* button = YxMenuSprite::create(
        picture,
        [&](YxMenuSprite* sender) {
            ++clicks;
            // This comes last because it can end the life of the button, and with it of the
            // callback that is running.
            sender->getParent()->removeFromParent();
        },
        0.9f);
    button->setPosition(200, 200);
    screen->addChild(button);
    // Hiding the picture is enough; the button itself stays visible.
    picture->setVisible(false);
    tap({200, 200});
    EXPECT_EQ(clicks, 0);
    picture->setVisible(true);
    // The new scale replaces the 0.9 given at creation and shows on the picture during a press,
    // while the button's own scale stays 1.
    button->setScale(0.8f); // of the press
    EXPECT_EQ(button->getScale(), 1);
    press({200, 200});
    EXPECT_EQ(picture->getScale(), 0.8f);
    const Weak<Screen> handle(screen);
    release({200, 200});
    EXPECT_EQ(clicks, 1);
    EXPECT_FALSE(handle);
}
