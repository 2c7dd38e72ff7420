#include "core/ChessApplication.h"
#include "core/Texts.h"
#include "data/ChessData.h"
#include "data/GameIds.h"
#include "model/AcAnswerData.h"
#include "model/AcFlipCardData.h"
#include "model/BattleStart.h"
#include "model/History.h"
#include "model/JsonFields.h"
#include "model/LimitedLoopDataModel.h"
#include "model/PassInfoTool.h"
#include "model/PayActivityDataModel.h"
#include "model/PlayerInfo.h"
#include "model/TargetSystemModel.h"
#include "model/ViceGenerals.h"
#include "model/YellowSkyDataModel.h"
#include "net/GetNetDateTool.h"
#include "net/ServerTool.h"
#include "screens/activity_hub/OperateActiveLayer.h"
#include "screens/athletics/AthleticsMainLayer.h"
#include "screens/challenges/ExpeditionMainLayer.h"
#include "screens/challenges/GameBattleTrailTowerLayer.h"
#include "screens/challenges/ThousandMilesWalkLayer.h"
#include "screens/challenges/YellowSkyMainLayer.h"
#include "screens/city_war/CityBattleMainLayer.h"
#include "screens/city_war/CityBattleRecordsLayer.h"
#include "screens/city_war/DefendRankBgLayer.h"
#include "screens/city_war/QuicklyPrepareAndFight.h"
#include "screens/defence_wars/DefensiveBattleMainLayer.h"
#include "screens/dispatch/DispatchLayer.h"
#include "screens/dispatch/HangUpMachineLayer.h"
#include "screens/event_wars/SecretMainLayer.h"
#include "screens/general_growth/TrainingMainLayer.h"
#include "screens/guild/GuildFBListLayer.h"
#include "screens/guild/UnionMainLayer.h"
#include "screens/guild/UnionTableView.h"
#include "screens/limited_events/LimitedLoopLayer.h"
#include "screens/limited_events/LuckyTurntableLayer.h"
#include "screens/limited_events/TargetSystemLayer.h"
#include "screens/main_page/OperateManualLayer.h"
#include "screens/paid_events/ChargeActivitiesLayer.h"
#include "screens/paid_events/DailyActiveLayer.h"
#include "screens/paid_events/NewLvPayLayer.h"
#include "screens/paid_events/NewPlayerSevenDayLayer.h"
#include "screens/paid_events/UnparalleledShopLayer.h"
#include "screens/pvp/PvpChooseMainLayer.h"
#include "screens/pvp/PvpMainLayer.h"
#include "screens/pvp/PvpParts.h"
#include "screens/pvp/WorldPvpMainLayer.h"
#include "screens/pvp/WorldPvpRankShowLayer.h"
#include "screens/pvp/WorldPvpTipsLayer.h"
#include "screens/rankings/AllRankBgLayer.h"
#include "screens/shops/AllShopLayer.h"
#include "screens/shops/ShoppingMallLayer.h"
#include "screens/shops/VipShopLayer.h"
#include "screens/welfare/OperateWelfareLayer.h"
#include "ui/kit/Prompts.h"

namespace {

constexpr int kAthleticsWar = 50000;
constexpr int kFirstJourney = 2001; // of four, one a week
constexpr int kJourneys = 4;
constexpr int kTrialTower = 1; // among the event wars

bool isTrue(const Json::Value& value) { return value.isBool() && value.asBool(); }

int64_t afterNow(int seconds) { return ServerTool::getInstance()->getServerTime() + seconds; }

} // namespace

// --- the router --------------------------------------------------------------

template <class Screen, auto... Kind>
void GetNetDateTool::show(const Json::Value& result) {
    openScreen(Screen::create(result, Kind...));
}

void GetNetDateTool::answer(const Answers& answers, const std::string& tag, const Json::Value& result) {
    const auto found = answers.find(tag);
    if (found != answers.end()) (this->*found->second)(result);
}

