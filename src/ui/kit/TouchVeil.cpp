#include "ui/kit/TouchVeil.h"

TouchVeil* TouchVeil::cover(Node* screen) {
    constexpr int kAboveAll = 1000;
    auto* veil = createRef<TouchVeil>();
    screen->addChild(veil, kAboveAll);
    return veil;
}

void closeBehindNext(Node* screen) {
    constexpr float kSeconds = 1;
    TouchVeil::cover(screen);
    screen->scheduleOnce(
        "REMOVE", [screen](float) { screen->removeFromParent(); }, kSeconds);
}
