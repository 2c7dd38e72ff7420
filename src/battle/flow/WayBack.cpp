/*
 * Chooses the screens that the player sees after a battle or a replay. After a battle, a wish to
 * fight again comes first; otherwise the main page opens, and then the screen of the mode that the
 * battle belonged to. A campaign battle is led back by the kind of its map, the others by their
 * row in kModes, whose functions open a screen or send a request. Advice tapped on the result
 * screen can take the place of that screen where the mode allows it. The battle type and the
 * advice are read from history before the battle is left.
 */
#include "battle/flow/WayBack.h"

#include "battle/flow/Armies.h"
#include "core/LayerManager.h"
#include "core/VxGameArchitecture.h"
#include "data/GameIds.h"
#include "model/BattleStart.h"
#include "model/LimitedLoopDataModel.h"
#include "model/TrialData.h"
#include "net/GetNetDateTool.h"
#include "net/PVPDataManager.h"
#include "screens/campaign/ArmsChallengeInfoLayer.h"
#include "screens/campaign/ArmsChallengeLayer.h"
#include "screens/campaign/DailyElemLayer.h"
#include "screens/campaign/DailyInfoLayer.h"
#include "screens/campaign/WarSelectLayer.h"
#include "screens/challenges/ThousandMilesWalkLayer.h"
#include "screens/city_war/CityBattleMainLayer.h"
#include "screens/event_wars/ActivitiesWarBaseData.h"
#include "screens/main_page/GameMainPage.h"
#include "screens/posts/GameInteriorLayer.h"
#include "screens/roster/ActorListLayer.h"
#include "screens/treasure_strengthening/TreasureFunLayer.h"

