/*
 * Builds the shell that picker screens share: the veil, the window with its two panes, the closing
 * cross and the mark of selection. addPickerWindow returns the window, and the caller adds its
 * grid and details to that, then passes it to addPickerClose.
 */
#include "screens/items/PickerWindow.h"

#include "ui/kit/Kit.h"

namespace {

constexpr float kTitleDrop = 26, kCloseInset = 10;
// With the details at 2, the window's frame lies at 1 and the cross at 3; a grid added with the
// default order 0 goes under all three.
constexpr int kFrameOrder = kPickerDetailsOrder - 1, kCloseOrder = kPickerDetailsOrder + 1;

} // namespace

Sprite* addPickerWindow(Node* screen, const std::string& titlePicture) {
    screen->addChild(LayerColor::create(kDialogVeil));
    Sprite* window = addPicture(screen, "img_ui/bg/bg1.png", uiScreenCentre());
    const Size size = window->getContentSize();
    addPicture(window, "img_ui/bg/bg_frame2.png", middleOf(window))->setLocalZOrder(kFrameOrder);
    addPicture(window, "img_ui/bg/bg2.png", {0, size.height / 2}, kAtLeft);
    Sprite* strip = addPicture(window, "img_ui/bg/bg39.png", {kPickerPaneWidth, size.height}, kAtTopLeft);
    addLabel(strip, LL("xiangqing"), kPickerTitleLook, middleOf(strip));
    // Lies half the strip's height below the top edge, level with the strip's middle.
    addPicture(window, "img_ui/book_ui/cont_Shadow2.png", {size.width / 2, size.height - middleOf(strip).y});
    if (!titlePicture.empty()) addPicture(window, titlePicture, {kPickerPaneWidth / 2, size.height - kTitleDrop});
    return window;
}

void addPickerClose(Node* window, int sound, std::function<void()> close) {
    const Size size = window->getContentSize();
    const ButtonLook look{.picture = kCross, .press = Press::tint, .anchor = kAtTopRight, .sound = sound};
    addButton(window, "close", look, {size.width - kCloseInset, size.height - kCloseInset}, std::move(close))
        ->setLocalZOrder(kCloseOrder);
}

Sprite* addPickerSelection(Node* icon) {
    Sprite* frame = addCentred(icon, uiPicture("img_ui/actor_info/select_bg2.png"));
    frame->setVisible(false);
    return frame;
}
