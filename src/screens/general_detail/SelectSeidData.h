#pragma once

#include "data/HeroEffectTables.h"

// One place of the effect chooser's grid.
struct SelectSeidData {
    ActorOpenSeid opening; // all 0 on the place of a vice general who is missing
    int actorId = 0;       // whose effect it is
    int typePoint = 0;     // its place among his own effects, from 1; 0 for one of the class
    int viceGroup = 0;     // the vice general's slot; 0 for the general's own and his class's
    int equipSlot = 0;     // where it sits now, or 0
    bool isLocked = false;
    bool isPurchased = false;

    bool isExclusive() const { return typePoint > 0 || viceGroup > 0; }
    bool isOnly() const { return typePoint > 0 && opening.unique >= 1; }
    bool costsSilver() const;
    int price() const { return isPurchased ? 0 : opening.consume; }
};

// What can go into one slot of a general: his own effects, his class's, and for a main general
// those of his vice generals.
class SelectSeidList {
public:
    static constexpr int kColumns = 4;

    SelectSeidList() = default;
    // shownSeid: the effect that the slot shows now.
    SelectSeidList(int generalId, int slotPos, int shownSeid);

    // Places count from 0. Null where the grid has a gap.
    const SelectSeidData* at(int place) const;
    int rowCount() const { return (static_cast<int>(entries.size()) + kColumns - 1) / kColumns; }
    // That of the slot's effect, else the first; negative when there is nothing to choose.
    int getOldPlace() const { return oldPlace; }
    // Why it cannot go into the slot; empty when it can.
    std::string refusalOf(const SelectSeidData& entry) const;

private:
    void addEffectsOf(const RecordMap<ActorOpenSeid>& openings, int ownerId, bool areOwn, int viceGroup);
    void addViceGroups();
    bool isLentBeyondReach(const SelectSeidData& entry) const;
    void noteUse(SelectSeidData& entry);

    int generalId = 0;
    int slotPos = 0;
    int preselectSeid = 0;
    int nextPlace = 0;
    int oldPlace = -1;
    int assistStep = 0;
    std::map<int, SelectSeidData> entries;
    std::map<int, int> placedSlots; // of a main general: effect to slot
    std::set<int> usedServants;     // whose effects are placed
    std::set<int> usedTypePoints;
};
