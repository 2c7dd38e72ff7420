// The tree of nodes: who is where, who lives, who is drawn and when.
#include "Fixture.h"

namespace {

class NodeTest : public Fixture {
protected:
    // The parent holds the new node; the returned pointer is only borrowed and ends with the tree.
    static Node* add(Node* parent, const std::string& name, int z = 0) {
        Node* node = Node::create();
        parent->addChild(node, z, name);
        return node;
    }
};

// Writes down what happens to it.
class Witness : public Node {
public:
    static Witness* create(std::string* diary, const std::string& name) {
        auto* node = createRef<Witness>();
        node->diary = diary;
        node->setName(name);
        return node;
    }
    ~Witness() override {
        // The diary is null for a node built without create, and the two notes around it are
        // written only by nodes that came through create.
        if (diary) *diary += "~" + getName();
    }
    void onEnter() override {
        Node::onEnter();
        *diary += "+" + getName();
    }
    void onExit() override {
        // Takes the hook out before calling it, so a hook that makes the node leave again cannot
        // start itself a second time. It runs before the base class's part, while the node still
        // knows its scene.
        if (const auto once = std::exchange(leaves, nullptr)) once();
        Node::onExit();
        *diary += "-" + getName();
    }
    void draw(Renderer*, const Transform&, uint32_t) override {
        *diary += getName();
        if (const auto once = std::exchange(draws, nullptr)) once();
    }

