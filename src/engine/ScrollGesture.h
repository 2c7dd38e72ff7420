// One touch between buttons and the lists around them.
#pragma once

#include <vector>

#include "engine/Event.h"
#include "engine/Node.h"

namespace engine {

class Widget;

// What a touch may still become. The widgets under the finger are pressed; the lists
// and views around them watch, and the first that is dragged far enough along its
// direction makes it scrolling: it has the touch from then on, and the presses inside
// it are cancelled. Of a list in a list the inner one goes first, unless it lets
// touches pass.
class ScrollGesture {
public:
    static ScrollGesture& of(Touch* touch);

    void addPress(Widget* widget);
    void addScroller(Node* scroller, bool horizontal, bool vertical, bool keepsTouches);
    // Asked at every move until the scroller has the touch.
    bool take(Node* scroller);
    Touch* getTouch() const { return touch; }

private:
    struct Scroller {
        Weak<Node> node;
        bool horizontal, vertical, keepsTouches;
    };
    float reachOf(const Scroller& scroller) const;

    RefPtr<Touch> touch;
    std::vector<Scroller> scrollers;
    std::vector<Weak<Widget>> presses;
    Weak<Node> owner;
};

} // namespace engine
