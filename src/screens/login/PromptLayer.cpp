#include "screens/login/PromptLayer.h"

#include "core/ChessSound.h"
#include "ui/kit/DialogParts.h"

namespace {

constexpr int kDialogTag = 111;
constexpr int kDialogZ = 10;
constexpr float kButtonY = 30;

} // namespace

bool PromptLayer::init(UserNameCell* asked) {
    if (!YxLayer::init()) return false;
    row = asked;
    Sprite* dialog = uiAdd(this, uiPicture("img_ui/login/bg4.png"), uiScreenCentre());
    dialog->setTag(kDialogTag);
    dialog->setLocalZOrder(kDialogZ);
    Menu* menu = Menu::create();
    dialog->addChild(menu);
    const auto add = [&](const char* name, const char* picture, float part, bool isConfirming) {
        MenuItemSprite* button = MenuItemSprite::create(uiPicture(picture), nullptr,
                                                        [this, isConfirming](Ref*) { callbackClose(isConfirming); });
        button->setName(name);
        uiAdd(menu, button, {dialog->getContentSize().width * part, kButtonY});
    };
    add("cancel", "img_ui/login/text7.png", 0.25f, false);
    add("confirm", "img_ui/login/text8.png", 0.75f, true);
    return true;
}

void PromptLayer::callbackClose(bool isConfirming) {
    PlayEffect(kClickSound);
    setIsConfirm(isConfirming);
    if (isConfirmed && row) row->removeTableViewCell(nullptr);
    removeFromParent();
}
