// What the training screen and its two pop-ups look like alike.
#pragma once

#include "ui/kit/Kit.h"

// The colour of their numbers.
inline constexpr Color3B kTrainingOrange{244, 169, 85};

// Dims the screen and answers the panel in its middle.
inline Sprite* addTrainingPanel(Node* screen, const char* picture, const char* title) {
    screen->addChild(LayerColor::create({0, 0, 0, 150}));
    Sprite* panel = addPicture(screen, picture, uiScreenCentre());
    addPicture(panel, title, {middleOf(panel).x, panel->getContentSize().height - 15}, kAtTop);
    return panel;
}

inline void addTrainingClose(Node* screen, Sprite* panel) {
    addButton(panel, "close", {.picture = kCross, .anchor = kAtTopRight, .sound = kCloseSound},
              middleOf(panel) * 2 - Vec2(8, 8), [screen] { screen->removeFromParent(); });
}
