// What dialogs and panels that are built in code share beside UiParts.h.
#pragma once

#include "data/GameIds.h"
#include "ui/kit/UiParts.h"

inline constexpr Color4B kDialogVeil{0, 0, 0, 100};
inline constexpr Color4B kGuideVeil{0, 0, 0, 153}; // under pictures and rules that explain

Label* uiLabel(const std::string& text, float size, const Color4B& color);
// Runs of text that wrap together at the width.
RichText* uiRichText(float width, TextHAlignment alignment = TextHAlignment::LEFT);

inline Vec2 middleOf(const Node* node) { return {node->getContentSize().width / 2, node->getContentSize().height / 2}; }
template <class T>
T* addCentred(Node* node, T* child) {
    return uiAdd(node, child, middleOf(node));
}
// The touch lies on the node, as large as it is shown.
bool isTouched(const Node* node, const Touch* touch);
// The finger has moved too far for a tap.
bool isDragged(const Touch* touch, float slop = 4);
// Hears taps on what scrolls, too: a view keeps the touches that begin in it.
void listenToTaps(Node* page, std::function<void(Touch*, Event*)> onTap);
