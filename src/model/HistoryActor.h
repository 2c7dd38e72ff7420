// Placeholder
// One general.
#pragma once

class HistoryActor {
public:
    void init(int actorId) { this->actorId = static_cast<unsigned short>(actorId); }

    unsigned short actorId = 0;
    short sourceHeroId = -1;
    short copyId = -1;
    int pvpCopyActorId = 0;
};
