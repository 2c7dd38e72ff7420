/*
 * Shows one used account by its index in the owning list and passes a removal back to that list,
 * which holds the data.
 */
#include "screens/login/UserNameCell.h"

#include "core/ChessApplication.h"
#include "screens/login/PromptLayer.h"
#include "screens/login/UserNameTableView.h"
#include "ui/kit/Kit.h"

bool UserNameCell::init(UserNameTableView* owner) {
    list = owner;
    nameLabel = addLabel(this, "", {.size = 16}, {152, 22});
    addPicture(this, "img_ui/login/line2.png", {152, 4});
    addButton(this, "delete", {.picture = "img_ui/login/btn3.png", .press = Press::none, .sound = kSilent}, {282, 22},
              [this] { openScreen(PromptLayer::create(this)); });
    return true;
}

void UserNameCell::show(int index) {
    setName(Fmt("row%d", index));
    nameLabel->setString(list->getMapName(index).getName());
}

// The index is asked for now, since rows move up when one before them is removed.
void UserNameCell::removeTableViewCell() { list->RemoveTVCell(getIndex()); }
