#pragma once

#include "core/YxLayer.h"
#include "net/RoomEvents.h"

class EventDelegate;

// Hands what a room's relay pushes during a battle to the battle screen, with the code that it
// knows each message by. Every battle has one; it shows nothing and lets all touches pass.
class PVPEventLayer : public YxLayer {
public:
    static PVPEventLayer* create(EventDelegate* delegate) { return createRef<PVPEventLayer>(delegate); }
    const char* className() const override { return "PVPEventLayer"; }
    using YxLayer::init;
    bool init(EventDelegate* battle);

    void resetDelegate() { delegate = nullptr; }

private:
    void onEvent(const std::string& name, const Json::Value& message);

    EventDelegate* delegate = nullptr; // goes with the battle, as this layer does
    RoomEvents events{{"playVideo", "pvpWarSuccess", "battleClick", "leavePVPBattle", "autoPVPBattle", "countdownTime"},
                      [this](const std::string& name, const Json::Value& message) { onEvent(name, message); }};
};
