/*
 * Builds and sends the shared requests, and notes beforehand what their replies will need. A
 * sender names a server function, a tag and a handler; send() adds the player's form and passes
 * them to ITools with this object as the receiver. Two senders of the same function differ by tag
 * or handler, so both belong to the contract with the reply side. The notes lie in single members,
 * not in the request: a second sender that uses the same member overwrites the first one's note,
 * even while that reply is still on its way.
 */
#include "net/GetNetDateTool.h"

#include "core/EventDelegate.h"
#include "data/ChessData.h"
#include "data/FunctionConst.h"
#include "data/GameIds.h"
#include "model/AcAnswerData.h"
#include "model/AcFlipCardData.h"
#include "model/GuideDataModel.h"
#include "model/History.h"
#include "model/LimitedLoopDataModel.h"
#include "model/PayActivityDataModel.h"
#include "net/ITools.h"
#include "platform/JavaCalls.h"
#include "screens/guild/GuildRoom.h"

namespace {

// Each call makes a new form, so fields that one request adds do not turn up in the next.
NetForm player() { return NetForm::ofPlayer(); }

// Whether the player's level opens the month event.
bool hasMonthEvent() {
    // The function leads to an index and the index to the row with the level. Without a row the
    // event counts as closed; a player exactly at openlevel gets in.
    const OpenLevelListData* opening = vxData->m_mOpenLevelList[vxData->m_mOpenLevelIndex[CityFunction::monthEvent]];
    return opening && history->getMasterLv() >= opening->openlevel;
}

// The values in their order as a JSON array, each raised by `shift`.
std::string numberList(const std::map<int, int>& values, int shift) {
    // The keys give the order and are then dropped: {0: 2, 1: 0} with shift 1 becomes "[3,1]". An
    // empty map gives "[]".
    std::string list;
    for (const auto& [position, value] : values) list += (list.empty() ? "" : ",") + std::to_string(value + shift);
    return "[" + list + "]";
}

// What the real-name check knows this build by; empty for a package that it does not know.
std::string channelId() {
    // The flag goes before the channel table, so such a build is known even when the table has no
    // row for it.
    if (funConst->HuaweiChannel) return "huawei";
    const channelList* channel = vxData->m_mChannelList[statGetDeviceParams(2).getChar()];
    return channel ? channel->channel : "";
}

} // namespace

GetNetDateTool* GetNetDateTool::m_instance = nullptr;

GetNetDateTool* GetNetDateTool::getInstance() {
    if (!m_instance) m_instance = new GetNetDateTool;
    return m_instance;
}

AcAnswerData* GetNetDateTool::quiz() { return LimitedLoopDataModel::getInstance()->getData<AcAnswerData>(AC_ANSWER); }
AcFlipCardData* GetNetDateTool::flipCards() {
    return LimitedLoopDataModel::getInstance()->getData<AcFlipCardData>(AC_FLIP_CARD);
}

void GetNetDateTool::send(const Request& request, const NetForm& fields, bool waits) {
    // Nothing here can react to a failed request. The two senders that must, sendGuildBossRequest
    // and sendFlipCardRequest, call ITools themselves.
    ITools::getInstance()->call(request.function, fields, this, request.handler, {.tag = request.tag, .waits = waits});
}

// Both halves are needed to stay out of the player's way: no waiting while the request runs, and a
// handler apart from the default one.
void GetNetDateTool::sendQuietly(const char* function, const char* tag) {
    send({function, tag, &GetNetDateTool::onHttpRequestNoLayerCompleted}, player(), false);
}

// --- the token is all that they send -----------------------------------------

using Tool = GetNetDateTool;

