#pragma once

#include "net/RoomEvents.h"
#include "screens/rooms/RoomCodeLayer.h"

// Asks for the password of a locked room. Only the relay knows it: the pop-up closes when the
// player has been let in.
class PVPPasswordLayer : public RoomCodeLayer {
public:
    static PVPPasswordLayer* create(const std::string& roomId) { return createRef<PVPPasswordLayer>(roomId); }
    const char* className() const override { return "PVPPasswordLayer"; }
    using RoomCodeLayer::init;
    bool init(const std::string& id);

private:
    void confirmed(const std::string& code) override;

    std::string roomId;
    RoomEvents events{{"joinPVPRoom"}, [this](const std::string&, const Json::Value&) { removeFromParent(); }};
};
