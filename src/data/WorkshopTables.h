// Placeholder
// The treasure workshop.
#pragma once

#include "data/TableMap.h"

struct WorkshopTables {
    void getSpiritWill() {}
    void getNetTreasureCompose() {}
    void getEnchantListData() {}
    void getDrawingData() {}
    void loadTreasureMenu() {}
    void loadStrengthenMenu() {}
    void getTreasureLevelUp() {}
    void getTreasureCanLevel() {}
    void getTreasureComposeCost() {}
    void getArtifactProtectMenu() {}
    void getArtifactProtectData() {}
    void getCoinTicketData() {}
};
