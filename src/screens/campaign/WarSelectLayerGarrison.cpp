// Placeholder
// The row of the chapter's garrison.
#include "screens/campaign/WarSelectLayer.h"

void WarSelectLayer::loadStation() {}

void WarSelectLayer::refreshStationList() {}

void WarSelectLayer::showStationChooseLayer(Button* /*slot*/) {}
