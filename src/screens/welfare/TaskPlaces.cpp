#include "screens/welfare/TaskPlaces.h"

#include "net/GetNetDateTool.h"
#include "screens/campaign/ArmsChallengeLayer.h"
#include "screens/campaign/DailyElemLayer.h"
#include "screens/general_detail/ActorDetailsLayer.h"
#include "screens/general_growth/HeroPedigreeTableView.h"
#include "screens/main_page/ScreenLinks.h"
#include "screens/shops/ShoppingMallData.h"

namespace {

using Place = std::function<void()>;
using Places = std::map<int, Place>;

enum WorkshopFunction { kStrengthen = 1, kCompose, kCast, kRefine = 5 };

GetNetDateTool* net() { return GetNetDateTool::getInstance(); }

void roster() { openRoster(); }
void guild() { net()->sendUnionRequest(false, false); }
Place generalPage(int page) {
    return [page] { openGeneralPage(page); };
}
Place workshop(const WorkshopPlace& place = {}) {
    return [place] { openWorkshop(place); };
}
Place mall(int tab) {
    return [tab] { net()->sendShoppingMallRequest(tab, nullptr); };
}

void follow(const Places& places, int type) {
    if (const auto place = places.find(type); place != places.end()) place->second();
}

} // namespace

void goToTaskPlace(int type) {
    static const Places kPlaces{
        {2, askForArena},
        {3, roster},
        {4, [] { openScreen(createRef<ArmsChallengeLayer>()); }},
        {5, roster},
        {6, roster},
        {7, [] { net()->sendAthleticsRequest(); }},
        {8, guild},
        {9, guild},
        {10, mall(kTopUpTab)},
        {11, [] { net()->sendDataWithGametoken("getMyCityInfo"); }},
        {12, workshop()},
        {13, workshop()},
        {14, workshop()},
        {15, [] { openScreen(HeroPedigreeTableView::create()); }},
        {16, roster},
    };
    follow(kPlaces, type);
}

void goToDailyTask(int type) {
    static const Places kPlaces{
        {2, askForArena},
        {3, generalPage(ActorDetailsLayer::kTrainingBooks)},
        {4, [] { openScreen(createRef<DailyElemLayer>()); }},
        {5, generalPage(ActorDetailsLayer::kAscend)},
        {6, generalPage(ActorDetailsLayer::kAscend)},
        {7, [] { net()->sendAthleticsRequest(); }},
        {8, guild},
        {9, guild},
        {10, mall(kChestTab)},
        {11, [] { net()->sendDataWithGametoken("getMyCityInfo"); }},
        {12, workshop({.function = kCast})},
        {13, workshop({.function = kRefine})},
        {14, workshop({.function = kStrengthen})},
        {15, roster},
        {16, generalPage(ActorDetailsLayer::kAscend)},
        {17, generalPage(ActorDetailsLayer::kJewels)},
        {18, [] { net()->sendDefensiveBattleMapRequest(false); }},
        {19, [] { net()->sendBossWarRequest(); }},
        {20, [] { net()->sendDayShopRequest(); }},
    };
    follow(kPlaces, type);
}

void goToBounty(int type) {
    static const Places kPlaces{
        {1, mall(kChestTab)},
        {2, generalPage(ActorDetailsLayer::kAscend)},
        {4, workshop({.function = kCompose})},
        {6, askForArena},
        {7, mall(kChestTab)},
        {8, workshop({.strengthens = true})},
        {9, generalPage(ActorDetailsLayer::kTrainingBooks)},
        {10, mall(kTopUpTab)},
        {11, generalPage(ActorDetailsLayer::kJewels)},
        {12, generalPage(ActorDetailsLayer::kAscend)},
        {13, workshop({.strengthens = true})},
        {14, workshop({.strengthens = true, .function = kCompose})},
    };
    follow(kPlaces, type);
}
