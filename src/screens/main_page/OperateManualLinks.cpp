/*
 * Turns the numbers that the tables give to tasks and ways into screens. Some targets are opened
 * directly, others by a request sent through GetNetDateTool. followTaskLink tries the ranges of
 * kinds first, then the workshop table, then the single kinds. followWayLink first checks the
 * lord's level and VIP rank, and its result tells the caller whether the guide may close.
 */
#include "screens/main_page/OperateManualLinks.h"

#include "model/PlayerInfo.h"
#include "model/TrialData.h"
#include "net/GetNetDateTool.h"
#include "screens/campaign/ArmsChallengeLayer.h"
#include "screens/campaign/DailyBattleLayer.h"
#include "screens/campaign/WarSelectLayer.h"
#include "screens/defence_wars/BossWithDefensiveLayer.h"
#include "screens/general_growth/HeroPedigreeTableView.h"
#include "screens/items/NewBookListLayer.h"
#include "screens/main_page/ScreenLinks.h"
#include "screens/posts/GameInteriorLayer.h"
#include "screens/posts/PositionMainLayer.h"
#include "screens/story_hall/RomanceTableView.h"
#include "ui/kit/Kit.h"

namespace {

// These are values of a task's taskType and must agree with the tables. Kinds 18 to 22 and 37 to
// 42 are absent here because kWorkshopLinks holds them.
enum TaskLink {
    kToCampaign = 1,
    kToPlayerPanel = 2,
    kToFirstDailyMap = 3, // these are the maps' kinds too
    kToLastDailyMap = 5,
    kToPedigrees = 7,
    kToHandbook = 8,
    kToFirstGeneralPage = 10,
    kToLastGeneralPage = 15,
    kToInterior = 16,
    kToStoryHall = 17,
    kToExpedition = 23,
    kToArena = 24,
    kToArenaShop = 25,
    kToGuild = 26,
    kToTrial = 30,
    kToAthletics = 31,
    kToCityWar = 32,
    kToPosts = 33,
    kToBossWar = 34,
    kToDefensiveWar = 35,
};

// Ids of ways, a numbering apart from TaskLink. Those from 1 to 6 are passed on unchanged in the
// mall request.
enum WayLink { kFirstMallTab = 1, kLastMallTab = 6, kByVipShop = 7, kByArena = 8 };
constexpr int kLeastVip = 5;

// Each kind gives the tab and then the function to set on it. Kind 18 stays on the first tab with
// function 6, while kind 19 goes to the strengthening tab and sets no function.
const std::map<int, WorkshopPlace> kWorkshopLinks = {
    {18, {false, 6}}, {19, {true, {}}}, {20, {true, 4}}, {21, {true, 5}}, {22, {true, 6}}, {37, {false, 5}},
    {38, {false, 2}}, {39, {false, 4}}, {40, {true, 7}}, {41, {true, 3}}, {42, {true, 2}},
};

// The challenge screen is opened first so that the map lies over it.
void openDailyMap(int mapKind) {
    openScreen(createRef<ArmsChallengeLayer>());
    openScreen(DailyBattleLayer::create(mapKind, kNoWarId));
}

} // namespace

void followTaskLink(int kind) {
    if (kind >= kToFirstDailyMap && kind <= kToLastDailyMap) return openDailyMap(kind);
    // Kinds 10 to 15 become pages 0 to 5, so kind 12 opens page 2.
    if (kind >= kToFirstGeneralPage && kind <= kToLastGeneralPage) return openGeneralPage(kind - kToFirstGeneralPage);
    if (const auto place = kWorkshopLinks.find(kind); place != kWorkshopLinks.end()) return openWorkshop(place->second);

    GetNetDateTool* net = GetNetDateTool::getInstance();
    switch (kind) {
    case kToCampaign: return openScreen(WarSelectLayer::create(kNoWarId));
    case kToPlayerPanel: return history->updateMoneyShow("OpenPlayerLayer");
    case kToPedigrees: return openScreen(HeroPedigreeTableView::create());
    case kToHandbook: return openScreen(createRef<NewBookListLayer>());
    case kToInterior: return openScreen(createRef<GameInteriorLayer>());
    case kToStoryHall: return openScreen(RomanceTableView::create());
    case kToExpedition: return net->sendExpeditionRequest();
    case kToArena: return askForArena();
    case kToArenaShop: return net->SendDianFengShopNetRequest();
    case kToGuild: return net->sendUnionRequest(false, false);
    case kToTrial: return TrialData::getInstance()->SendNetRequest();
    case kToAthletics: return net->sendAthleticsRequest();
    case kToCityWar: return net->sendDataWithGametoken("getMyCityInfo");
    case kToPosts: return openScreen(PositionMainLayer::create(nullptr));
    // The screen is opened before its data is asked for, here and for the defensive war.
    case kToBossWar: openScreen(BossWithDefensiveLayer::create()); return net->sendBossWarRequest();
    case kToDefensiveWar:
        openScreen(BossWithDefensiveLayer::create());
        return net->sendDefensiveBattleMapRequest(false);
    default: return;
    }
}

bool followWayLink(const GetGoodTypeDate& way) {
    // The level named is itself enough: a way with lv 20 is refused at 19 and open at 20. Both
    // checks come before any request, so a refusal sends nothing.
    if (history->getMasterLv() < way.lv) {
        toast(Fmt(LL("junzhudengjidyishang"), way.lv));
        return false;
    }
    if (way.id == kByVipShop && history->playerInfo->getVIP() < kLeastVip) {
        toast(Fmt(LL("vipkaiqi"), kLeastVip));
        return false;
    }
    GetNetDateTool* net = GetNetDateTool::getInstance();
    // The ids 1 to 6, 7 and 8 do not overlap, so at most one of these requests is sent.
    if (way.id >= kFirstMallTab && way.id <= kLastMallTab) net->sendShoppingMallRequest(way.id, nullptr);
    if (way.id == kByVipShop) net->sendVipShopRequest();
    if (way.id == kByArena) askForArena();
    return true;
}