void GetNetDateTool::onHttpRequestCompleted(Node*, void* response) {
    using Tool = GetNetDateTool;
    static const Answers kAnswers{
        {"Post_sendShoppingMallRequest", &Tool::showMall},
        {"Post_sendVipShopRequest", &Tool::show<VipShopLayer>},
        {"arenaGetShop_Request", &Tool::show<AllShopLayer, kDayShop>},
        {"guildGetShop_Request", &Tool::show<AllShopLayer, kGuildShop>},
        {"getCrystalShop", &Tool::show<AllShopLayer, kCrystalShop>},
        {"Post_UnparalleledShop", &Tool::show<UnparalleledShopLayer>},
        {"arenaSevenDay_Request", &Tool::show<NewPlayerSevenDayLayer>},
        {"firstRecode_Request", &Tool::show<ChargeActivitiesLayer>},
        {"GETSCOREACTIVITY", &Tool::show<DailyActiveLayer>},
        {"GETTRAININFO", &Tool::show<TrainingMainLayer>},
        {"Post_sendSignRequest", &Tool::showWelfare},
        {"Post_sendActiveRequest", &Tool::showActivities},
        {"Post_LimitedLoop", &Tool::showMonthEvent},
        {"Post_LimitedLoopUpdate", &Tool::loadMonthEvent},
        {"GETMODELTASKDATA", &Tool::showTaskGuide},
        {"GETBUYVIPGIFT", &Tool::tellVipGift},
        {"Post_sendDispatchRequest", &Tool::show<DispatchLayer>},
        {"arenaHangUp_Request", &Tool::showHangUp},
        {"Post_sendPvpRequest", &Tool::show<PvpMainLayer, 0>},
        {"Post_sendGloriousPvpRequest", &Tool::show<PvpMainLayer, 1>},
        {"GETFIGHTCURROUND", &Tool::show<PvpChooseMainLayer>},
        {"GETFIGHTCURROUNDBYNEXT", &Tool::returnToPvp},
        {"highGetInfo_Request", &Tool::showCrossServerWar},
        {"Post_sendAthleticsRequest", &Tool::show<AthleticsMainLayer>},
        {"Post_bloodRecord", &Tool::replayAthletics},
        {"Post_cityBattleRecord", &Tool::replayCityWar},
        {"getMyCityInfo", &Tool::show<CityBattleMainLayer>},
        {"Post_sendBattleRecordsRequest", &Tool::show<CityBattleRecordsLayer>},
        {"getCityRank", &Tool::show<DefendRankBgLayer>},
        {"Post_getPlayerCityNoun", &Tool::show<QuicklyPrepareAndFight, 0>},
        {"getAllRankingList", &Tool::show<AllRankBgLayer>},
        {"Post_sendUnionRequest", &Tool::showGuild},
        {"Post_sendUnionRequest_Show", &Tool::takeGuild},
        {"Post_sendGuildBossRequest", &Tool::showGuildBoss},
        {"GETGUARDDATA", &Tool::showDefensiveWar},
        {"GETPLAYERGUARDBOSS", &Tool::show<DefensiveBattleMainLayer, kBossWar>},
        {"GETMYNOUNINFO", &Tool::show<ExpeditionMainLayer, true>},
        {"GETMYNOUNINFOBYNEXT", &Tool::returnToExpedition},
        {"GETCURNOUNTYPEDATA", &Tool::showJourney},
        {"playerGauntletInfo_request", &Tool::show<GameBattleTrailTowerLayer>},
        {"GetActivitiesWarData", &Tool::showEventWars},
    };
    const NetReply reply(response);
    if (reply) answer(kAnswers, reply.tag, reply.result);
}

void GetNetDateTool::onHttpRequestNoLayerCompleted(Node*, void* response) {
    static const Answers kAnswers{
        {"GETHEROSERVANTINFO", &GetNetDateTool::takeGeneralTask},
        {"GETPLAYERGIFT", &GetNetDateTool::takeLevelGift},
        {"highGetInfoUpdateGameMain_Request", &GetNetDateTool::takeCrossServerWar},
    };
    const NetReply reply(response);
    if (reply) answer(kAnswers, reply.tag, reply.result);
}

// --- shops and what every day brings -----------------------------------------

void GetNetDateTool::showMall(const Json::Value& result) {
    ShoppingMallLayer* mall = ShoppingMallLayer::create(result, m_mallTab);
    if (!mall) return;
    mall->setActiveLayer(m_delegate);
    openScreen(mall);
}

