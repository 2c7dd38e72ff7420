#include "screens/login/ServerPrecinctTableViewCell.h"

#include "net/ServerElem.h"
#include "screens/login/ServerPrecinctTableView.h"
#include "screens/login/ServerStateWord.h"
#include "ui/kit/Kit.h"

bool ServerPrecinctTableViewCell::init(const ServerPrecinctTableView* owner) {
    list = owner;
    slot = addPicture(this, "img_ui/login/bg8.png", {150, 20});
    nameLabel = addLabel(slot, "", {.size = 20, .anchor = kAtLeft}, {25, 20});
    stateLabel = addLabel(slot, "", {.size = 20}, {263, 20});
    stateLabel->setColor(Color3B::GREEN);
    return true;
}

void ServerPrecinctTableViewCell::show(int place) {
    const ServerElem* server = list->getElemByIndex(place);
    slot->setVisible(server != nullptr);
    if (!server) return;
    nameLabel->setString(server->getName());
    showServerState(stateLabel, server->getState());
}

bool ServerPrecinctTableViewCell::takesTap(const Touch* touch) const {
    return slot->isVisible() && isTouched(slot, touch);
}
