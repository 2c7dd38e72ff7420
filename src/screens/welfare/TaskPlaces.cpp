#include "screens/welfare/TaskPlaces.h"

#include "model/History.h"
#include "model/PlayerInfo.h"
#include "net/GetNetDateTool.h"
#include "screens/campaign/ArmsChallengeLayer.h"
#include "screens/general_growth/HeroPedigreeTableView.h"
#include "screens/roster/ActorListLayer.h"
#include "screens/treasure_strengthening/TreasureFunLayer.h"

namespace {

enum TaskKind {
    kArena = 2,
    kBooks,
    kDailyBattles,
    kAscending,
    kGear,
    kAthletics,
    kGuildGift,
    kGuildTask,
    kMall,
    kCityWar,
    kCasting,
    kRefining,
    kStrengthening,
    kPedigree,
    kGenerals,
};

} // namespace

void goToTaskPlace(int kind) {
    GetNetDateTool* server = GetNetDateTool::getInstance();
    switch (kind) {
    case kArena: return history->playerInfo->getGloryIsOpen() ? server->sendCurPvpRequest() : server->sendPvpRequest(0);
    case kBooks:
    case kAscending:
    case kGear:
    case kGenerals:
        history->battleType = 0; // the roster would pick a team for whatever was fought last
        openScreen(ActorListLayer::create(3, true, 0));
        break;
    case kDailyBattles: openScreen(createRef<ArmsChallengeLayer>()); break;
    case kAthletics: return server->sendAthleticsRequest();
    case kGuildGift:
    case kGuildTask: return server->sendUnionRequest(false, false);
    case kMall: return server->sendShoppingMallRequest(1, nullptr);
    case kCityWar: return server->sendDataWithGametoken("getMyCityInfo");
    case kCasting:
    case kRefining:
    case kStrengthening: openScreen(createRef<TreasureFunLayer>()); break;
    case kPedigree: openScreen(HeroPedigreeTableView::create()); break;
    default: break;
    }
}
