#include <gtest/gtest.h>

namespace {

// A scene without a window: the tree, its time and its events work all the same.
class NodeTest : public testing::Test {
protected:
    void SetUp() override {
        director->reset();
        scene = Scene::create();
        director->runWithScene(scene);
    }
    void TearDown() override { director->reset(); }

    void frames(int count) {
        for (int i = 0; i < count; ++i) director->step(1 / 60.0f);
    }
    Node* add(Node* parent, int z = 0) {
        Node* node = Node::create();
        parent->addChild(node, z);
        return node;
    }

    Director* director = Director::getInstance();
    Scene* scene = nullptr;
};

TEST_F(NodeTest, Smoke) {
    Node* node = add(scene);
    int calls = 0;
    node->schedule("count", [&](float) { ++calls; }, 1);
    node->runAction(MoveTo::create(1, {100, 50}));
    frames(59);
    EXPECT_EQ(calls, 0);
    frames(1);
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(node->getPosition(), Vec2(100, 50));
}

} // namespace
