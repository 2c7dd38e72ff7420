// The stage selection's sweeps.
#include "screens/campaign/WarSelectLayer.h"

#include "screens/campaign/Sweeps.h"
#include "screens/campaign/WarSelectMap.h"

void WarSelectLayer::SendNetRequest(int warId) {
    sendSweep(this, warId, kStageSelectionSweeps, [this] {
        // The sweep changes the marks of the day, so the standing map is refreshed instead of
        // being built again. There may be no map.
        if (chapterMap) chapterMap->reloadItems();
        closeSweepScreen();
    });
}

// The list is read through the pointer at once, so it must not be null.
void WarSelectLayer::SendSweepNetRequest(std::vector<int>* warIds) {
    sendBatchSweep(this, *warIds, kStageSelectionSweeps, [this] {
        RunFunction(1);
        closeSweepScreen();
    });
}

// After a refusal the player may have closed it himself.
void WarSelectLayer::closeSweepScreen() {
    if (Node* screen = sweepScreen.get()) screen->removeFromParent();
    sweepScreen = nullptr;
}

void WarSelectLayer::SendSweepDataRequest() { openIdleSweep(this, mode); }
