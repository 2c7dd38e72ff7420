#include "net/ServerTool.h"

#include "core/Chess.h"
#include "core/GameSettings.h"
#include "data/ChessData.h"
#include "data/FunctionConst.h"
#include "model/AchievementTool.h"
#include "model/History.h"
#include "model/JsonFields.h"
#include "model/LimitedLoopDataModel.h"
#include "model/LoginInfo.h"
#include "model/PassInfoTool.h"
#include "model/PlayerInfo.h"
#include "net/ITools.h"
#include "platform/AndroidChannelTool.h"
#include "platform/JavaCalls.h"
#include "ui/dialogs/PopLayer.h"

namespace {

constexpr int kAccountServer = 999;
constexpr int kRetryZ = 997;
constexpr int kNoticeZ = 998;

constexpr const char* kNoticeTag = "NET_SERVER_INIT_DATA";
constexpr const char* kReportTag = "NET_SERVER_IDFA_DATA";
constexpr const char* kShopTag = "GET_CONSUME_SHOP_DATA";

int64_t endOfDay(int64_t time) {
    constexpr int64_t kDay = 86400, kInChina = 8 * 3600;
    return ((time + kInChina) / kDay + 1) * kDay - kInChina;
}

std::string deviceParam(StatDeviceParamType which) { return statGetDeviceParams(which).getChar(); }

PopLayer* openDialog(PopType type, int z) {
    Scene* scene = Director::getInstance()->getRunningScene();
    PopLayer* dialog = scene ? PopLayer::create(type, nullptr, 0, 0) : nullptr;
    if (dialog) scene->addChild(dialog, z);
    return dialog;
}

// The start screen goes on only with the notice.
void offerToAskAgain() {
    if (PopLayer* dialog = openDialog(PopType::retry, kRetryZ)) dialog->setTag(kNoticeTag);
}

} // namespace

ServerTool* ServerTool::getInstance() {
    static auto* const m_instance = new ServerTool;
    return m_instance;
}

ServerTool::ServerTool() : curServer(kAccountServer), originServerID(kAccountServer) {
    initData(ITools::getInstance()->readFileWithPath("json/dic_stateList.json"));
}

void ServerTool::initData(const Json::Value& table) {
    if (!table.isArray()) return;
    m_appKeyMap.clear();
    m_urlMap.clear();
    for (const Json::Value& server : table) {
        const int id = jsonInt(server, "id");
        m_appKeyMap[id][jsonText(server, "appId")] = jsonText(server, "appkey");
        m_urlMap[id] = jsonText(server, "url");
    }
}

void ServerTool::setInitCurServer(int id) {
    if (m_serverList.count(id)) curServer = id;
}

// --- names across servers -----------------------------------------------------

std::string ServerTool::getTheServerChatName(const char* name) const { return Fmt("%d_%s", curServer, name); }

std::string ServerTool::netClientId2PlayerCode(std::string clientId) const {
    const std::string server = getTheServerChatName("");
    const size_t place = clientId.find(server);
    return place == std::string::npos ? clientId : clientId.erase(place, server.size());
}

bool ServerTool::huaweiTradeIsInCurrentServer(std::string& tradeNo) const {
    const size_t dash = tradeNo.find('-');
    if (dash == std::string::npos) return true;
    const long long server = std::atoll(tradeNo.c_str() + dash + 1);
    tradeNo.resize(dash);
    return server == 0 || server == originServerID;
}

// --- one server -----------------------------------------------------------------

std::string ServerTool::getId(int serverId) const {
    const auto found = m_appKeyMap.find(serverId);
    return found == m_appKeyMap.end() ? "" : found->second.begin()->first;
}

std::string ServerTool::getKey(int serverId) const {
    const auto found = m_appKeyMap.find(serverId);
    return found == m_appKeyMap.end() ? "" : found->second.begin()->second;
}

// A server that names no address of its own stands behind the common one.
std::string ServerTool::getUrl(int serverId) const {
    const auto found = m_urlMap.find(serverId);
    if (found == m_urlMap.end()) return "";
    return found->second.empty() ? GameSettings::getInstance().getText("channelHost") : found->second;
}

std::string ServerTool::getServerNameById(int id) const {
    const auto found = m_serverList.find(id);
    return found == m_serverList.end() ? "" : found->second.getName();
}

int ServerTool::getServerStateById(int id) const {
    const auto found = m_serverList.find(id);
    return found == m_serverList.end() ? 0 : found->second.getState();
}