void GetNetDateTool::showWelfare(const Json::Value& result) {
    const Json::Value& gifts = jsonMember(result, "today");
    if (gifts.isArray()) {
        for (const Json::Value& gift : gifts) {
            ConsumeElem goods;
            goods.loadJson(gift);
            history->packGoodsAdd(&goods, true);
        }
    }
    PlayerInfo* player = history->playerInfo;
    if (!gifts.isNull()) player->setLoginNum(player->getLoginNum() + 1);
    player->activitySignCounts = jsonIds(jsonMember(result, "activitySignObj"));
    openScreen(OperateWelfareLayer::create(result));
    ServerTool::getInstance()->setSignStatu(0);
}

void GetNetDateTool::showActivities(const Json::Value& result) {
    if (jsonMember(result, "activities").empty())
        toast(LL("jingqingqidai"), News::good);
    else
        openScreen(OperateActiveLayer::create(result));
}

void GetNetDateTool::showMonthEvent(const Json::Value& result) {
    loadMonthEvent(result);
    openScreen(LimitedLoopLayer::create());
}

void GetNetDateTool::loadMonthEvent(const Json::Value& result) {
    LimitedLoopDataModel::getInstance()->loadJson(result);
}

void GetNetDateTool::showTaskGuide(const Json::Value& result) {
    openScreen(OperateManualLayer::create(result, m_nextLayer));
}

void GetNetDateTool::tellVipGift(const Json::Value& result) {
    if (EventDelegate* buyer = m_delegate) buyer->childCallBack(result);
}

void GetNetDateTool::showHangUp(const Json::Value& result) {
    openScreen(HangUpMachineLayer::create(m_delegate, m_hangUpValue, result));
}

// --- the guild ---------------------------------------------------------------

void GetNetDateTool::showGuild(const Json::Value& result) {
    if (jsonBool(result, "hasGuild")) {
        UnionMainLayer* hall = UnionMainLayer::create(result);
        openScreen(hall);
        if (hall && m_showGuildBoss) sendGuildBossRequest(hall);
        return;
    }
    openScreen(UnionTableView::create(jsonMember(result, "guilds")));
    takeGuild(result);
}

void GetNetDateTool::takeGuild(const Json::Value& result) {
    const bool member = jsonBool(result, "hasGuild");
    const Json::Value& guild = member ? jsonMember(result, "guild") : Json::Value::nullSingleton();
    history->setGuildBadge(jsonInt(guild, "badge"));
    history->setGuildLv(jsonInt(guild, "lv"));
    history->setCurGuildName(jsonText(guild, "name"));
}

void GetNetDateTool::showGuildBoss(const Json::Value& result) {
    openScreen(GuildFBListLayer::create(result, m_delegate));
}

// --- challenges --------------------------------------------------------------

void GetNetDateTool::showDefensiveWar(const Json::Value& result) {
    DefensiveBattleMainLayer* map = DefensiveBattleMainLayer::create(result);
    openScreen(map);
    if (map && m_openFlag && history->guardMapId > 0) map->layerFightBack(history->guardMapId);
}

void GetNetDateTool::showEventWars(const Json::Value& result) {
    SecretMainLayer* wars = SecretMainLayer::create(result);
    openScreen(wars);
    if (m_nextLayer == kTrialTower)
        sendGetTrailTowerRequestInfo();
    else if (wars && m_nextLayer > kTrialTower)
        wars->setNextLayer(m_nextLayer);
}

// After a battle of the journey or of the tower: on to the next one while it is open.
void GetNetDateTool::returnToExpedition(const Json::Value& result) {
    if (ExpeditionMainLayer* expedition = ExpeditionMainLayer::create(result, false)) {
        expedition->setName(ExpeditionMainLayer::kHiddenName);
        openScreen(expedition);
    }
    const int type = std::exchange(history->battleType, kNoBattle);
    if (type != kJourneyBattle && type != kTowerBattle) return ExpeditionMainLayer::removeHidden();
    const int round = type == kJourneyBattle;
    if (history->expeditionMap[round] == 1) return sendExpeditionRequestByTag(round);
    ExpeditionMainLayer::removeHidden();
    toast(LL("timehasnotime"));
}

void GetNetDateTool::showJourney(const Json::Value& result) {
    history->playerInfo->lastWeekWars = jsonIdSet(jsonMember(result, "preWeekPlayArr"));
    PassInfoTool* progress = PassInfoTool::getInstance();
    progress->beginWeek();
    // While no journey is under way, the one that the player has planned.
    const int chosen = progress->expeditionType ? progress->expeditionType : progress->expeditionTypePlan;
    const int kind = chosen - kFirstJourney;
    openScreen(ThousandMilesWalkLayer::create(kind >= 0 && kind < kJourneys ? kind : 0));
}