void Tool::sendVipShopRequest() { send({"getVipShop", "Post_sendVipShopRequest"}); }
void Tool::sendDayShopRequest() { send({"dayGetShop", "arenaGetShop_Request"}); }
void Tool::sendGuildShopRequest() { send({"getGuildShop", "guildGetShop_Request"}); }
void Tool::sendUnparalleledShopRequest() { send({"unparalleledGetShop", "Post_UnparalleledShop"}); }
void Tool::sendFirstRecodeRequest() { send({"getFirstRecode", "firstRecode_Request"}); }
void Tool::sendMailRequest() { send({"getAllEmail", "Post_sendMailRequest"}); }
void Tool::sendSignRequest() { send({"getWelfare", "Post_sendSignRequest"}); }
void Tool::sendActiveRequest() { send({"getAllActivities", "Post_sendActiveRequest"}); }
void Tool::sendSevenDaysRequest() { send({"newPlayerWeekActivityData", "arenaSevenDay_Request"}); }
void Tool::SendDailyActiveNetRequest() { send({"getScoreActivity", "GETSCOREACTIVITY"}); }
void Tool::sendDispatchRequest() { send({"explore_getInfo", "Post_sendDispatchRequest"}); }
void Tool::sendTrainingRequest() { send({"getTrainInfo", "GETTRAININFO"}); }
void Tool::sendExpeditionRequest() { send({"getMyNounInfo", "GETMYNOUNINFO"}); }
// Same function as the line above; the tag alone tells the reply which way to go on.
void Tool::sendExpeditionRequestByNext() { send({"getMyNounInfo", "GETMYNOUNINFOBYNEXT"}); }
void Tool::sendGetTrailTowerRequestInfo() { send({"playerGauntletInfo", "playerGauntletInfo_request"}); }
void Tool::sendBossWarRequest() { send({"getPlayerGuardBoss", "GETPLAYERGUARDBOSS"}); }
void Tool::sendCurPvpRequest() { send({"getFightCurRound", "GETFIGHTCURROUND"}); }
void Tool::sendCurPvpRequeByNext() { send({"getFightCurRound", "GETFIGHTCURROUNDBYNEXT"}); }
void Tool::sendEnterPVPRequest() { send({"highGetInfo", "highGetInfo_Request"}); }
void Tool::sendBattleRecordsRequest() { send({"getCityWarRecord", "Post_sendBattleRecordsRequest"}); }
void Tool::sendCityBattlePrepareRequest() { send({"getPlayerCityNoun", "Post_getPlayerCityNoun"}); }
// The request's pointers reach into the parameter, which ends with this call, so such a Request
// must not be kept for later.
void Tool::sendDataWithGametoken(std::string function) { send({function.c_str(), function.c_str()}); }

void Tool::SendDianFengShopNetRequest() {
    send({"arenaGetShop", "arenaGetShop_Request", &Tool::onHttpDianFengRequestCompleted});
}
void Tool::sendTimeLimitedContinuousRechargeRequest() {
    send({"getRechargeStatus", "getRechargeStatus", &Tool::onHttpRequestTimeLimitedContiRechargeRequest});
}
void Tool::sendTimeLimitedFundRequest() {
    send({"getActivitiesFund", "getActivitiesFund", &Tool::onHttpRequestTimeLimitedFundRequest});
}
void Tool::sendLuckyTurntableRequest() {
    send({"getTurnable", "getTurnable", &Tool::onHttpRequestLuckyTurntableRequest});
}
void Tool::sendYellowSkyRequest() {
    send({"getMysteryDetail", "getMysteryDetail", &Tool::onHttpRequestYellowSkyRequest});
}
void Tool::sendYellowSkyBossRequest() {
    // Shares its handler with sendYellowSkyRequest, which can tell the two replies apart by their
    // tags.
    send({"getPlayerBossWarDetail", "getPlayerBossWarDetail", &Tool::onHttpRequestYellowSkyRequest});
}
void Tool::sendTargetDataRequest() {
    send({"taskObjectStatus", "taskObjectStatus", &Tool::onHttpRequestTargetDataRequest});
}
void Tool::sendTargetDataOpenRequest() {
    // The function of sendTargetDataRequest once more, but with a tag and a handler of its own.
    send({"taskObjectStatus", "taskObjectStatusOpen", &Tool::onHttpRequestTargetDataOpenRequest});
}

