/*
 * Builds a dialog's frame over a veil and, in a second step, hangs an empty column of tabs on it.
 * The frame comes first because the tabs become its child and are placed in its coordinates. The
 * caller fills both.
 */
#include "screens/shops/MallFrame.h"

#include "ui/kit/Kit.h"
#include "ui/kit/TabBar.h"

namespace {

constexpr int kTabSound = 147;
constexpr const char* kTabPicture = "img_ui/shop/new/btn_1.png";

} // namespace

Sprite* addMallFrame(Node* screen, const char* title, std::function<void()> onClose) {
    screen->addChild(LayerColor::create(kDialogVeil));
    Sprite* frame = addPicture(screen, "img_ui/shop/new/frame_1.png", uiScreenCentre() - Vec2(29, 20));
    const Size size = frame->getContentSize();
    addPicture(frame, title, {-36, size.height + 50}, kAtTopLeft);
    const ButtonLook close{
        .picture = "img_ui/shop/new/btn_close.png", .press = Press::tint, .anchor = kAtTopRight, .sound = kBackSound};
    addButton(frame, "close", close, {size.width + 100, size.height + 40}, std::move(onClose));
    return frame;
}

TabBar* addMallTabs(Sprite* frame, std::function<void(int)> onChosen) {
    // Each further tab lies 62 below the one before.
    const TabLook look{.picture = kTabPicture,
                       .chosenPicture = "img_ui/shop/new/btn1_selected.png",
                       .step = {0, -62},
                       .sound = kTabSound};
    TabBar* tabs = TabBar::create(look, std::move(onChosen));
    const Vec2 half = middleOf(uiPicture(kTabPicture));
    // Half a tab picture turns the corner at 768, 420 into the picture's middle.
    tabs->setPosition({768 + half.x, 420 - half.y});
    // Order 1 keeps the tabs above content added to the frame later at order 0.
    frame->addChild(tabs, 1);
    return tabs;
}