// --- against other players ---------------------------------------------------

// After a battle: back to where it came from while that is open.
void GetNetDateTool::returnToPvp(const Json::Value& result) {
    takeOpenKinds(result);
    const int type = std::exchange(history->battleType, kNoBattle);
    if (type != kArenaBattle && type != kGloriousBattle) return;
    const int kind = type == kGloriousBattle;
    if (history->pvpOpenMap[kind])
        sendPvpRequest(kind);
    else
        toast(LL("timehasnotime"));
}

void GetNetDateTool::showCrossServerWar(const Json::Value& result) {
    const Json::Value& season = jsonMember(result, "is");
    if (!season.isBool()) return;
    // It has asked because a day is over, and for whoever fights no more it would lie below the ranking.
    if (Layer* former = ChessApplication::getInstance()->getFounctionLayerByName(WorldPvpMainLayer::kName))
        former->removeFromParent();
    if (!season.asBool()) return show<WorldPvpRankShowLayer, 0>(result);
    const Json::Value& cost = jsonMember(result, "cost");
    if (cost.isBool()) history->highCost = cost.asBool();
    if (isTrue(jsonMember(result, "watcher"))) return show<WorldPvpRankShowLayer, 1>(result);
    const Json::Value& team = jsonMember(result, "heroes");
    if (!team.isArray()) return;
    if (team.empty())
        show<WorldPvpTipsLayer>(result);
    else
        show<WorldPvpMainLayer>(result);
}

void GetNetDateTool::replayAthletics(const Json::Value& result) {
    openRecordedBattle(kAthleticsReplay, kAthleticsWar, result);
}

void GetNetDateTool::replayCityWar(const Json::Value& result) {
    openRecordedBattle(kCityWarReplay, jsonInt(result, "warID"), result);
}

// --- for which nobody waits --------------------------------------------------

void GetNetDateTool::takeGeneralTask(const Json::Value& result) {
    if (!bookGeneralTask(result)) return;
    if (!jsonMember(result, "open").isNull()) history->playerInfo->setGeneralIsOpen(jsonBool(result, "open"));
}

void GetNetDateTool::takeLevelGift(const Json::Value& result) {
    const Json::Value& offered = jsonMember(result, "isOk");
    if (!offered.isBool() || history->getMasterLv() <= 1) return;
    if (!offered.asBool()) return history->updateMoneyShow("crystalMenuClose");
    history->playerInfo->setNewBuyTime(jsonInt(result, "time"));
    history->updateMoneyShow("crystalMenuOpen");
    if (opensLevelPack) levelPack = result;
    levelPackEnd = afterNow(jsonInt(result, "time"));
}

bool GetNetDateTool::openLevelPack() {
    Json::Value offer = std::exchange(levelPack, Json::Value());
    const int64_t left = levelPackEnd - ServerTool::getInstance()->getServerTime();
    if (offer.isNull() || left <= 0 || history->playerInfo->purchaseRecord.contains(jsonText(offer, "key")))
        return false;
    offer["time"] = Json::Int64(left);
    openScreen(NewLvPayLayer::create(offer));
    return true;
}

void GetNetDateTool::takeCrossServerWar(const Json::Value& result) {
    const Json::Value& season = jsonMember(result, "is");
    history->playerInfo->setDuiyiTime(season.isBool() ? afterNow(jsonInt(result, "endTime")) : 0);
    history->updateMoneyShow(season.isBool() ? "duiyiMenuOpen" : "duiyiMenuClose");
    const Json::Value& team = jsonMember(result, "heroes");
    const bool invited = isTrue(season) && !isTrue(jsonMember(result, "watcher")) && team.isArray() && team.empty();
    const bool isNews = invitedLogin != ServerTool::getInstance()->getGameToken();
    invitation = invited && isNews ? result : Json::Value();
    invitationTime = afterNow(0);
}

