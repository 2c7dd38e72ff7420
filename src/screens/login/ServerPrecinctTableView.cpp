#include "screens/login/ServerPrecinctTableView.h"

#include "net/ServerTool.h"
#include "screens/login/ServerPrecinctTableViewCell.h"

namespace {

constexpr ListLook kList{.view = {690, 200}, .cell = {340, 40}, .columns = 2};
constexpr Vec2 kListPlace{-320, -120};

} // namespace

bool ServerPrecinctTableView::init(EventDelegate* delegate) {
    if (!Layer::init()) return false;
    opener = delegate;
    servers = ServerTool::getInstance()->getServerList();
    addList(this, kList, kListPlace);
    scrollOnlyIfLonger();
    return true;
}

ServerElem* ServerPrecinctTableView::getElemByIndex(int place) const {
    const auto found = servers.find(place);
    return found == servers.end() ? nullptr : found->second;
}

ListCell* ServerPrecinctTableView::makeCell() { return ServerPrecinctTableViewCell::create(this); }

void ServerPrecinctTableView::itemTapped(int place) {
    const ServerElem* server = getElemByIndex(place);
    EventDelegate* waiting = opener;
    if (server && waiting) waiting->updateRTDate(server->getIndex());
}
