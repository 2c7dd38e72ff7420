/*
 * Puts a yes-or-no question and reports the choice to the opener. The texts are set once, when the
 * dialog opens, from the free sweeps or, if there are none, from the tickets. Both buttons end in
 * closeWith(), which answers first and then removes the dialog.
 */
#include "screens/campaign/SweepPromptLayer.h"

#include "screens/campaign/SweepDialogParts.h"
#include "screens/campaign/Sweeps.h"
#include "ui/goods/TicketPanel.h"

bool SweepPromptLayer::init(EventDelegate* opener) {
    if (!YxLayer::init()) return false;
    delegate = opener;
    addSweepVeil(this);
    Sprite* background = addPicture(this, "img_ui/actor_info/bg51.png", uiScreenCentre());
    const float middle = middleOf(background).x;
    addPicture(background, "img_ui/event/text6.png", {middle, background->getContentSize().height - 42});
    const int free = freeSweepsLeft();
    addLabel(background, LL(free > 0 ? "qqrsymftf" : "qqrsytfjtf"), {.size = 20}, {middle, 208});
    addTicketPanel(background, free > 0 ? std::string(LF("benrishengyudci", free)) : ticketsOwnedText());
    addButton(background, "cancel", quietButton("img_ui/text/text35.png"), {middle - 96, 58},
              [this] { clickCancleMenu(); });
    addButton(background, "sure", mainButton("img_ui/text/text32.png"), {middle + 96, 58}, [this] { clickSureMenu(); });
    closeOnTapOutside(this, background, [this] { removeFromParent(); });
    return true;
}

void SweepPromptLayer::clickSureMenu() {
    // Counted again at the tap, free sweeps and tickets together. With none left the dialog stays
    // open and the opener hears nothing.
    if (sweepsLeft() < 1) return toast(LL("taofajuanbuzu"));
    closeWith(kSweepConfirmed);
}

void SweepPromptLayer::clickCancleMenu() { closeWith(kSweepDeclined); }

void SweepPromptLayer::closeWith(int answer) {
    // The opener may remove this dialog while it handles the answer; the reference keeps it alive
    // until removeFromParent() is done.
    const RefPtr<Node> alive(this);
    if (EventDelegate* opener = delegate.get()) opener->updateRTDate(answer);
    removeFromParent();
}
