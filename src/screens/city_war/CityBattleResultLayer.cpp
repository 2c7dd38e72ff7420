#include "screens/city_war/CityBattleResultLayer.h"

#include "net/GetNetDateTool.h"

namespace {

constexpr int kWon = 1;

} // namespace

bool CityBattleResultLayer::init() {
    if (!FightOverlay::init()) return false;
    showFighting();
    listenTo("CityBattleResultLayer_removeLayer", [this](EventCustom*) { giveUp(); });
    return true;
}

void CityBattleResultLayer::playResult(int status) {
    showOutcome(status == kWon, [] { GetNetDateTool::getInstance()->sendBattleRecordsRequest(); });
}

// Back to the strongpoint, as it stands now.
void CityBattleResultLayer::giveUp() {
    const RefPtr<Node> alive(this);
    for (const char* event : {"ActorListLayer_delete_myself", "CityBattleMainLayer_OpenCityInfo"})
        Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(event);
    removeFromParent();
}
