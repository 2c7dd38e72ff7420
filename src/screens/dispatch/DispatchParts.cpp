/*
 * Supplies the common look of the dispatch buttons and an arrow that watches a scrolling list.
 */
#include "screens/dispatch/DispatchParts.h"

namespace {

constexpr float kMargin = 10; // of the list that may be hidden without a hint

} // namespace

ButtonLook dispatchButton(const char* captionKey) {
    return {.picture = "img_ui/dispatch/batton1_1.png",
            .pressedPicture = "img_ui/dispatch/batton1_2.png",
            .caption = LL(captionKey),
            .text = {.size = 16, .color = {254, 254, 254}},
            .anchor = kAtTop};
}

DownArrow* DownArrow::add(Node* parent, const ScrollView* list, const Vec2& place) {
    auto* arrow = createRef<DownArrow>();
    arrow->list = list;
    uiSetPicture(uiAdd(parent, arrow, place), "img_ui/dispatch/task_bg3.png");
    arrow->schedule(&DownArrow::follow, 0);
    return arrow;
}

// Runs every frame. The offset is negative while content lies below the view and 0 at the end: at
// -25 the arrow shows, at -10 it is hidden. The list must live as long as the arrow.
void DownArrow::follow(float) { setVisible(list->getContentOffset().y < -kMargin); }
