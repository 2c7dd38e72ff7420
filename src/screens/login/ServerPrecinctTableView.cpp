#include "screens/login/ServerPrecinctTableView.h"

#include "net/ServerTool.h"
#include "screens/login/ServerPrecinctTableViewCell.h"

namespace {

const Size kViewSize{690, 200};
const Size kRowSize{690, 40};
const Vec2 kViewPlace{-320, -120};

} // namespace

bool ServerPrecinctTableView::init(EventDelegate* delegate) {
    if (!Layer::init()) return false;
    opener = delegate;
    setSwallow(false);
    initDataElem();
    table = TableView::create(this, kViewSize);
    table->setDirection(ScrollView::Direction::VERTICAL);
    table->setPosition(kViewPlace);
    table->setDelegate(this);
    table->setVerticalFillOrder(TableView::VerticalFillOrder::TOP_DOWN);
    table->setTouchEnabled(static_cast<float>(rowCount) * kRowSize.height >
                           kViewSize.height); // nothing to scroll otherwise
    addChild(table);
    return true;
}

void ServerPrecinctTableView::initDataElem() {
    servers = ServerTool::getInstance()->getServerList();
    rowCount = static_cast<int>(servers.size() + 1) / 2;
}

ServerElem* ServerPrecinctTableView::getElemByIndex(int place) const {
    const auto found = servers.find(place);
    return found == servers.end() ? nullptr : found->second;
}

void ServerPrecinctTableView::callbackCell(int place) {
    const ServerElem* server = getElemByIndex(place);
    EventDelegate* waiting = opener;
    if (server && waiting) waiting->updateRTDate(server->getIndex());
}

bool ServerPrecinctTableView::hasServerAt(const Touch* touch) const {
    if (!table->opensTouchesAt(touch->getLocation())) return false;
    for (int row = 0; row < rowCount; ++row) {
        const auto* cell = dynamic_cast<ServerPrecinctTableViewCell*>(table->cellAtIndex(row));
        if (cell && cell->halfAt(touch) != ServerPrecinctTableViewCell::kNone) return true;
    }
    return false;
}

Size ServerPrecinctTableView::tableCellSizeForIndex(TableView*, long) { return kRowSize; }

TableViewCell* ServerPrecinctTableView::tableCellAtIndex(TableView* view, long index) {
    const int row = static_cast<int>(index);
    if (auto* used = dynamic_cast<ServerPrecinctTableViewCell*>(view->dequeueCell())) {
        used->UpDateCell(row);
        return used;
    }
    ServerPrecinctTableViewCell* cell = ServerPrecinctTableViewCell::create(this, row);
    cell->setTag(row);
    return cell;
}
