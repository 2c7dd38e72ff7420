/*
 * Opens the feature screen that a layer number leads to. createLayer picks one create method for
 * the number; some of these build a layer at once and hang it into the application through open,
 * while the others only send a network request and build nothing here. Where the numbers of a
 * family differ in what they show, valueOf turns the place of the number in its family into a
 * page, menu or tab. Numbers without a case do nothing.
 */
#include "core/ChessApplication.h"
#include "core/LayerManager.h"
#include "data/GameIds.h"
#include "model/History.h"
#include "model/PlayerInfo.h"
#include "model/TrialData.h"
#include "net/GetNetDateTool.h"
#include "screens/achievements/AchievementTableView.h"
#include "screens/campaign/DailyElemLayer.h"
#include "screens/campaign/WarSelectLayer.h"
#include "screens/defence_wars/BossWithDefensiveLayer.h"
#include "screens/general_detail/ActorDetailsLayer.h"
#include "screens/roster/ActorListLayer.h"
#include "screens/shops/AllShopLayer.h"
#include "screens/shops/ShoppingMallData.h"
#include "screens/treasure_strengthening/TreasureFunLayer.h"

namespace {

constexpr int kNoWar = -1;
constexpr int kFirstGeneral = 1;

// Beyond the numbers of LinkedLayer. No building of the city leads there: the growing roads do.
constexpr VxLayer kAthletics = 36, kGate = 37;

// From the first number of the family on.
constexpr int kActorPages[] = {ActorDetailsLayer::kAscend, ActorDetailsLayer::kTrainingBooks,
                               ActorDetailsLayer::kEffects, ActorDetailsLayer::kJewels};
// The order follows the layer numbers, not the menu numbers: the id three past workshop opens menu
// 1.
constexpr int kTreasureMenus[] = {0, 2, 3, 1, 5, 7};
constexpr int kMallTabs[] = {kChestTab, kTopUpTab, kPackageTab, kGoldGoodsTab, kCardTab};

// Reads the entry at id - first. With kTreasureMenus, first + 1 gives 2 and first + 5 gives 7. An
// id below first or past the end gets the first entry, so no number reads outside the table.
template <size_t Count>
int valueOf(const int (&values)[Count], VxLayer id, VxLayer first) {
    const auto place = static_cast<size_t>(id - first);
    return id >= first && place < Count ? values[place] : values[0];
}

// Tells whether the layer exists, so that callers go on with it only after it was created and
// added.
bool open(Layer* layer) {
    if (layer) ChessApplication::getInstance()->AddFunctionLayer(layer);
    return layer != nullptr;
}

} // namespace

void LayerManager::createLayer(VxLayer id) {
    switch (id) {
    case LinkedLayer::wars:
    case 2: return createWarSelectLayer();
    case LinkedLayer::dailyWars:
    case 4:
    case 5:
    case 6:
    case 7: return createDailyLayer();
    case LinkedLayer::arena: return createPVPLayer();
    case LinkedLayer::journey: return createExpeditionLayer();
    case LinkedLayer::starTrial: return createTrailLayer();
    case LinkedLayer::cityWar: return createCityBattleLayer();
    case LinkedLayer::peakShop: return createDianFengShopLayer();
    case LinkedLayer::dayShop: return createDailyShopLayer();
    case LinkedLayer::cityShop: return createCityBattleShopLayer();
    case LinkedLayer::guildShop: return createGuildShopLayer();
    // valueOf counts from ascending, so these four numbers must stay consecutive and in the order
    // of kActorPages.
    case LinkedLayer::ascending:
    case LinkedLayer::trainingBooks:
    case LinkedLayer::effects:
    case LinkedLayer::jewels: return createActorLayer(id);
    case LinkedLayer::workshop:
    case 21:
    case 22:
    case 23:
    case 24:
    case 25: return createTreasureLayer(id);
    case LinkedLayer::mall:
    case 27:
    case 28:
    case 29:
    case 30: return createShoppingMallLayer(id);
    case LinkedLayer::achievements: return createAchievementLayer();
    case LinkedLayer::guild: return createGuildLayer();
    case 33: return createGoogleEnterLayer();
    case LinkedLayer::targets: return createTargetSystemLayer();
    case LinkedLayer::chapterEvent: return createYellowSkyMainLayer();
    case kAthletics: return GetNetDateTool::getInstance()->sendAthleticsRequest();
    // open answers a bool, which a void method cannot return, hence the separate return.
    case kGate: open(BossWithDefensiveLayer::create()); return;
    }
}

void LayerManager::createWarSelectLayer() { open(WarSelectLayer::create(kNoWar)); }

void LayerManager::createDailyLayer() { open(createRef<DailyElemLayer>()); }

void LayerManager::createPVPLayer() {
    // Without player data the glory counts as closed and the plain request goes out.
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

// Stacks two layers: the roster first, then the details, which are given the roster and its
// favourites. If the roster cannot be created, the details are not tried.
void LayerManager::createActorLayer(VxLayer id) {
    ActorListLayer* roster = ActorListLayer::create(kGeneralsRoster, true, 0);
    if (!open(roster)) return;
    ActorDetailsLayer* details =
        ActorDetailsLayer::create(kFirstGeneral, roster, roster->getFavourites(), false, kGeneralsRoster);
    // The page is switched only once the details hang in the application. An id two past ascending
    // shows kEffects.
    if (open(details)) details->updateCurScenesShow(valueOf(kActorPages, id, LinkedLayer::ascending));
}

void LayerManager::createTreasureLayer(VxLayer id) {
    auto* workshop = createRef<TreasureFunLayer>();
    if (open(workshop)) workshop->setStrengthMenuState(valueOf(kTreasureMenus, id, LinkedLayer::workshop));
}

void LayerManager::createShoppingMallLayer(VxLayer id) {
    // The tab goes out with the request, because no layer is built here whose tab could be set.
    GetNetDateTool::getInstance()->sendShoppingMallRequest(valueOf(kMallTabs, id, LinkedLayer::mall), nullptr);
}

void LayerManager::createAchievementLayer() { open(AchievementTableView::create()); }

void LayerManager::createGuildLayer() { GetNetDateTool::getInstance()->sendUnionRequest(false, false); }

void LayerManager::createTargetSystemLayer() { GetNetDateTool::getInstance()->sendTargetDataOpenRequest(); }

void LayerManager::createYellowSkyMainLayer() { GetNetDateTool::getInstance()->sendYellowSkyRequest(); }