std::string ServerTool::getServerKeyName() const {
    if (!funConst) {
        log("Test log: funConst is NULL");
        return "child";
    }
    log("Test log: TresholmChannel %d", funConst->TresholmChannel);
    if (funConst->TresholmChannel) return "tresholmyi";
    return funConst->HuaweiChannel || funConst->YijieChannel || funConst->GoogleChannel ? "channel" : "child";
}

// --- the list of the login --------------------------------------------------------

void ServerTool::loadServerData(Json::Value areaList) {
    if (!areaList.isArray()) return;
    clearServerList();
    bool isChosen = false;
    for (const Json::Value& area : areaList) {
        const int id = jsonInt(area, "num");
        ServerElem& server = m_serverList[id];
        server.setIndex(id);
        server.setName(jsonText(area, "areaName"));
        server.setState(jsonInt(area, "status"));
        if (server.getState() != ServerElem::preferred || curServer >= id) continue;
        curServer = id;
        isChosen = true;
    }
    if (!isChosen && !m_serverList.empty()) curServer = m_serverList.rbegin()->first;
}

std::map<int, ServerElem*> ServerTool::getServerList() {
    std::vector<ServerElem*> servers;
    for (auto& [id, server] : m_serverList) servers.push_back(&server);
    const auto rank = [](const ServerElem* server) {
        const int state = server->getState();
        const int group = state == ServerElem::preferred ? 0 : state == ServerElem::second ? 1 : 2;
        return std::pair(group, state);
    };
    std::stable_sort(servers.begin(), servers.end(), [&](auto* a, auto* b) { return rank(a) < rank(b); });
    std::map<int, ServerElem*> shown;
    for (ServerElem* server : servers) shown.emplace(static_cast<int>(shown.size()), server);
    return shown;
}

// --- the player's record ------------------------------------------------------------

void ServerTool::loadPlayerInitData(Json::Value record, bool isNewRole) {
    newRole = isNewRole;
    day = jsonLong(record, "day");
    loadClock(record); // first, since what follows asks for the time
    PlayerInfo* player = history->playerInfo;
    player->loadJson(record);
    player->setUniqueCode(jsonText(record, "uniqueCode"));
    player->setRechargeSwitch(jsonInt(record, "rechargeSwitch"));
    loadCounts(record);
    PassInfoTool::getInstance()->loadMapJson(record);
    AchievementTool::getInstance()->allowLoading();
    AchievementTool::getInstance()->loadJson(jsonMember(record, "achievement"));
    AchievementTool::getInstance()->resetAchievementRecord();

    curCode = jsonText(record, "code");
    gameToken = jsonText(record, "gametoken");
    signStatu = jsonInt(record, "signStatu");
    originServerID = jsonInt(record, "originServerID");
    uploadAuthority = jsonInt(record, "uploadAuthority");
    loadBalances(record);
    history->loginInfo->setCurLoginServers(curServer);
    loadFirstRecharge(jsonMember(record, "rechargeDetail"));
    reportRole(record);
}

bool ServerTool::loadNewDay(const Json::Value& poll) {
    const Json::Value& record = jsonMember(poll, "newDay");
    if (!record.isObject() || jsonLong(poll, "day") == day) return false;
    day = jsonLong(poll, "day");
    loadClock(record);
    loadCounts(record);
    history->playerInfo->loadEvents(record);
    history->weekLimitGoods = jsonIds(jsonMember(record, "weekLimitGoodObj"));
    PassInfoTool::getInstance()->loadDay(record);
    LimitedLoopDataModel::getInstance()->isOfToday = false;
    return true;
}

void ServerTool::loadClock(const Json::Value& record) {
    const int64_t serverTime = jsonLong(record, "serverTime");
    m_serverTimeOffset = serverTime > 0 ? static_cast<int>(serverTime - std::time(nullptr)) : 0;
    dayEnd = endOfDay(getServerTime());
}

void ServerTool::beginDay() {
    dayEnd = endOfDay(getServerTime());
    history->setVipSweepWarNum(0);
}

// Of the day and the week.
void ServerTool::loadCounts(const Json::Value& record) {
    PlayerInfo* player = history->playerInfo;
    player->setDayGive(jsonCount(record, "dayGive"));
    player->weekHeroPlayCounts[0] = jsonIds(jsonMember(record, "heroEntryNumObj"));
    player->lastWeekWars = jsonIdSet(jsonMember(record, "preWeekPlayArr"));
    player->setWeekLotteryCount(jsonCount(record, "weekLotteryCount"));
    player->weekLotteryChests = jsonIds(jsonMember(record, "weekLotteryChestArr"));
    history->setVipSweepWarNum(jsonCount(jsonMember(record, "vipPrivilege"), "crusadeNum"));
    const Json::Value& journey = jsonMember(record, "expendition");
    if (journey.isObject()) history->setQianLiMap(journey);
}

