#pragma once

#include "screens/rooms/RoomCodeLayer.h"

// Asks the relay for a room by its number. The list shows what it answers.
class PVPFindLayer : public RoomCodeLayer {
public:
    static PVPFindLayer* create() { return createRef<PVPFindLayer>(); }
    const char* className() const override { return "PVPFindLayer"; }
    bool init() override;

private:
    void confirmed(const std::string& code) override;
};
