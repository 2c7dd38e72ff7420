#pragma once

#include "core/YxLayer.h"

class ServerElem;

// The servers in rows of two, as they stood when the list opened. Tells its opener the
// server that was tapped.
class ServerPrecinctTableView : public YxLayer, public TableViewDelegate, public TableViewDataSource {
public:
    static ServerPrecinctTableView* create(EventDelegate* opener) { return createRef<ServerPrecinctTableView>(opener); }
    const char* className() const override { return "ServerPrecinctTableView"; }
    using YxLayer::init;
    bool init(EventDelegate* opener);

    // By place in the list, from 0; null past its end.
    ServerElem* getElemByIndex(int place) const;
    void callbackCell(int place);
    bool hasServerAt(const Touch* touch) const;

    long numberOfCellsInTableView(TableView*) override { return rowCount; }
    Size tableCellSizeForIndex(TableView*, long) override;
    TableViewCell* tableCellAtIndex(TableView* table, long row) override;

private:
    void initDataElem();

    Weak<EventDelegate> opener;
    std::map<int, ServerElem*> servers; // ServerTool's
    int rowCount = 0;
    TableView* table = nullptr;
};
