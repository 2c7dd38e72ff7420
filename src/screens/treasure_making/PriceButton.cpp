/*
 * Lays out a confirm button under a divider, with the word, a bar, the icon and the amount on it
 * from left to right. The amount starts at "0", and the returned label lets the caller write the
 * price.
 */
#include "screens/treasure_making/PriceButton.h"

#include "ui/kit/Kit.h"

namespace {

constexpr Vec2 kButtonPlace{283, 36}, kDividerPlace{283, 68};
constexpr float kIconScale = 0.55f;

} // namespace

PriceButton addPriceButton(Node* pane, const char* wordPicture, Sprite* icon, std::function<void()> onTap) {
    addPicture(pane, "img_ui/treasure/Strengthen/line_2.png", kDividerPlace);
    PictureButton* button = addButton(pane, "nConMenuItemWP", {.picture = kRedButton}, kButtonPlace, std::move(onTap));
    // Everything on the button is placed from its middle, so the group stays centred if the
    // picture's size changes.
    const Vec2 middle = middleOf(button);
    addPicture(button, wordPicture, middle - Vec2(38, 0));
    addPicture(button, "img_ui/treasure/Strengthen/line_shu_1.png", middle - Vec2(14, 0));
    uiAdd(button, icon, middle + Vec2(4, 0));
    Label* amount = addLabel(button, "0", {.size = 20}, middle + Vec2(40, 0));
    amount->setName("nSumLabel");
    return {button, amount};
}

Sprite* priceIcon(int goodsId) {
    Sprite* icon = history->getGoodsSprite(goodsId);
    icon->setScale(kIconScale);
    return icon;
}
