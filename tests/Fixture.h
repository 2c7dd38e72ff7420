// A running game for a test.
#pragma once

#include <gtest/gtest.h>

// Starts the engine on the sample resources, in a window that nobody sees, with an
// empty scene. Frames pass only when a test runs them, each a sixtieth of a second.
class Fixture : public testing::Test {
protected:
    void SetUp() override;
    void TearDown() override;

    void frames(int count = 1);
    void seconds(float time) { frames(static_cast<int>(std::lround(time * 60))); }

    // Anywhere below `root`, the running scene unless told otherwise; null when there is none.
    static Node* find(const std::string& name, Node* root = nullptr);
    template <class T>
    static T* find(const std::string& name, Node* root = nullptr) {
        return dynamic_cast<T*>(find(name, root));
    }
    static Vec2 centreOf(const Node* node);

    // With a frame after each step, as a person's finger would have it.
    void press(const Vec2& point);
    void moveTo(const Vec2& point);
    void release(const Vec2& point);
    void tap(Vec2 point); // a copy: what is tapped may go at the press
    void tap(const Node* node) { tap(centreOf(node)); }
    void drag(const Vec2& from, const Vec2& to, int steps = 10);
    void pressBack();

    // Keeps the last frame as build/pictures/<name>.png, to be looked at.
    static void picture(const std::string& name);
    // A pixel of the last frame by its design point.
    static Color4B pixel(const Vec2& point);

    // The log lines since the test began.
    std::vector<std::string> logged;
    Director* director = Director::getInstance();
    Scene* scene = nullptr;
};
