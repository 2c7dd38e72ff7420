#pragma once

#include "core/YxLayer.h"

class ServerPrecinctTableView;

// The list of game servers, over the logo and login screen. Tells its opener the server
// that was tapped, or by updateState() that none was, and closes. Which server is current
// is the opener's affair.
class ServerPrecinctLayer : public YxLayer {
public:
    static ServerPrecinctLayer* create(EventDelegate* opener) { return createRef<ServerPrecinctLayer>(opener); }
    const char* className() const override { return "ServerPrecinctLayer"; }
    using YxLayer::init;
    bool init(EventDelegate* opener);

    void updateRTDate(int serverId) override; // a server was tapped
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;

private:
    void initControl();
    void addLastServer();

    Sprite* panel = nullptr;
    ServerPrecinctTableView* list = nullptr;
    bool isCloseArmed = false; // the touch began on the panel, beside the servers
    Weak<EventDelegate> opener;
    std::map<std::string, Label*> namedLabels;
};
