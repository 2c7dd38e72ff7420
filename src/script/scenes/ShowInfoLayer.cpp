/*
 * Puts a text into a paged label on a picture at the bottom edge. A touch turns the page as it
 * goes down; once turnPage() reports that there is nothing left to turn, lifting that same touch
 * tells the opener and removes the layer.
 */
#include "script/scenes/ShowInfoLayer.h"

#include "ui/kit/Kit.h"
#include "ui/kit/PagedText.h"

namespace {

constexpr Size kWindow{630, 78};
constexpr float kWindowBottom = 3;
constexpr float kAboveEdge = 8;
constexpr int kLineHeight = 26;

} // namespace

bool ShowInfoLayer::init(std::string text, EventDelegate* opener, int tag) {
    if (!YxLayer::init()) return false;
    delegate = opener;
    setTag(tag);
    Sprite* const box =
        addPicture(this, "img_ui/guide/r_bg2.png", {std::floor(uiScreenCentre().x), kAboveEdge}, kAtBottom);
    const Vec2 corner{middleOf(box).x - kWindow.width / 2, kWindowBottom};
    textLabel = uiAdd(box, PagedText::create(kWindow, kLineHeight), corner, kAtBottomLeft);
    textLabel->setText(text);
    return true;
}

bool ShowInfoLayer::onTouchBegan(Touch*, Event*) {
    playSound(0);
    // Decided anew at every touch down, so the touch that brings up the last page does not also
    // close the layer when it lifts.
    closeArmed = !textLabel->turnPage();
    return true;
}

void ShowInfoLayer::onTouchEnded(Touch*, Event*) {
    if (!closeArmed) return;
    const RefPtr<Node> alive(this); // the opener may close it first
    if (delegate) delegate->ChildCloseLayer(0);
    removeFromParent();
}