namespace {

// History::getFailString(): what the player has tapped on the result screen.
enum Advice { kThirdDetailPage = 1, kRoster, kFirstDetailPage, kSecondDetailPage, kInterior, kTreasures, kStages };

// NetMapName::maptype.
enum MapKind { kLastChapterKind = 2, kRepeatableKind = 5, kFirstStagesKind = 6, kSecondStagesKind = 7, kArmsKind = 9 };

// The position in this list is the route number that the journey screen is opened with, so the
// order matters.
constexpr int kJourneyMaps[] = {2001, 2002, 2003, 2004};

GetNetDateTool* requests() { return GetNetDateTool::getInstance(); }

void openFeature(VxLayer id) {
    // Without a layer manager nothing opens, and the player stays on the main page.
    if (auto* manager = VxGameArchitecture::MakeSureArchitecture()->getContainer().getInstance<LayerManager>())
        manager->createLayer(id);
}

void openMainPage() { openScreen(GameMainPage::create(false, true)); }
void openStages() { openScreen(WarSelectLayer::create(history->curWarId)); }

void openTreasures() {
    auto* workshop = createRef<TreasureFunLayer>();
    if (!workshop) return;
    workshop->setStrengthMenuState(1);
    openScreen(workshop);
}

// False when he has taken no advice.
bool followAdvice(int advice) {
    switch (advice) {
    case kThirdDetailPage: openFeature(LinkedLayer::ascending); return true;
    case kSecondDetailPage: openFeature(LinkedLayer::trainingBooks); return true;
    case kFirstDetailPage: openFeature(LinkedLayer::effects); return true;
    case kRoster: openScreen(ActorListLayer::create(kGeneralsRoster, true, 0)); return true;
    case kInterior: openScreen(createRef<GameInteriorLayer>()); return true;
    case kTreasures: openTreasures(); return true;
    // This covers 0 and also kStages, which returnToCampaign handles itself. In other modes
    // kStages therefore leads to the mode's own screen.
    default: return false;
    }
}

int kindOfMap(int mapId) {
    const NetMapName* map = vxData->m_mNetMapName[mapId];
    // An unknown map gives 0, which returnToCampaign treats like a chapter map and answers with
    // the stages.
    return map ? map->maptype : 0;
}

int kindOfCurrentMap() {
    const NetWarInfo* war = vxData->m_mNetWarInfo[history->curWarId];
    return war ? kindOfMap(war->mapid) : 0;
}

void openDailyStages() {
    // The kind is taken from the daily map and not from the current war. In both branches the list
    // opens before the details of the map.
    if (kindOfMap(history->dailyMapId) == kArmsKind) {
        openScreen(createRef<ArmsChallengeLayer>());
        openScreen(ArmsChallengeInfoLayer::create(history->dailyMapId));
    } else {
        openScreen(createRef<DailyElemLayer>());
        openScreen(DailyInfoLayer::create(history->dailyMapId));
    }
}

// Whatever he has been advised.
bool leadsToStages(int kind) { return kind == kFirstStagesKind || kind == kSecondStagesKind; }

void returnToCampaign(int advice) {
    const int kind = kindOfCurrentMap();
    // The order of the tests decides. A map of kind 6 leads to the stages even if the roster was
    // advised. One of kind 5 leads to the advised screen, to the stages on kStages, and to the
    // daily stages without advice.
    if (leadsToStages(kind)) return openStages();
    if (followAdvice(advice)) return;
    if (kind <= kLastChapterKind || advice == kStages) return openStages();
    openDailyStages();
}

bool holdsCurrentWar(const IntMap& wars) {
    return std::any_of(wars.begin(), wars.end(), [](const auto& war) { return war.second == history->curWarId; });
}

void returnToJourney() {
    // A war found under map 2003 gives route 2. A war found under none of them gives route 0, the
    // same as the first map.
    const int* route =
        std::ranges::find_if(kJourneyMaps, [](int mapId) { return holdsCurrentWar(vxData->m_mMapWarOrder[mapId]); });
    openScreen(
        ThousandMilesWalkLayer::create(route == std::end(kJourneyMaps) ? 0 : static_cast<int>(route - kJourneyMaps)));
}

void returnToArena() {
    // Missing player data count as glory that is not open.
    if (history->playerInfo && history->playerInfo->getGloryIsOpen())
        requests()->sendCurPvpRequeByNext();
    else
        requests()->sendPvpRequest(0);
}

// The records lie above the map, so they are asked for when that is there.
void returnToCityWar() {
    const auto open = [](const Json::Value& result) {
        openScreen(CityBattleMainLayer::create(result));
        requests()->sendBattleRecordsRequest();
    };
    ITools::getInstance()->call("getMyCityInfo", NetForm::ofPlayer(), Director::getInstance()->getRunningScene(), open);
}

template <LimitedLoopAcType activity>
void returnToMonthEvent() {
    // The activity is chosen before the request goes out. It is a template argument so that each
    // instance fits the plain function pointer in Mode.
    LimitedLoopDataModel::getInstance()->setShowBtn(activity);
    requests()->sendLimitedLoopRequest();
}

// The month event has sieges too; those are no cities.
void returnToDefence() {
    if (!vxData->m_mDefensiveMap.count(history->guardMapId)) return returnToMonthEvent<AC_DEFENCE>();
    requests()->sendDefensiveBattleMapRequest(true);
}

// Two event wars have battles of the same types as the month event's stages.
template <LimitedLoopAcType activity>
void returnToStages(const GroupMap& monthsTabs, ActivitiesWarBaseData::Kind event) {
    // The battle type alone cannot tell the two apart, so the current war is looked up in the tabs
    // of the month event.
    const bool isOfMonth =
        std::any_of(monthsTabs.begin(), monthsTabs.end(), [](const auto& tab) { return holdsCurrentWar(tab.second); });
    isOfMonth ? returnToMonthEvent<activity>() : requests()->sendActivityWarRequest(event);
}

// One row covers the battle types from firstType to lastType, both included. reopen takes no
// arguments, so what it needs comes from history or other shared data.
struct Mode {
    int firstType;
    int lastType;
    bool takesAdvice; // then an advised screen opens instead
    void (*reopen)();
};

// A type without a row leaves the player on the main page. Both returnToMode and takesAdvice read
// this table, so a changed flag affects the result screen's answer and the way back together.
constexpr Mode kModes[] = {
    {kStoryHallBattle, kStoryHallBattle, true, returnToMonthEvent<AC_ROMANCE>},
    {kJourneyBattle, kJourneyBattle, true, returnToJourney},
    {kArenaBattle, kArenaBattle, false, returnToArena},
    {kGuildBossBattle, kGuildBossBattle, false, [] { requests()->sendUnionRequest(false, true); }},
    {kTrialBattle, kTrialBattle, true, [] { TrialData::getInstance()->SendNetRequest(); }},
    {kAthleticsReplay, kAthleticsReplay, false, [] { requests()->sendAthleticsRequest(); }},
    {kCityWarReplay, kCityWarReplay, false, returnToCityWar},
    {kTowerBattle, kTowerBattle, false, [] { requests()->sendExpeditionRequestByNext(); }},
    {kDefensiveBattle, kDefensiveBattle, true, returnToDefence},
    {kGloriousBattle, kGloriousBattle, false, [] { requests()->sendCurPvpRequeByNext(); }},
    {kBossBattle, kBossBattle, false, [] { requests()->sendBossWarRequest(); }},
    {kRoomBattle, kRoomBattle, false,
     [] { PVPDataManager::getInstance()->sendMessage(PVPDataManager::kRoomList, nullptr); }},
    {kEventBattle, kEventBattle, false, [] { requests()->sendActivityWarRequest(0); }},
    {kCrossServerBattle, kCrossServerBattle, false, [] { requests()->sendEnterPVPRequest(); }},
    {kTrialTowerBattle, kTrialTowerBattle, true, [] { requests()->sendActivityWarRequest(1); }},
    {kBoxBattle, kBoxBattle, true,
     [] { returnToStages<AC_STAR>(vxData->m_mStarSearchTabWarIds, ActivitiesWarBaseData::kStarBoxWar); }},
    {kEventPvpBattle, kEventPvpBattle, true,
     [] { returnToStages<AC_BREAK>(vxData->m_mBreakTabWarIds, ActivitiesWarBaseData::kPvpWar); }},
    {kRankBattle, kRankBattle, true, [] { requests()->sendActivityWarRequest(4); }},
    {kArmsChallengeBattle, kArmsChallengeBattle, true, returnToMonthEvent<AC_ARMS_CHALLENGE>},
    {kFirstChapterBattle, kLastChapterBattle, false, [] { openFeature(LinkedLayer::chapterEvent); }},
};

void returnToMode(int type, int advice) {
    // The loop does not stop at a match, so the ranges must not overlap, or two screens would be
    // opened. followAdvice opens a screen as it is asked, and is therefore reached only for a
    // matching row that takes advice.
    for (const Mode& mode : kModes)
        if (type >= mode.firstType && type <= mode.lastType && !(mode.takesAdvice && followAdvice(advice)))
            mode.reopen();
}

// The reply that leads back to these takes the type.
bool isAskedByReply(int type) {
    return type == kJourneyBattle || type == kTowerBattle || type == kArenaBattle || type == kGloriousBattle;
}

bool fightsAgain() {
    const int type = history->battleType;
    // The wish alone is not enough: it counts for trials and for campaign maps of the repeatable
    // kind.
    return history->getIsDailyAgain() == 1 &&
           (type == kTrialBattle || (type == kCampaignBattle && kindOfCurrentMap() == kRepeatableKind));
}

void fightAgain() {
    history->setIsDailyAgain(0); // the next battle may end without a result screen
    std::map<int, int> team;
    // The keys are the places in the team, counted from 0: heroes 12 and 7 become {0: 12, 1: 7}.
    for (const HistoryActor* general : armyOf(kOwnCamp)) team.emplace(static_cast<int>(team.size()), heroIdOf(general));
    history->dispatchFunction(team);
}

} // namespace

