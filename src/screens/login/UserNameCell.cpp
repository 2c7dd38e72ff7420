#include "screens/login/UserNameCell.h"

#include "core/ChessApplication.h"
#include "screens/login/PromptLayer.h"
#include "screens/login/UserNameTableView.h"
#include "ui/kit/DialogParts.h"
#include "ui/kit/PictureButton.h"

bool UserNameCell::init(UserNameTableView* owner, int index) {
    if (!TableViewCell::init()) return false;
    list = owner;
    nameLabel = uiAdd(this, uiLabel("", 16, Color4B::WHITE), {152, 22});
    uiAdd(this, uiPicture("img_ui/login/line2.png"), {152, 4});
    MenuItemSprite* remove = MenuItemSprite::create(uiPicture("img_ui/login/btn3.png"), nullptr,
                                                    [this](Ref* button) { callbackPrompLayer(button); });
    remove->setName("delete");
    uiAddMenu(this, remove, {282, 22});
    UpDateCell(index);
    return true;
}

void UserNameCell::UpDateCell(int index) { nameLabel->setString(list->getMapName(index).getName()); }

void UserNameCell::callbackPrompLayer(Ref*) {
    ChessApplication::getInstance()->AddFunctionLayer(PromptLayer::create(this));
}

void UserNameCell::removeTableViewCell(Ref*) { list->RemoveTVCell(static_cast<int>(getIdx())); }
