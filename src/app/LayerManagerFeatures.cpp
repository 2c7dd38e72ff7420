#include "core/ChessApplication.h"
#include "core/LayerManager.h"
#include "model/History.h"
#include "model/PlayerInfo.h"
#include "model/TrialData.h"
#include "net/GetNetDateTool.h"
#include "screens/achievements/AchievementTableView.h"
#include "screens/campaign/DailyElemLayer.h"
#include "screens/campaign/WarSelectLayer.h"
#include "screens/general_detail/ActorDetailsLayer.h"
#include "screens/roster/ActorListLayer.h"
#include "screens/shops/AllShopLayer.h"
#include "screens/treasure_strengthening/TreasureFunLayer.h"

namespace {

constexpr int kNoWar = -1;
constexpr int kRosterMode = 3;
constexpr int kFirstGeneral = 1;

// From the first number of the family on.
constexpr VxLayer kFirstActorLayer = 16;
constexpr int kActorPages[] = {3, 2, 1, 4};
constexpr VxLayer kFirstTreasureLayer = 20;
constexpr int kTreasureMenus[] = {0, 2, 3, 1, 5, 7};
constexpr VxLayer kFirstMallLayer = 26;
constexpr int kMallTabs[] = {4, 1, 2, 3, 5};

template <size_t Count>
int valueOf(const int (&values)[Count], VxLayer id, VxLayer first) {
    const auto place = static_cast<size_t>(id - first);
    return id >= first && place < Count ? values[place] : values[0];
}

bool open(Layer* layer) {
    if (layer) ChessApplication::getInstance()->AddFunctionLayer(layer);
    return layer != nullptr;
}

} // namespace

void LayerManager::createLayer(VxLayer id) {
    switch (id) {
    case 1:
    case 2: return createWarSelectLayer();
    case 3:
    case 4:
    case 5:
    case 6:
    case 7: return createDailyLayer();
    case 8: return createPVPLayer();
    case 9: return createExpeditionLayer();
    case 10: return createTrailLayer();
    case 11: return createCityBattleLayer();
    case 12: return createDianFengShopLayer();
    case 13: return createDailyShopLayer();
    case 14: return createCityBattleShopLayer();
    case 15: return createGuildShopLayer();
    case 16:
    case 17:
    case 18:
    case 19: return createActorLayer(id);
    case 20:
    case 21:
    case 22:
    case 23:
    case 24:
    case 25: return createTreasureLayer(id);
    case 26:
    case 27:
    case 28:
    case 29:
    case 30: return createShoppingMallLayer(id);
    case 31: return createAchievementLayer();
    case 32: return createGuildLayer();
    case 33: return createGoogleEnterLayer();
    case 34: return createTargetSystemLayer();
    case 35: return createYellowSkyMainLayer();
    }
}

void LayerManager::createWarSelectLayer() { open(WarSelectLayer::create(kNoWar)); }

void LayerManager::createDailyLayer() { open(createRef<DailyElemLayer>()); }

void LayerManager::createPVPLayer() {
    const bool glorious = history->playerInfo && history->playerInfo->getGloryIsOpen();
    if (glorious)
        GetNetDateTool::getInstance()->sendCurPvpRequest();
    else
        GetNetDateTool::getInstance()->sendPvpRequest(0);
}

void LayerManager::createExpeditionLayer() { GetNetDateTool::getInstance()->sendExpeditionRequestByTag(1); }

void LayerManager::createTrailLayer() { TrialData::getInstance()->SendNetRequest(); }

void LayerManager::createCityBattleLayer() { GetNetDateTool::getInstance()->sendDataWithGametoken("getMyCityInfo"); }

void LayerManager::createDianFengShopLayer() { GetNetDateTool::getInstance()->SendDianFengShopNetRequest(); }

void LayerManager::createDailyShopLayer() { GetNetDateTool::getInstance()->sendDayShopRequest(); }

void LayerManager::createCityBattleShopLayer() { open(AllShopLayer::create(kCityShop)); }

void LayerManager::createGuildShopLayer() { GetNetDateTool::getInstance()->sendGuildShopRequest(); }

void LayerManager::createActorLayer(VxLayer id) {
    ActorListLayer* roster = ActorListLayer::create(kRosterMode, true, 0);
    if (!open(roster)) return;
    ActorDetailsLayer* details = ActorDetailsLayer::create(kFirstGeneral, roster, roster->getFavourites(), false, kRosterMode);
    if (open(details)) details->updateCurScenesShow(valueOf(kActorPages, id, kFirstActorLayer));
}

void LayerManager::createTreasureLayer(VxLayer id) {
    auto* workshop = createRef<TreasureFunLayer>();
    if (open(workshop)) workshop->setStrengthMenuState(valueOf(kTreasureMenus, id, kFirstTreasureLayer));
}

void LayerManager::createShoppingMallLayer(VxLayer id) {
    GetNetDateTool::getInstance()->sendShoppingMallRequest(valueOf(kMallTabs, id, kFirstMallLayer), nullptr);
}

void LayerManager::createAchievementLayer() { open(AchievementTableView::create()); }

void LayerManager::createGuildLayer() { GetNetDateTool::getInstance()->sendUnionRequest(false, false); }

void LayerManager::createTargetSystemLayer() { GetNetDateTool::getInstance()->sendTargetDataOpenRequest(); }

void LayerManager::createYellowSkyMainLayer() { GetNetDateTool::getInstance()->sendYellowSkyRequest(); }
