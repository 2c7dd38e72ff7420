/*
 * Small helpers that dialogs share: the font, labels and rich texts set up in one call, and tests
 * whether a touch lies on a node or has become a drag.
 */
#include "ui/DialogParts.h"

std::string uiFont() { return getRespath("fonts/SourceHanSansCN-Regular.ttf", 0, 1); }

Label* uiLabel(const std::string& text, float size, const Color4B& color) {
    Label* label = uiLabel(text, size);
    label->setTextColor(color);
    return label;
}

RichText* uiRichText(float width, TextHAlignment alignment) {
    RichText* text = RichText::create();
    // Only with a size of its own does the rich text wrap at the given width.
    text->ignoreContentAdaptWithSize(false);
    text->setContentSize(Size(width, 0));
    text->setHorizontalAlignment(alignment);
    return text;
}

bool isTouched(const Node* node, const Touch* touch) {
    return Rect({}, node->getBoundingBox().size).containsPoint(node->convertTouchToNodeSpace(touch));
}

bool isDragged(const Touch* touch) {
    constexpr float kSlop = 4;
    const Vec2 way = touch->getLocation() - touch->getStartLocation();
    // Each axis is judged by itself: a way of (4, 4) is still a tap, (5, 0) is a drag.
    return std::abs(way.x) > kSlop || std::abs(way.y) > kSlop;
}
