// Calls of the server's cloud functions: what is sent, and what becomes of the answer.
#include "net/ITools.h"

#include <random>
#include <sys/time.h>

#include "battle/hud/ShortcutFunctionLayer.h"
#include "core/ChessApplication.h"
#include "core/GameSettings.h"
#include "core/MD5Digest.h"
#include "data/ChessData.h"
#include "data/FunctionConst.h"
#include "model/History.h"
#include "model/JsonFields.h"
#include "model/PlayerInfo.h"
#include "model/ServerError.h"
#include "net/PrivateAddress.h"
#include "net/ServerTool.h"
#include "screens/login/ReturnToLogin.h"
#include "ui/dialogs/DJPopLayer.h"
#include "ui/dialogs/PopLayer.h"

namespace {

enum { kAccountServer = 999, kGoogleAccountServer = 998 };
constexpr int kRetryZ = 997;
constexpr int kNoRetryCode = 666;
constexpr int kInvalidDataNotice = 5;
constexpr long kNoConnection = -1, kNotLoggedIn = 401;
constexpr std::string_view kReplyStart = "{\"result\":";
constexpr std::string_view kCheckValue = "\"validate\":";

// Servers of the first generation answer 200 or 201, and never offer to send again.
bool isLegacyMode() {
    const FunctionIsOpen* mode = vxData ? vxData->m_mFunctionIsOpen["newrescode"] : nullptr;
    return mode && mode->isopen == 0;
}

bool isAccepted(long status, bool legacy, bool handleAnyStatus) {
    if (legacy) return status == 200 || status == 201 || handleAnyStatus;
    return status >= 200 && status < 300;
}

// Of two members with one name a reader keeps the last.
bool namesMembersOnce(const std::string& reply) {
    Json::CharReaderBuilder rules;
    rules["rejectDupKeys"] = true;
    const std::unique_ptr<Json::CharReader> reader(rules.newCharReader());
    Json::Value unused;
    return reader->parse(reply.data(), reply.data() + reply.size(), &unused, nullptr);
}

// The check value covers the result up to itself. So it must end the result, and nothing
// behind it may take the place of what it covers.
bool isProved(const std::string& reply, const std::string& check) {
    const size_t marker = reply.find(kCheckValue);
    if (!reply.starts_with(kReplyStart) || marker == std::string::npos) return false;
    const std::string end = "\"" + check + "\"}";
    if (reply.compare(marker + kCheckValue.size(), end.size(), end) != 0) return false;
    const std::string covered = reply.substr(kReplyStart.size(), marker - kReplyStart.size() - 1) + "}";
    return check == MD5Digest().ToMD5(covered) && namesMembersOnce(reply);
}

// Of the login in which a call was made; empty for one that needs none.
std::string tokenOf(const std::string& call) { return jsonText(parseJson(call), "gameToken"); }

// The account has logged in elsewhere: whatever the player did from now on would be refused. The reason stays until
// he has read it, since he may hold the other device.
void leaveLostLogin(const std::string& reason) {
    returnToLogin();
    DJPopLayer* notice = DJPopLayer::create();
    notice->setTitle(reason);
    notice->setConfirmVisible();
    ChessApplication::getInstance()->AddFunctionLayer(notice, kRetryZ);
}

std::string lastSegment(const std::string& url) { return url.substr(url.rfind('/') + 1); }

// Tells this run's calls from those of every other, also on the server.
std::string newKeyPrefix() {
    std::random_device random;
    return Fmt("%08x%08x-", static_cast<unsigned>(random()), static_cast<unsigned>(random()));
}

bool isBattleReport(const std::string& tag) {
    return tag.starts_with("REQ_") && (tag.ends_with("_SUCCESS") || tag.ends_with("_FAIL"));
}

} // namespace

ITools* ITools::getInstance() {
    static auto* const instance = new ITools;
    return instance;
}

ITools::ITools() : m_keyPrefix(newKeyPrefix()), m_randGen(static_cast<unsigned>(std::time(nullptr))) {
    initData(readFileWithPath("json/dic_stateList.json"));
}

void ITools::initData(const Json::Value& table) {
    m_apiUrlMap.clear();
    if (!table.isArray()) return;
    for (const Json::Value& server : table) m_apiUrlMap[jsonInt(server, "id")] = jsonText(server, "APIURL");
}

int ITools::getAccountServer() const {
    return funConst && funConst->GoogleChannel ? kGoogleAccountServer : kAccountServer;
}

