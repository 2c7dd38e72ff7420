#include "ui/kit/HmMenu.h"

static float widthOf(const Node* item) { return item->getContentSize().width * item->getScaleX(); }

void HmMenu::alignItemsHoriWithPaddingFromRight(float padding) {
    float x = 0;
    for (Node* item : getChildren()) {
        if (!item->isVisible()) continue;
        item->setPosition(x, 0);
        x -= widthOf(item) + padding;
    }
}

void HmMenu::alignItemsHoriWithPaddingFromLeft(float padding) {
    float x = 0;
    for (Node* item : getChildren()) {
        if (!item->isVisible()) continue;
        item->setPosition(x + widthOf(item) / 2, 0);
        x += widthOf(item) + padding;
    }
}