// sendEnterPVPRequest asks the same function, but with waiting and the default handler.
void Tool::sendUpdatePVPGameMainRequest() { sendQuietly("highGetInfo", "highGetInfoUpdateGameMain_Request"); }
void Tool::sendServantInfoRequest() { sendQuietly("getHeroServantInfo", "GETHEROSERVANTINFO"); }
void Tool::sendSaveCERequest() { sendQuietly("saveHeroAndGoodCE", "GETHEROANDGOODCE"); }

void Tool::sendLimitedLoopRequest() {
    // Below the event's level nothing is sent, so no reply follows; a caller must not count on
    // one.
    if (hasMonthEvent()) send({"getAllMonthActivity", "Post_LimitedLoop"});
}
void Tool::sendLimitedLoopUpdateRequest(bool waits) {
    if (hasMonthEvent()) send({"getAllMonthActivity", "Post_LimitedLoopUpdate"}, player(), waits);
}
void Tool::sendPvpRequest(int kind) {
    // Any kind but 0 asks for the glorious war.
    if (kind == 0)
        send({"arenaGetInfo", "Post_sendPvpRequest"});
    else
        send({"gloriousGetInfo", "Post_sendGloriousPvpRequest"});
}

// --- the reply asks what the sender wanted -----------------------------------

void Tool::sendShoppingMallRequest(int tab, EventDelegate* delegate) {
    // Noted before sending, since the reply reads them. m_delegate also serves the hang-up, VIP
    // gift and guild boss requests, so the last of these four to be sent decides whom a reply
    // finds there.
    m_mallTab = tab;
    m_delegate = delegate;
    send({"getShopTwo", "Post_sendShoppingMallRequest"});
}
void Tool::sendHangUpRequest(EventDelegate* delegate, int value) {
    m_delegate = delegate;
    m_hangUpValue = value;
    send({"unonlineHoldOnData", "arenaHangUp_Request"});
}
void Tool::sendVipBuyGiftRequest(EventDelegate* delegate, int vip) {
    m_delegate = delegate;
    send({"buyVipGifts", "GETBUYVIPGIFT"}, player().add("vip", vip));
}
void Tool::sendLvVxPayRequest(bool open) {
    opensLevelPack = open;
    // Drops the pack of an earlier request, so that openLevelPack cannot offer it while the new
    // answer is under way or if none comes.
    levelPack = Json::Value();
    sendQuietly("getPlayerGift", "GETPLAYERGIFT");
}
void Tool::sendModelTaskRequest(int tab) {
    // m_nextLayer is shared with sendActivityWarRequest: if both are under way, both replies find
    // the later value.
    m_nextLayer = tab;
    send({"getModelTaskData", "GETMODELTASKDATA"});
}
void Tool::sendActivityWarRequest(int next) {
    m_nextLayer = next;
    send({"getActivitiesWarData", "GetActivitiesWarData"});
}
void Tool::sendDefensiveBattleMapRequest(bool flag) {
    m_openFlag = flag;
    send({"getGuardData", "GETGUARDDATA"});
}
void Tool::sendUnionRequest(bool showOnly, bool openBoss) {
    // showOnly goes into the tag and so comes back with its own reply; openBoss goes into a member
    // and is overwritten by the next call, also by one for the badge.
    m_showGuildBoss = openBoss;
    send({"getMyGuildInfo", showOnly ? "Post_sendUnionRequest_Show" : "Post_sendUnionRequest"});
}
void Tool::sendGuildBossRequest(EventDelegate* delegate) {
    m_delegate = delegate;
    // Goes past send() because a refusal has a consequence here: the guild is looked at anew.
    ITools::getInstance()->call("getGuildBossInfo", player(), this, &Tool::onHttpRequestCompleted,
                                {.tag = "Post_sendGuildBossRequest", .onFailure = [] { lookAtGuildAnew(); }});
}

// --- with fields of their own ------------------------------------------------

