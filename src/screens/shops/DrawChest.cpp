/*
 * Builds a chest as a button on its ground, with the number of draws on a plate below, and later
 * switches its look. init has to run before showState, which changes the button made there; being
 * reached and being open are independent.
 */
#include "screens/shops/DrawChest.h"

#include "core/SpriteGray.h"
#include "ui/kit/Kit.h"

bool DrawChest::init(int index, int draws, std::function<void()> tap) {
    addPicture(this, "img_ui/shop/cont_9.png", {});
    box = addButton(this, Fmt("chestBox%d", index), {.picture = "img_ui/shop/icon_3_1.png", .pressedScale = 1.4f},
                    {0, 4}, std::move(tap));
    const Sprite* plate = addPicture(this, "img_ui/shop/cont_10.png", {0, -28});
    addLabel(this, std::to_string(draws), {.size = 14, .color = {232, 238, 250}}, plate->getPosition());
    return Node::init();
}

void DrawChest::showState(bool isReached, bool isOpen) {
    box->setPicture(isOpen ? "img_ui/shop/icon_3_2.png" : "img_ui/shop/icon_3_1.png");
    (isReached ? removeSpriteGray : addSpriteGray)(box->getFace());
}
