// Placeholder
#pragma once

#include "screens/treasure_making/Workshop.h"
#include "screens/treasure_making/WorkshopPane.h"

// Refines an artifact to its next rank, on either page.
class ArtificePane : public WorkshopPane {
public:
    static ArtificePane* create(WorkshopPage* page) { return createRef<ArtificePane>(page, kArtificeFunction); }
    const char* className() const override { return "ArtificePane"; }

private:
    void initElemShow() override { slot = addTreasureSlot(this, {283, 281}); }
    void refreshShow() override { showInSlot(slot, chosenTreasure()); }

    TreasureBoxSprite* slot = nullptr;
};
