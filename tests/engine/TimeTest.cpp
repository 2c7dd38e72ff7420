// Timers and actions.
#include "Fixture.h"

namespace {

// The node is in the running scene from the start, so its timers and actions run at once. The
// scene keeps it alive: once the scene's children are removed, this pointer must not be used.
class TimeTest : public Fixture {
protected:
    void SetUp() override {
        Fixture::SetUp();
        node = Node::create();
        scene->addChild(node);
    }
    Node* node = nullptr;
};

TEST_F(TimeTest, TimersKeepToTheirInterval) {
    std::vector<float> calls;
    const auto call = [&](float delta) { calls.push_back(delta); };
    // repeat counts the calls after the first: 0 gives one call, 2 gives three. A delay stands in
    // for the first interval, so 0.5 and then 1 calls at 0.5, 1.5 and 2.5. An interval of 0.01 is
    // shorter than a frame of 1/60, so some frames call twice to reach 100 in a second.
    const struct {
        const char* what;
        float interval;
        unsigned repeat;
        float delay, after;
        size_t expected;
    } cases[] = {
        {"none before a whole interval", 1, kRepeatForever, 0, 0.98f, 0},
        {"sixty of a second take a minute", 1, kRepeatForever, 0, 60, 60},
        {"what is left over counts for the next", 0.4f, kRepeatForever, 0, 6, 15},
        {"shorter than a frame", 0.01f, kRepeatForever, 0, 1, 100},
        {"once", 0.5f, 0, 0, 5, 1},
        {"a number of calls", 0.1f, 2, 0, 5, 3},
        {"after a delay", 1, kRepeatForever, 0.5f, 2.5f, 3},
        {"every frame", 0, kRepeatForever, 0, 1, 60},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        calls.clear();
        // The same name for all cases: a timer that repeats forever is replaced by the next
        // case's.
        node->schedule("test", call, c.interval, c.repeat, c.delay);
        seconds(c.after);
        EXPECT_EQ(calls.size(), c.expected);
        // Countdowns are cut to whole seconds at every step: never the measured time.
        for (float delta : calls) EXPECT_EQ(delta, c.interval > 0 ? c.interval : 1 / 60.0f);
        // A timer with a limited number of calls is gone after its last one.
        EXPECT_EQ(node->isScheduled("test"), c.repeat == kRepeatForever);
    }
}

TEST_F(TimeTest, SchedulingAgainReplacesTheTimerWhole) {
    int first = 0, second = 0;
    node->schedule(
        "test", [&](float) { ++first; }, 0.5f);
    seconds(0.4f);
    node->schedule(
        "test", [&](float) { ++second; }, 0.5f);
    // 0.8 seconds have passed. Had the new timer taken over the old countdown, it would have fired
    // at 0.5; it starts its own and is due at 0.9.
    seconds(0.4f);
    EXPECT_EQ(first + second, 0);
    seconds(0.1f);
    EXPECT_EQ(second, 1);

    // Also from inside its own last call.
    int rounds = 0;
    // The function schedules its own name while its timer is ending, so clearing away the finished
    // timer must not take the new one along. The third round asks for no more.
    std::function<void(float)> again = [&](float) {
        if (++rounds < 3) node->scheduleOnce("round", again, 0.1f);
    };
    node->scheduleOnce("round", again, 0.1f);
    seconds(1);
    EXPECT_EQ(rounds, 3);
    EXPECT_FALSE(node->isScheduled("round"));
}

TEST_F(TimeTest, TimersAndActionsFollowTheirNode) {
    int calls = 0;
    // Held here, because the node is without a parent at first and again between removal and
    // return.
    const RefPtr<Node> late(Node::create());
    late->schedule(
        "count", [&](float) { ++calls; }, 0.1f);
    late->runAction(MoveTo::create(1, {60, 0}));
    seconds(1);
    EXPECT_EQ(calls, 0) << "before it entered the scene";
    scene->addChild(late);
    late->setVisible(false);
    seconds(0.5f);
    EXPECT_EQ(calls, 5) << "hidden nodes are alive";
    // Half of the way to 60 after half a second in the scene: the second spent outside did not
    // count for the action either.
    EXPECT_NEAR(late->getPositionX(), 30, 0.01f);

    Node* inner = Node::create();
    late->addChild(inner);
    inner->schedule(
        "count", [&](float) { ++calls; }, 0.1f);
    late->removeFromParent();
    scene->addChild(late);
    seconds(1);
    // Neither the node's own timer nor the inner one comes back when the subtree is added again.
    EXPECT_EQ(calls, 5) << "removal ends those of the whole subtree";
    EXPECT_EQ(late->getNumberOfRunningActions(), 0);
}

TEST_F(TimeTest, ActionsEndExactlyOnTheirTarget) {
    node->setPosition(0.1f, 0.2f);
    node->setScale(0.3f);
    node->setOpacity(40);
    node->setRotation(10);
    node->runAction(MoveBy::create(0.7f, {33.3f, 7}));
    node->runAction(ScaleTo::create(0.7f, 1.1f, 0.9f));
    node->runAction(RotateTo::create(0.7f, 720));
    node->runAction(TintTo::create(0.7f, 1, 2, 3));
    node->runAction(FadeIn::create(1));
    frames(30);
    // FadeIn takes 1 second, so 30 frames are half of the 215 steps from 40 to 255. The others
    // take 0.7 seconds, 42 frames, and are still running.
    EXPECT_NEAR(node->getOpacity(), 40 + 215 / 2, 1) << "fading in starts from the present opacity";
    EXPECT_GT(node->getRotation(), 360) << "to 720 degrees is two turns";
    // One frame more than the 60 that the longest action needs, as room for rounding. The values
    // are then compared without tolerance, so an action has to set its target at the end and not
    // rely on summed steps.
    frames(31);
    EXPECT_EQ(node->getPosition(), Vec2(0.1f, 0.2f) + Vec2(33.3f, 7));
    EXPECT_EQ(Vec2(node->getScaleX(), node->getScaleY()), Vec2(1.1f, 0.9f));
    EXPECT_EQ(node->getRotation(), 720);
    EXPECT_EQ(node->getColor(), Color3B(1, 2, 3));
    EXPECT_EQ(node->getOpacity(), 255);
    EXPECT_EQ(node->getNumberOfRunningActions(), 0);
}

TEST_F(TimeTest, ActionsCarryLeftOverTime) {
    // A hundred steps of a hundredth end with the second, though no frame ends with one.
    std::vector<Action*> steps;
    // 30 frames are 0.5 seconds and 50 steps. If each step began on a fresh frame, only 30 would
    // be done by then.
    for (int i = 0; i < 100; ++i) steps.push_back(MoveBy::create(0.01f, {1, 0}));
    bool done = false;
    steps.push_back(CallFunc::create([&] { done = true; }));
    node->runAction(Sequence::create(steps));
    frames(30);
    EXPECT_NEAR(node->getPositionX(), 50, 0.01f);
    frames(30);
    EXPECT_TRUE(done);
    EXPECT_NEAR(node->getPositionX(), 100, 0.01f);

    node->setRotation(0);
    // One round is 0.07 seconds and then a spawn as long as its longest part, 0.03: 10 degrees in
    // 0.1 seconds, so 100 rounds in 10 seconds turn by 1000. The angle is not folded back to 360.
    node->runAction(RepeatForever::create(Sequence::create(
        RotateBy::create(0.07f, 7), Spawn::create(DelayTime::create(0.01f), RotateBy::create(0.03f, 3)))));
    seconds(10);
    EXPECT_NEAR(node->getRotation(), 1000, 0.1f);
}

TEST_F(TimeTest, ActionsOnOnePropertyKeepTheirOrder) {
    node->runAction(MoveTo::create(1, {100, 0}));
    node->runAction(MoveTo::create(1, {0, 100}));
    frames(60);
    EXPECT_EQ(node->getPosition(), Vec2(0, 100)) << "the one started later wins";

    node->setPosition(0, 0);
    // Both run at once for half a second, so each must add its own change to the position it
    // finds: 100 + 10 across and 20 up.
    node->runAction(MoveBy::create(1, {100, 0}));
    node->runAction(MoveBy::create(0.5f, {10, 20}));
    frames(60);
    EXPECT_LT(node->getPosition().distance({110, 20}), 0.01f) << "changes by an amount add up";
}

TEST_F(TimeTest, CallbacksMayEndEverything) {
    const struct {
        // A way to start a callback that destroys what started it. After it there is still
        // something due, such as a second CallFunc, a fade or another round, and that must not
        // run.
        const char* what;
        std::function<void(Node*, std::function<void()>)> start;
    } cases[] = {
        {"timer",
         [](Node* n, auto f) {
             n->schedule(
                 "end", [f](float) { f(); }, 0.01f);
         }},
        {"action", [](Node* n, auto f) { n->runAction(Sequence::create(CallFunc::create(f), CallFunc::create(f))); }},
        {"spawn", [](Node* n, auto f) { n->runAction(Spawn::create(CallFunc::create(f), FadeOut::create(1))); }},
        {"repeat", [](Node* n, auto f) { n->runAction(RepeatForever::create(CallFunc::create(f))); }},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        Node* opener = Node::create();
        Node* screen = Node::create();
        scene->addChild(opener);
        opener->addChild(screen);
        // Counts the living copies of the callback: each copy holds one reference.
        const auto captured = std::make_shared<int>(7);
        int calls = 0;
        const Weak<Node> alive(screen);
        // The callback removes its own node and replaces the scene while the engine is still
        // inside the call. The checks at its end read the captured values, so both callback and
        // node must live until it returns. The new scene is stored in the fixture, where the next
        // case finds it.
        c.start(screen, [this, captured, alive, &calls] {
            ++calls;
            scene->removeAllChildren();
            director->runWithScene(scene = Scene::create());
            EXPECT_EQ(*captured, 7);
            EXPECT_NE(alive.get(), nullptr);
        });
        frames(3);
        EXPECT_EQ(calls, 1);
        // Kept until the call was over, but no longer: the node is gone, and the count of 1 shows
        // that no timer or action still holds a copy of the callback.
        EXPECT_EQ(alive.get(), nullptr);
        EXPECT_EQ(captured.use_count(), 1);
    }
}

TEST_F(TimeTest, MainThreadFunctionsRunInTheNextFrame) {
    std::string order;
    director->runOnMainThread([&] {
        order += "a";
        // Asked for while a frame runs its functions, so it waits for the next one. Otherwise
        // "abc" would stand after the first frame, and a function that asks for itself again would
        // hold that frame forever.
        director->runOnMainThread([&] { order += "c"; });
    });
    // The join puts "b" in the queue before the first frame, which makes the expected order
    // certain.
    std::thread([&] { director->runOnMainThread([&] { order += "b"; }); }).join();
    EXPECT_EQ(order, "");
    frames();
    EXPECT_EQ(order, "ab");
    frames();
    EXPECT_EQ(order, "abc");
}

} // namespace
