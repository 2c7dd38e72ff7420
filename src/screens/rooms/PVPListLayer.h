#pragma once

#include "net/RoomEvents.h"

class PictureButton;
class PVPRoomTableView;

// The real-time rooms of this server, kept up to date by the relay: the player finds, opens,
// joins or watches one. The battle of a room begins here too, whatever lies above the list.
class PVPListLayer : public YxLayer {
public:
    // roomData: the answer that tells all rooms.
    static PVPListLayer* create(const Json::Value& roomData) { return createRef<PVPListLayer>(roomData); }
    const char* className() const override { return "PVPListLayer"; }
    using YxLayer::init;
    bool init(const Json::Value& roomData);

private:
    void addButtons(Node* panel);
    void onEvent(const std::string& name, const Json::Value& message);
    void showChoice(); // on the button that joins the selected room
    void joinSelected();
    void close();

    PVPRoomTableView* table = nullptr;
    PictureButton* joinButton = nullptr;
    RoomEvents events{{"createPVPRoom", "leftPVPRoom", "findPVPRoom", "startPvpBattle", "updatePVPRoom"},
                      [this](const std::string& name, const Json::Value& message) { onEvent(name, message); }};
};
