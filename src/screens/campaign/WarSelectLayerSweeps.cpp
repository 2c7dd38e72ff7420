// Placeholder
// The stage selection's sweeps.
#include "screens/campaign/WarSelectLayer.h"

void WarSelectLayer::SendNetRequest(int /*warId*/) {}

void WarSelectLayer::SendSweepNetRequest(std::vector<int>* /*warIds*/) {}

void WarSelectLayer::SendSweepDataRequest() {}
