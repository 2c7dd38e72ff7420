#pragma once

#include "ui/kit/ListLayer.h"

class ServerElem;

// The servers in rows of two, as they stood when the list opened. Tells its opener the
// server that was tapped.
class ServerPrecinctTableView : public ListLayer {
public:
    static ServerPrecinctTableView* create(EventDelegate* opener) { return createRef<ServerPrecinctTableView>(opener); }
    const char* className() const override { return "ServerPrecinctTableView"; }

    ServerPrecinctTableView() : ListLayer(false) {}
    using YxLayer::init;
    bool init(EventDelegate* opener);
    // By place in the list, from 0; null past its end.
    ServerElem* getElemByIndex(int place) const;

private:
    int itemCount() const override { return static_cast<int>(servers.size()); }
    ListCell* makeCell() override;
    void itemTapped(int place) override;

    Weak<EventDelegate> opener;
    std::map<int, ServerElem*> servers; // ServerTool's
};