    std::string* diary = nullptr;
    std::function<void()> leaves, draws;
};

TEST_F(NodeTest, DrawsByZAndThenByArrival) {
    std::string diary;
    Witness* parent = Witness::create(&diary, "p");
    const std::pair<const char*, int> children[] = {{"a", 1}, {"b", 0}, {"c", -1}, {"d", 0}, {"e", -2}};
    for (const auto& [name, z] : children) parent->addChild(Witness::create(&diary, name), z);
    scene->addChild(parent);
    // Children enter in drawing order, and the parent's note comes last because the base call,
    // which reaches the children, precedes it.
    EXPECT_EQ(diary, "+e+c+b+d+a+p");

    diary.clear();
    frames();
    // Children below zero are drawn before their parent, the others after it: e (-2), c (-1), p,
    // then b and d (both 0, in order of arrival), then a (1).
    EXPECT_EQ(diary, "ecpbda");

    // Giving b the z it already has still counts as a new arrival, so d now comes before it. With
    // e raised to 2 the order becomes c, p, d, b, a, e.
    parent->reorderChild(parent->getChildByName("b"), 0);
    parent->getChildByName("e")->setLocalZOrder(2);
    diary.clear();
    frames();
    EXPECT_EQ(diary, "cpdbae");
    diary.clear();
    parent->setVisible(false);
    frames();
    EXPECT_EQ(diary, "");
    // The witnesses write into the local diary when they leave and die, so the tree has to go
    // before the string does.
    director->reset();
}

TEST_F(NodeTest, TheTreeMayChangeWhileItIsDrawn) {
    std::string diary;
    Witness* first = Witness::create(&diary, "a");
    Witness* second = Witness::create(&diary, "b");
    scene->addChild(first);
    scene->addChild(second);
    first->draws = [&] {
        second->removeFromParent();
        scene->addChild(Witness::create(&diary, "c"));
        first->removeFromParent();
    };
    diary.clear();
    frames(2);
    // While a is drawn, b leaves, c enters and a leaves. Neither a nor b is drawn again, although
    // b was in the tree when the frame began, and c first appears in the second frame, after both
    // have died.
    EXPECT_EQ(diary, "a-b+c-a~a~bc");
    director->reset();
}

// Leaving, a node may remove itself again, its opener and every open screen.
TEST_F(NodeTest, LeavesOnceWhateverItRemovesMeanwhile) {
    std::string diary;
    Witness* opener = Witness::create(&diary, "o");
    Witness* dialog = Witness::create(&diary, "d");
    scene->addChild(opener);
    opener->addChild(dialog);
    dialog->leaves = [&] {
        // The node is already leaving here but must still find its scene.
        EXPECT_EQ(dialog->getScene(), scene);
        dialog->removeFromParent();
        opener->removeFromParent();
        scene->removeAllChildren();
    };
    diary.clear();
    dialog->removeFromParent();
    frames();
    // The opener's exit completes inside the dialog's hook, so "-o" comes before "-d". Each leaves
    // once and dies once in spite of the three nested removals.
    EXPECT_EQ(diary, "-o-d~o~d");
    EXPECT_EQ(scene->getChildrenCount(), 0);
}

// Every node goes once, also when another takes it away while their parent dies.
TEST_F(NodeTest, MayTakeASiblingAlongAsTheParentDies) {
    struct Keeper : Node {
        // Changes the parent's list of children while the parent is being destroyed. The RefPtr
        // keeps the sibling alive until this body has finished.
        ~Keeper() override { kept->removeFromParent(); }
        RefPtr<Node> kept;
    };
    std::string diary;
    RefPtr<Node> parent = Node::create();
    auto* keeper = createRef<Keeper>();
    keeper->kept = Witness::create(&diary, "a");
    parent->addChild(keeper);
    parent->addChild(keeper->kept);
    parent->addChild(Witness::create(&diary, "b"));
    // After this frame just the tree and the RefPtrs hold the nodes, so letting go of the parent
    // ends them at once.
    frames();
    parent = nullptr;
    EXPECT_EQ(diary, "~a~b");
}

TEST_F(NodeTest, MayCloseTheScreenThatItEnters) {
    struct Closer : Node {
        void onEnter() override {
            Node::onEnter();
            getParent()->removeFromParent();
        }
    };
    auto* screen = new Node();
    const Weak<Node> alive(screen);
    scene->addChild(screen);
    // Gives up the reference from new, which leaves the scene as the only owner. Adding the closer
    // then destroys the screen during that very call, so the pointer must not be used after it.
    screen->release();
    screen->addChild(createRef<Closer>());
    EXPECT_EQ(alive.get(), nullptr);
}

TEST_F(NodeTest, ConvertsBetweenItsSpaceAndTheWorld) {
    const auto turned = [](Node* n) { n->setRotation(90); };
    // The turned node takes (40, 20) to (20, -40), which lies at (120, 10) once its position is
    // added. In the last case the position means the corner, so the middle is at (120, 60).
    // Doubling the size around it reaches 40 and 20 units outward, giving (80, 40) and (160, 80).
    const struct {
        const char* what;
        std::function<void(Node*)> change;
        Vec2 corner, opposite; // of a 40 x 20 node at (100, 50)
    } cases[] = {
        {"plain", [](Node*) {}, {100, 50}, {140, 70}},
        {"anchored in its middle", [](Node* n) { n->setAnchorPoint(0.5f, 0.5f); }, {80, 40}, {120, 60}},
        {"turned clockwise", turned, {100, 50}, {120, 10}},
        {"scaled by axis", [](Node* n) { n->setScale(2, 0.5f); }, {100, 50}, {180, 60}},
        {"mirrored by skew", [](Node* n) { n->setSkewY(180); }, {100, 50}, {60, 70}},
        {"placed by its corner",
         [](Node* n) {
             n->setAnchorPoint(0.5f, 0.5f);
             n->setIgnoreAnchorPointForPosition(true);
             n->setScale(2);
         },
         {80, 40},
         {160, 80}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        Node* parent = add(scene, "parent");
        parent->setContentSize(500, 500);
        Node* node = add(parent, "node");
        node->setContentSize(40, 20);
        node->setPosition(100, 50);
        c.change(node);
        EXPECT_LT(node->convertToWorldSpace({0, 0}).distance(c.corner), 0.01f);
        EXPECT_LT(node->convertToWorldSpace({40, 20}).distance(c.opposite), 0.01f);
        EXPECT_LT(node->convertToNodeSpace(c.opposite).distance({40, 20}), 0.01f);
    }
}

TEST_F(NodeTest, NormalisedPositionFollowsTheParent) {
    Node* parent = add(scene, "parent");
    parent->setContentSize(200, 100);
    Node* node = Node::create();
    node->setNormalizedPosition({0.5f, 1});
    parent->addChild(node);
    EXPECT_EQ(node->getPosition(), Vec2(100, 100));
    parent->setContentSize(400, 50);
    EXPECT_EQ(node->getPosition(), Vec2(200, 50));
    // A plain position ends the following: the next change of the parent's size must not move the
    // node.
    node->setPosition(1, 2);
    parent->setContentSize(10, 10);
    EXPECT_EQ(node->getPosition(), Vec2(1, 2));
}

TEST_F(NodeTest, OpacityAndColourCascadeOnlyWhenSwitchedOn) {
    Node* parent = add(scene, "parent");
    Node* child = add(parent, "child");
    parent->setOpacity(0);
    parent->setColor(Color3B::RED);
    EXPECT_EQ(child->getDisplayedOpacity(), 255);
    EXPECT_EQ(child->getDisplayedColor(), Color3B::WHITE);
    // Switching the cascade on takes effect on existing children at once, with the values the
    // parent was given earlier.
    parent->setCascadeOpacityEnabled(true);
    parent->setCascadeColorEnabled(true);
    EXPECT_EQ(child->getDisplayedOpacity(), 0);
    EXPECT_EQ(child->getDisplayedColor(), Color3B::RED);
}

TEST_F(NodeTest, RefusesToBecomeItsOwnChild) {
    Node* node = add(scene, "node");
    // The scene is the node's own ancestor, so this would close a ring. Each of the three refusals
    // logs one line.
    node->addChild(scene);
    node->addChild(node);
    node->addChild(nullptr);
    EXPECT_EQ(node->getChildrenCount(), 0);
    EXPECT_EQ(logged.size(), 3u);
}

TEST_F(NodeTest, WeakHandlesReadNullAsSoonAsTheEndBegins) {
    struct Last : Node {
        ~Last() override {
            // Takes the count up and down again inside the destructor, which must not start a
            // second destruction.
            retain();
            release();
            if (atEnd) atEnd();
        }
        std::function<void()> atEnd;
    };
    Last* node = createRef<Last>();
    const Weak<Node> handle(node);
    bool asked = false;
    node->atEnd = [&] { asked = handle.get() == nullptr; };
    EXPECT_EQ(handle.get(), node);
    // Nothing but the pool holds the node, so this destroys it. The hook then asks the handle
    // while the destructor is still running.
    Ref::releasePool();
    EXPECT_TRUE(asked);
    EXPECT_EQ(handle.get(), nullptr);
}

} // namespace
