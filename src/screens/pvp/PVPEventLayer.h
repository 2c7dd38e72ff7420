// Placeholder
#pragma once

class EventDelegate;

// Hands what a room's server pushes during a battle to the battle screen.
class PVPEventLayer : public Layer {
public:
    static PVPEventLayer* create(EventDelegate*) { return createRef<PVPEventLayer>(); }
};