bool takesAdvice() {
    const int type = history->battleType;
    // The campaign has no part in the table's answer. This has to agree with returnToCampaign,
    // which ignores advice for the same kinds of map.
    if (type == kCampaignBattle) return !leadsToStages(kindOfCurrentMap());
    return std::ranges::any_of(
        kModes, [=](const Mode& mode) { return type >= mode.firstType && type <= mode.lastType && mode.takesAdvice; });
}

void leadBackFromBattle() {
    if (fightsAgain()) return fightAgain();
    const int type = history->battleType;
    const int advice = history->getFailString();
    // Cleared once read, so that this advice does not lead the player away after the next battle.
    history->setFailString(0);
    if (type == kTutorialBattle) {
        history->tutorialBattle = 0;
        GameMainPage::setMapOffsetXNull();
    }
    // For types whose reply still needs the battle type, only the effects are ended. In either
    // case curWarId has to survive this step, because the campaign and journey ways back look up
    // their map by it.
    isAskedByReply(type) ? endWarEffects() : leaveLastBattle();
    openMainPage();
    if (type == kCampaignBattle)
        returnToCampaign(advice);
    else
        returnToMode(type, advice);
}

void leadBackFromReplay() {
    openMainPage();
    history->setFailString(0);
    // The type is cleared in history but kept here to choose the screen. Three types go back to
    // their mode, with advice 0 so that none is followed; after other replays the main page is the
    // end.
    const int type = std::exchange(history->battleType, kNoBattle);
    if (type == kAthleticsReplay || type == kCityWarReplay || type == kRoomBattle) returnToMode(type, 0);
}
