/*
 * Small helpers for dialogs: coloured labels, rich text of a fixed width, and tests that tell a
 * touch on a node from one beside it and a tap from a drag.
 */
#include "ui/kit/DialogParts.h"

Label* uiLabel(const std::string& text, float size, const Color4B& color) {
    Label* label = uiLabel(text, size);
    label->setTextColor(color);
    return label;
}

RichText* uiRichText(float width, TextHAlignment alignment) {
    RichText* text = RichText::create();
    // Without this the text would take its natural width and never wrap; the height of 0 leaves
    // only the width fixed.
    text->ignoreContentAdaptWithSize(false);
    text->setContentSize(Size(width, 0));
    text->setHorizontalAlignment(alignment);
    return text;
}

bool isTouched(const Node* node, const Touch* touch) {
    // The bounding box is in the parent's coordinates, so the touch is converted by the parent,
    // and the node must have one.
    return node->getBoundingBox().containsPoint(node->getParent()->convertTouchToNodeSpace(touch));
}

bool isDragged(const Touch* touch, float slop) {
    const Vec2 way = touch->getLocation() - touch->getStartLocation();
    // One axis beyond the slop is enough, and a move of exactly the slop is still a tap.
    return std::abs(way.x) > slop || std::abs(way.y) > slop;
}

void listenToTaps(Node* page, std::function<void(Touch*, Event*)> onTap) {
    TouchListenerOneByOne* listener = TouchListenerOneByOne::create();
    // The end of a touch is reported only to a listener that accepted its beginning.
    listener->onTouchBegan = [](Touch*, Event*) { return true; };
    listener->onTouchEnded = [onTap = std::move(onTap)](Touch* touch, Event* event) {
        if (!isDragged(touch)) onTap(touch, event);
    };
    Director::getInstance()->getEventDispatcher()->addListener(listener, page);
}