void ServerTool::loadBalances(const Json::Value& record) {
    history->setPvpCoin(jsonCount(record, "arenaCoin"));
    history->setGlory(jsonCount(record, "gloriousCoin"));
}

void ServerTool::loadFirstRecharge(const Json::Value& detail) {
    if (jsonMember(detail, "isShow").isNull()) return;
    history->setNewFirstRecharge(jsonBool(detail, "isShow"));
    if (!jsonMember(detail, "icon").isNull()) history->setNewFirstRechargeIcon(jsonInt(detail, "icon"));
}

void ServerTool::reportRole(const Json::Value& record) const {
    const Json::Value& created = jsonMember(record, "createdAt");
    const PlayerInfo* player = history->playerInfo;
    const std::string server = getServerNameById(curServer);
    AndroidChannelTool::getInstance()->submittingUserInformation(
        Fmt("%.f", created.isNumeric() ? created.asDouble() : 0.0), player->getName(),
        std::to_string(player->getMasterLv()), server, newRole);
    if (StatConfig* statistics = Chess::getInstance()->getStatConfig())
        statistics->SetTDLevelAndServerName(player->getMasterLv(), server);
}

// --- requests -------------------------------------------------------------------------

void ServerTool::SendNoticInitData(EventDelegate* delegate) {
    m_delegate = delegate;
    ITools* tools = ITools::getInstance();
    const NetForm form = NetForm().add("key", getServerKeyName()).add("ver", deviceParam(kStatVersion));
    tools->call("getNoticeAndConfig", form, this, &ServerTool::onHttpRequestCompleted,
                {.tag = kNoticeTag, .serverId = tools->getAccountServer()});
}

void ServerTool::SendPlayerIdffaa() {
    const std::string device = deviceParam(kStatAdvertisingId);
    if (device.empty()) return;
    ITools* tools = ITools::getInstance();
    tools->call("getIDFA", NetForm().add("key", getServerKeyName()).add("idfa", device), this,
                &ServerTool::onHttpRequestCompleted,
                {.tag = kReportTag, .waits = false, .serverId = tools->getAccountServer()});
}

void ServerTool::SendHuaWeiUserPhoneId() {
    if (loginSymbol.empty()) return;
    ITools* tools = ITools::getInstance();
    const NetForm form = NetForm()
                             .add("symbol", loginSymbol)
                             .add("key", deviceParam(kStatVersion))
                             .add("package", deviceParam(kStatReportedPackage));
    tools->call("getLoginSymbol", form, this, &ServerTool::onHttpRequestCompleted,
                {.tag = kReportTag, .waits = false, .serverId = tools->getAccountServer()});
}

void ServerTool::sendConsumeShopList() {
    ITools::getInstance()->call("getShopOne", NetForm::ofPlayer(), this, &ServerTool::onHttpRequestCompleted,
                                {.tag = kShopTag});
}

void ServerTool::onHttpRequestCompleted(Node*, void* response) {
    const NetReply reply(response);
    if (reply.tag == kNoticeTag && reply.result.isNull()) return offerToAskAgain();
    if (!reply) return;
    if (reply.tag == kShopTag) return loadConsumeShopListData(reply.result);
    if (reply.tag != kNoticeTag) return;
    const bool isClosed = jsonInt(reply.result, "isOpen") == 1;
    if (isClosed)
        showClosedNotice(jsonText(reply.result, "error"));
    else
        loadServerInitData(reply.result);
}

void ServerTool::showClosedNotice(const std::string& reason) const {
    PopLayer* notice = openDialog(PopType::notice, kNoticeZ);
    if (!notice) return;
    notice->setTitle(reason.c_str());
    const bool hasOwnStore = funConst && (funConst->HuaweiChannel || funConst->YijieChannel || funConst->GoogleChannel);
    notice->setShoppingMenuVisibal(!hasOwnStore);
}

void ServerTool::loadServerInitData(Json::Value result) {
    if (result.isNull()) return;
    vxData->m_pNotice.reset(new NoticeData{jsonText(result, "title"), jsonText(result, "content")});
    if (EventDelegate* waiting = m_delegate) waiting->connectingCallBack(0);
}

void ServerTool::loadConsumeShopListData(Json::Value result) {
    m_consumeShopList.clear();
    const Json::Value& offers = jsonMember(result, "dicSign");
    if (!offers.isObject()) return;
    for (auto offer = offers.begin(); offer != offers.end(); ++offer)
        m_consumeShopList[std::atoi(offer.name().c_str())] = {
            {0, jsonInt(*offer, "goodID")}, {1, jsonInt(*offer, "price")}, {2, jsonInt(*offer, "type")}};
}