bool GetNetDateTool::openInvitation() {
    Json::Value season = std::exchange(invitation, Json::Value());
    if (season.isNull()) return false;
    invitedLogin = ServerTool::getInstance()->getGameToken();
    const auto waited = static_cast<int>(afterNow(0) - invitationTime);
    for (const char* countdown : {"startTime", "endTime"}) season[countdown] = jsonCount(season, countdown) - waited;
    show<WorldPvpTipsLayer>(season);
    return true;
}

// --- requests with a handler of their own ------------------------------------

void GetNetDateTool::onHttpRequestSaveGuideRequest(Node*, void*) {}

void GetNetDateTool::onHttpRequestTargetDataRequest(Node*, void* response) {
    const NetReply reply(response);
    if (reply) TargetSystemModel::getInstance()->loadNetData(reply.result);
}

void GetNetDateTool::onHttpRequestTargetDataOpenRequest(Node*, void* response) {
    const NetReply reply(response);
    if (!reply) return;
    TargetSystemModel::getInstance()->loadNetData(reply.result);
    openScreen(TargetSystemLayer::create());
}

void GetNetDateTool::onHttpTargetSystemReceiveRequestCompleted(Node*, void* response) {
    const NetReply reply(response);
    if (!reply) return;
    showRewards(reply.result);
    TargetSystemModel::getInstance()->loadNetData(reply.result);
}

void GetNetDateTool::onHttpDianFengRequestCompleted(Node*, void* response) {
    const NetReply reply(response);
    if (reply) show<AllShopLayer, kArenaShop>(reply.result);
}

void GetNetDateTool::onHttpRequestLuckyTurntableRequest(Node*, void* response) {
    const NetReply reply(response);
    if (!reply) return;
    PayActivityDataModel::getInstance()->loadJsonByType(ActivityType::luckyWheel, reply.result);
    openScreen(LuckyTurntableLayer::create());
}

void GetNetDateTool::onHttpRequestCustomGiftRequest(Node*, void* response) {
    const NetReply reply(response);
    if (!reply) return;
    PayActivityDataModel::getInstance()->loadJsonByType(ActivityType::customGift, reply.result);
    NotificationCenter::getInstance()->postNotification("ACTIVITY_CUSTOMGIFT_UPDATE", this);
}

void GetNetDateTool::onHttpRequestTimeLimitedContiRechargeRequest(Node*, void* response) {
    const NetReply reply(response);
    if (!reply) return;
    PayActivityDataModel::getInstance()->loadJsonByType(ActivityType::topUpDays,
                                                        jsonMember(reply.result, "activities"));
    NotificationCenter::getInstance()->postNotification("ACTIVITY_TIMELIMITEDCONTINUOUSRECHARGE_UPDATE", this);
}

void GetNetDateTool::onHttpRequestTimeLimitedFundRequest(Node*, void* response) {
    const NetReply reply(response);
    if (!reply) return;
    PayActivityDataModel::getInstance()->loadJsonByType(ActivityType::funds, jsonMember(reply.result, "activities"));
    NotificationCenter::getInstance()->postNotification("ACTIVITY_TIMELIMITEDFUND_UPDATE", this);
}

void GetNetDateTool::onHttpRequestYellowSkyRequest(Node*, void* response) {
    const NetReply reply(response);
    if (!reply) return;
    if (reply.tag == "getMysteryDetail") {
        YellowSkyDataModel::getInstance()->loadNetData(reply.result);
        openScreen(YellowSkyMainLayer::create());
    } else if (reply.tag == "getPlayerBossWarDetail") {
        YellowSkyDataModel::getInstance()->loadBossWarNetData(reply.result);
        NotificationCenter::getInstance()->postNotification("YELLOWSKY_UPDATE_BOSS_INFO", this);
    }
}

void GetNetDateTool::onHttpRequestDailyAnswerRequest(Node*, void* response) {
    const NetReply reply(response);
    if (!reply) return;
    showRewards(reply.result);
    if (AcAnswerData* game = quiz()) game->answered = true;
    NotificationCenter::getInstance()->postNotification("LIMITEDLOOP_ANSWER_UPDATE", this);
}

void GetNetDateTool::onHttpRequestFlipCardRequest(Node*, void* response) {
    const NetReply reply(response);
    if (!reply) return;
    showRewards(reply.result);
    if (AcFlipCardData* game = flipCards()) --game->times;
    NotificationCenter::getInstance()->postNotification("LIMITEDLOOP_FLIPCARD_UPDATE", this);
}