std::string ITools::baseUrl(int serverId) const {
    const auto found = m_apiUrlMap.find(serverId);
    const bool isKnown = found != m_apiUrlMap.end() && !found->second.empty();
    return isKnown ? found->second : GameSettings::getInstance().getText("cloudHost");
}

bool ITools::isSafeForPasswords(int serverId) const {
    return isPrivateAddress(baseUrl(serverId > 0 ? serverId : ServerTool::getInstance()->getCurServer()));
}

std::vector<std::string> ITools::getConnectingNetHead(int serverId) {
    ServerTool* servers = ServerTool::getInstance();
    if (serverId <= 0) serverId = servers->getCurServer();
    timeval now{};
    gettimeofday(&now, nullptr);
    const std::string time = std::to_string(now.tv_sec) + std::to_string(now.tv_usec);
    const std::string signature = MD5Digest().ToNETMD5(time + servers->getKey(serverId));
    return {"X-LC-Id: " + servers->getId(serverId), "X-LC-Sign: " + signature + "," + time,
            "Content-Type: application/json"};
}

// --- sending ----------------------------------------------------------------

void ITools::call(const char* function, const NetForm& form, Ref* screen, ResultHandler handler, CallOptions options) {
    const Weak<Ref> alive(screen);
    if (options.onFailure)
        options.onFailure = [alive, onFailure = std::move(options.onFailure)] {
            if (alive.get()) onFailure();
        };
    const auto onReply = [alive, handler = std::move(handler)](Node*, void* response) {
        const NetReply reply(response);
        // Whatever changes a vice general can change his main general's effects.
        if (!jsonMember(reply.result, "adminInfo").isNull()) history->setGeneralSeid(reply.result);
        if (alive.get() && handler) handler(reply.result);
    };
    connectingNetwork(function, HttpRequest::Type::POST, onReply, form.body(), std::move(options));
}

void ITools::connectingNetwork(const char* function, HttpRequest::Type type, ReplyHandler handler,
                               const std::string& body, CallOptions options) {
    HttpData data;
    data.serverId = options.serverId > 0 ? options.serverId : ServerTool::getInstance()->getCurServer();
    data.url = baseUrl(data.serverId) + "/1.1/functions/" + function;
    data.type = type;
    data.handler = std::move(handler);
    data.onFailure = std::move(options.onFailure);
    data.body = body.c_str(); // up to its first NUL
    data.tag = options.tag ? options.tag : lastSegment(data.url);
    data.handleAnyStatus = options.handleAnyStatus;
    data.isPoll = !options.waits;
    if (options.waits) setState(data, HttpData::awaited);
    post(addHttpData(std::move(data)));
}

std::string ITools::addHttpData(HttpData data) {
    std::erase_if(m_httpDataMap,
                  [&](const auto& call) { return call.second.state == HttpData::done && call.second.tag == data.tag; });
    const std::string key = m_keyPrefix + Fmt("%010ld", ++m_callCount);
    m_httpDataMap.emplace(key, std::move(data));
    return key;
}

ITools::Calls::iterator ITools::findCall(const std::string& keyOrTag) {
    const auto found = std::find_if(m_httpDataMap.rbegin(), m_httpDataMap.rend(), [&](const auto& call) {
        return call.first == keyOrTag || call.second.tag == keyOrTag;
    });
    return found == m_httpDataMap.rend() ? m_httpDataMap.end() : std::prev(found.base());
}

void ITools::post(const std::string& key) {
    const HttpData& data = m_httpDataMap.at(key);
    std::vector<std::string> headers = getConnectingNetHead(data.serverId);
    // The same for a call that is sent again: a server that has already granted it
    // answers as before instead of granting it twice.
    headers.push_back("Idempotency-Key: " + key);
    HttpRequest* request = HttpRequest::create();
    request->setRequestType(data.type);
    request->setUrl(data.url);
    request->setHeaders(headers);
    request->setRequestData(data.body);
    request->setTag(data.tag);
    request->setResponseCallback(
        [this, key](HttpClient*, HttpResponse* response) { onHttpRequestCompleted(key, response); });
    HttpClient::getInstance()->send(request);
}

void ITools::connectingAgain(const std::string& keyOrTag) {
    const auto found = findCall(keyOrTag);
    if (found == m_httpDataMap.end()) return;
    HttpData& data = found->second;
    if (data.state != HttpData::failed && data.state != HttpData::done) return;
    setState(data, HttpData::awaited);
    post(found->first);
}

// --- answers ----------------------------------------------------------------

