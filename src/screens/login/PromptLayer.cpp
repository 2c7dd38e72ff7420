/*
 * Asks with two buttons; confirming makes the row in question remove itself, and either answer
 * closes the dialog.
 */
#include "screens/login/PromptLayer.h"

#include "core/ChessSound.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kDialogTag = 111;
constexpr int kDialogZ = 10;
constexpr float kButtonY = 30;

} // namespace

bool PromptLayer::init(UserNameCell* asked) {
    if (!YxLayer::init()) return false;
    // Held weakly, as the row may vanish while the question is open.
    row = asked;
    Sprite* dialog = addPicture(this, "img_ui/login/bg4.png", uiScreenCentre());
    dialog->setTag(kDialogTag);
    dialog->setLocalZOrder(kDialogZ);

    const auto add = [&](const char* name, const char* picture, float part, bool isConfirming) {
        addButton(dialog, name, {.picture = picture, .press = Press::none},
                  {dialog->getContentSize().width * part, kButtonY},
                  [this, isConfirming] { callbackClose(isConfirming); });
    };
    add("cancel", "img_ui/login/text7.png", 0.25f, false);
    add("confirm", "img_ui/login/text8.png", 0.75f, true);
    return true;
}

void PromptLayer::callbackClose(bool isConfirming) {
    // The answer is stored first, then the row goes, if it still exists. Removing the dialog comes
    // last because it may destroy it.
    setIsConfirm(isConfirming);
    if (isConfirmed && row) row->removeTableViewCell();
    removeFromParent();
}
