// Screens to which the tasks of several lists lead.
#pragma once

class ActorListLayer;

ActorListLayer* openRoster();
// The roster, and over it the first general's details.
void openGeneralPage(int page);

struct WorkshopPlace {
    bool strengthens = false; // on the strengthening tab, not the first
    std::optional<int> function{};
};
void openWorkshop(const WorkshopPlace& place);

void askForArena();