void ITools::onHttpRequestCompleted(const std::string& key, HttpResponse* response) {
    HttpData& data = m_httpDataMap.at(key);
    const bool legacy = isLegacyMode();
    const long status = response->getResponseCode();
    const std::string& body = response->getResponseData();
    const bool accepted = isAccepted(status, legacy, data.handleAnyStatus);
    // A public network answers every call with a page of its own until the player has signed in.
    const bool isForeign = accepted && !body.empty() && !parseJson(body).isObject();
    if (isForeign || (legacy && (status == kNoConnection || body.empty()))) {
        setState(data, HttpData::failed);
        offerRetry(key);
    } else if (status == kNotLoggedIn && !tokenOf(data.body).empty()) {
        // Only the first refusal leads out and gives the reason; the other open calls end silently.
        const bool isOfThisLogin = tokenOf(data.body) == ServerTool::getInstance()->getGameToken();
        setState(data, HttpData::failed);
        giveUp(key);
        if (isOfThisLogin) leaveLostLogin(jsonText(parseJson(body), "error"));
    } else if (!accepted) {
        setState(data, HttpData::failed);
        removeLoading();
        reportError(key, parseJson(body), !legacy);
    } else if (VerificationNetData(body)) {
        // The wait ends last, so that it goes on where the handler calls again.
        if (data.handler) data.handler(nullptr, response);
        finish(key);
    } else {
        giveUp(key);
    }
}

void ITools::reportError(const std::string& key, const Json::Value& reply, bool mayRetry) {
    const ServerError refusal = ServerError::read(reply);
    const bool asksToSendAgain = refusal.kind == ServerError::retry;
    const bool offersRetry = asksToSendAgain || (mayRetry && jsonInt(reply, "code") != kNoRetryCode);
    if (refusal.kind == ServerError::message)
        log("%s is refused: %s", lastSegment(m_httpDataMap.at(key).url).c_str(), refusal.text.c_str());
    // First: what the screen has to say of it must not cover the server's reason.
    if (!offersRetry) giveUp(key);
    if (!reply.empty() && history && !asksToSendAgain) history->parseErrorMsg(reply, key);
    const Json::Value& error = jsonMember(reply, "error");
    const bool namesGift = !jsonMember(error, "isGift").isNull() && !jsonMember(error, "gifttype").isNull();
    if (mayRetry && namesGift && history && history->playerInfo)
        history->playerInfo->setGift(jsonInt(error, "isGift"), jsonInt(error, "gifttype"));
    if (offersRetry) offerRetry(key);
}

void ITools::offerRetry(const std::string& key) {
    HttpData& data = m_httpDataMap.at(key);
    // Polls go on while the player is offline: one dialog is enough for them.
    if (data.isPoll && isRetryOpen(data.tag)) return giveUp(key);
    Scene* scene = Director::getInstance()->getRunningScene();
    PopLayer* dialog = scene ? PopLayer::create(PopType::retry, nullptr, 0, 0) : nullptr;
    if (!dialog) return giveUp(key);
    dialog->setTag(key);
    // Or a server that keeps failing would hold the player on the battlefield for good.
    if (isBattleReport(data.tag))
        dialog->allowGivingUp([this, key] {
            if (m_httpDataMap.count(key) && m_httpDataMap.at(key).state == HttpData::failed) giveUp(key);
        });
    scene->addChild(dialog, kRetryZ);
    data.retryDialog = dialog;
}

bool ITools::isRetryOpen(const std::string& tag) const {
    return std::any_of(m_httpDataMap.begin(), m_httpDataMap.end(), [&](const auto& entry) {
        const Node* dialog = entry.second.retryDialog;
        return entry.second.tag == tag && dialog && dialog->isRunning();
    });
}

// The latest call of a tag stays: screens may ask for it by that.
void ITools::finish(const std::string& key) {
    const auto found = m_httpDataMap.find(key);
    setState(found->second, HttpData::done);
    if (findCall(found->second.tag) != found) m_httpDataMap.erase(found);
}

void ITools::giveUp(const std::string& key) {
    const std::function<void()> onFailure = m_httpDataMap.at(key).onFailure;
    finish(key);
    if (onFailure) onFailure();
}

bool ITools::VerificationNetData(const std::string& reply) {
    const Json::Value body = parseJson(reply);
    const Json::Value& result = jsonMember(body, "result");
    if (result.isNull()) return true;
    const Json::Value& check = jsonMember(result, "validate");
    if (check.isString() && isProved(reply, check.asString())) return true;
    if (ChessApplication* application = ChessApplication::getInstance())
        application->AddFunctionLayer(ShortcutFunctionLayer::create(nullptr, kInvalidDataNotice, 0, 0));
    return false;
}
