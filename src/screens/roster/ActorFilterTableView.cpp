/*
 * Shows the filter's switches in a panel with a cancel and a confirm button. The selections go
 * into the cell, which alone holds the player's changes while the layer is open. Confirm passes
 * them to the screen, while cancel removes the layer and they are lost with it.
 */
#include "screens/roster/ActorFilterTableView.h"

#include "ui/kit/Kit.h"

bool ActorFilterTableView::init(EventDelegate* screen, RosterFilter selections) {
    if (!ListLayer::init()) return false;
    m_pDelegate = screen;
    cell = ActorFilterCell::create(selections);
    initElemShow();
    return true;
}

void ActorFilterTableView::initElemShow() {
    constexpr float kButtonInset = 266, kButtonY = 35;
    addChild(LayerColor::create(kDialogVeil));
    Sprite* panel = addPicture(this, "img_ui/actor_info/bg14.png", uiScreenCentre());
    addList(panel,
            {.view = {ActorFilterCell::kWidth, ActorFilterCell::kLeastHeight},
             .cell = {ActorFilterCell::kWidth, ActorFilterCell::height()}},
            {0, 82});
    // The view is 360 high, and the cell outgrows it only when the job classes need more than
    // three rows.
    scrollOnlyIfLonger();

    addButton(panel, "cancel",
              {.picture = "img_ui/actor_info/0_0007_btn6.png",
               .captionPicture = "img_ui/text/text13.png",
               .press = Press::tint,
               .sound = kCancelSound},
              {kButtonInset, kButtonY}, [this] { removeFromParent(); });
    addButton(panel, "confirm",
              {.picture = "img_ui/actor_info/0_0008_btn5.png",
               .captionPicture = "img_ui/text/text14.png",
               .press = Press::tint},
              {panel->getContentSize().width - kButtonInset, kButtonY}, [this] { confirm(); });
}

void ActorFilterTableView::confirm() {
    // Read before the layer is removed, since the cell may go with it. Without a delegate,
    // confirming merely closes the layer.
    if (m_pDelegate) m_pDelegate->updateRTDate(cell->getFilterCondition());
    removeFromParent();
}