void Tool::scoreActivityRequest() { send({"getScoreActivity", "GETSCOREACTIVITY"}, player().add("aid", 0)); }

void Tool::sendAthleticsRequest() { send({"getMyBloodInfo", "Post_sendAthleticsRequest"}, player().add("flag", 0)); }

void Tool::sendPvpRepelRequest(std::string warid, int num) {
    send({"bloodReplay", "Post_bloodRecord"}, player().add("warid", warid).add("num", num));
}

void Tool::sendCityRepelRequest(std::string warid) {
    send({"cityReplay", "Post_cityBattleRecord"}, player().add("warid", warid));
}

void Tool::sendExpeditionRequestByTag(int index) {
    // The index counts from 0 and the server's rounds from 1: index 0 asks for round 1.
    send({"getCurNounTypeData", "GETCURNOUNTYPEDATA"}, player().add("curRound", index + 1));
}

void Tool::sendTargetSystemReceiveNetRequest(int taskID, int taskType) {
    // The guild shop uses this tag too; the handler is what keeps the two replies apart.
    send({"getTaskReward", "guildGetShop_Request", &Tool::onHttpTargetSystemReceiveRequestCompleted},
         player().add("taskID", taskID, kQuoted).add("taskType", taskType, kQuoted));
}

void Tool::sendSaveGuideRequest() {
    send({"saveGuideData", "saveGuideData", &Tool::onHttpRequestSaveGuideRequest},
         player().add("guideId", GuideDataModel::getInstance()->getCurrentPlayingGuideId()));
}

void Tool::sendCustomGiftRequest() {
    const PayAcData* activity = PayActivityDataModel::getInstance()->getAcDataByType(ActivityType::customGift);
    // Without a running activity there is no id to ask with, so the call ends silently and no
    // reply comes.
    if (!activity) return;
    send({"getCustomizedGift", "getCustomizedGift", &Tool::onHttpRequestCustomGiftRequest},
         player().add("aid", activity->aid));
}

void Tool::sendDailyAnswerRequest() {
    const AcAnswerData* game = quiz();
    if (!game) return;
    // The lists carry no keys, so question and answer belong together by place alone. Both maps
    // must therefore hold the same positions: a gap in the answers would move all later ones
    // forward. Answers are counted from 0 here and from 1 in the request, hence the shift of 1;
    // question ids go unchanged.
    send({"getAnswerReward", "Post_LimitedLoop", &Tool::onHttpRequestDailyAnswerRequest},
         player()
             .add("aid", LimitedLoopDataModel::getInstance()->getAcId())
             .add("questionArr", numberList(game->questionIdMap, 0), kRawJson)
             .add("answerArr", numberList(game->answerMap, 1), kRawJson)
             .add("rightCount", game->rightCount));
}

// Whoever is refused his reward goes on with a new game.
void Tool::sendFlipCardRequest() {
    const AcFlipCardData* game = flipCards();
    if (!game) return;
    const NetForm form = player().add("aid", LimitedLoopDataModel::getInstance()->getAcId()).add("times", game->steps);
    // Captures nothing, so it can run after the screen with the cards has closed; it reaches that
    // screen by notification.
    const auto dealAnew = [] { NotificationCenter::getInstance()->postNotification("LIMITEDLOOP_FLIPCARD_UPDATE"); };
    // Shares the tag of sendLimitedLoopRequest and sendDailyAnswerRequest, but each of the three
    // has a handler of its own.
    ITools::getInstance()->call("getCardReward", form, this, &Tool::onHttpRequestFlipCardRequest,
                                {.tag = "Post_LimitedLoop", .onFailure = dealAnew});
}

void Tool::sendCertInfoRequest(int children, int cert) {
    const std::string channel = channelId();
    // A package without a channel name cannot be checked, so nothing is sent. Otherwise the
    // request runs without making the player wait.
    if (channel.empty()) return;
    send({"channelVerify", "CHANNELVERIFY"},
         player().add("children", children).add("cert", cert).add("channelID", channel), false);
}
