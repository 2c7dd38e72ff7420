// The window in which something is picked: a grid of icons in the left pane, and at the
// right whatever the screen tells about the selected one.
#pragma once

#include "ui/kit/Labels.h"
#include "ui/kit/ListLayer.h"

inline constexpr float kPickerPaneWidth = 452;
inline constexpr ListLook kPickerGrid{.view = {444, 380}, .cell = {74, 74}, .columns = 6, .selects = true};
inline constexpr Vec2 kPickerGridPlace{4, 20};
inline constexpr Vec2 kPickerIconPlace{37, 37}; // in its cell
inline constexpr TextLook kPickerTitleLook{.size = 24, .color = {227, 213, 165}, .outline = Color4B(26, 19, 5, 255)};
inline constexpr int kPickerDetailsOrder = 2; // for what reaches over the grid and the window's frame

// Dims the screen and answers the window, in its middle. Without a picture it has no title.
Sprite* addPickerWindow(Node* screen, const std::string& titlePicture);
// Lies above whatever else the window holds.
void addPickerClose(Node* window, int sound, std::function<void()> close);
// Around an icon; hidden.
Sprite* addPickerSelection(Node* icon);
