// From the channel's login to the login at the account server.
#include "core/GameSettings.h"
#include "core/JsonText.h"
#include "core/MD5Digest.h"
#include "data/FunctionConst.h"
#include "model/History.h"
#include "model/JsonFields.h"
#include "model/LoginInfo.h"
#include "net/ITools.h"
#include "platform/AndroidChannelTool.h"
#include "platform/JavaCalls.h"

namespace {

// Each request carries one of these, and the answer is sorted by it in onHttpRequestCompleted and
// takeCheck. kChannelTag also serves in error reports: failures of the X7, Douyin, Huawei and
// platform checks are passed on under it.
constexpr const char* kChannelTag = "CHANNEL_GAME_LOGIN";
constexpr const char* kDouyinTag = "CHANNEL_DOUYINGAME_LOGIN";
constexpr const char* kGoogleTag = "GOOGLE_GAME_LOGIN";
constexpr const char* kHuaweiTag = "FUNC_CHECK_HUAWEI";
constexpr const char* kX7Tag = "X7_CHANNEL_GAME_LOGIN";
constexpr const char* kPlatformTag = "REQ_GOOGLESENDLOGIN";
constexpr const char* kUCTag = "UCCHANNEL_GAME_LOGIN";

// A std::string must not be made from a null pointer, so a missing value becomes the empty text.
std::string textOf(const char* text) { return text ? text : ""; }

// Identities come as texts or as numbers.
std::string identityIn(const Json::Value& reply, const char* member) {
    const Json::Value& identity = jsonMember(reply, member);
    // The number 12345 gives "12345", a missing or null member the empty text. Objects and arrays
    // are kept out, because asString throws on them.
    return identity.isConvertibleTo(Json::stringValue) ? identity.asString() : "";
}

// How both the account server and the aggregator say that a session holds.
bool isConfirmed(const NetReply& reply) { return jsonInt(reply.result, "result") != 0; }

// The aggregator itself is asked in builds without a check function at the account server.
bool asksAggregator() {
    // Has to agree with the branches of verificationYiJieLoginState: it tells
    // onHttpRequestCompleted whether an answer tagged kChannelTag came from the aggregator or from
    // the account server.
    return !(funConst->QuickChannel || funConst->DouyinChannel || funConst->HuaweiChannel || funConst->GoogleChannel);
}

} // namespace

// --- the start ------------------------------------------------------------------

void AndroidChannelTool::startGameLogin(EventDelegate* screen) {
    // Stored before the Java side is called, so that whatever it reports finds the screen that
    // waits.
    delegate = screen;
    startChannelLogin(funConst->HuaweiChannel ? "huaWei" : funConst->YijieChannel ? "yiJie" : "");
}

void AndroidChannelTool::startGoogleGameLogin(EventDelegate* screen, int which) {
    delegate = screen;
    startChannelLogin(which == 0 ? "google" : which == 1 ? "facebook" : "");
}

// --- checks -----------------------------------------------------------------------

void AndroidChannelTool::verificationYiJieLoginState(const char* appValue, const char* sdk, const char* uin,
                                                     const char* sess) {
    // Kept as members because they outlive this call: askAggregator builds its address from all
    // four, and logIn sends userId once the answer is there.
    app = textOf(appValue);
    channelSubId = textOf(sdk);
    userId = textOf(uin);
    session = textOf(sess);
    const NetForm user = NetForm().add("token", session).add("uid", userId);
    // The first switch that fits decides, so Douyin and Google come before Quick. A Quick build
    // for Mi sends no check and goes straight on to the account server's login. The tag given here
    // determines how takeCheck reads the answer.
    if (funConst->DouyinChannel)
        check("byteDanceCheckUser", NetForm().add("app_id", app).add("access_token", session).add("ts", 0), kDouyinTag);
    else if (funConst->GoogleChannel)
        check("newQuickSDKGoogleCheckUser", user, kGoogleTag);
    else if (funConst->QuickChannel && funConst->MiChannel)
        logIn(LoginInfo::yiJie, "YiJie");
    else if (funConst->QuickChannel)
        check("QuickSDKCheckUser", user, kChannelTag);
    else
        askAggregator();
}

void AndroidChannelTool::huaweiLoginSuccess(const char* playerId, const char* playerLevel, const char* playerSSign,
                                            const char* ts) {
    userId = textOf(playerId);
    // The signature holds for all of them together.
    Json::Value proof;
    proof["playerLevel"] = textOf(playerLevel);
    proof["playerSSign"] = textOf(playerSSign);
    proof["ts"] = textOf(ts);
    // For this channel the session is a JSON text of three values, without the player's id, while
    // the check below sends all four as separate fields.
    session = jsonToText(proof);
    const NetForm form = NetForm()
                             .add("playerId", userId)
                             .add("playerLevel", textOf(playerLevel))
                             .add("playerSSign", textOf(playerSSign))
                             .add("ts", textOf(ts));
    check("huaweiCheckLogin", form, kHuaweiTag, false);
}

void AndroidChannelTool::verificationLoginState(const char* token) {
    // For UC this is the sid that gets signed, for the other channel the tokenkey; either way the
    // user's id is known only from the answer.
    session = textOf(token);
    if (funConst->UCChannel)
        askUC();
    else
        check("XiaoqiSDKCheckUser", NetForm().add("tokenkey", session).add("type", 0), kX7Tag);
}

void AndroidChannelTool::onLoginGoogleSucceed(std::string userData) {
    platformData = userData;
    session = userData;
    userId.clear(); // whose it is comes with the answer
    const Json::Value data = parseJson(platformData);
    NetForm form;
    form.add("channelID", funConst->getChannelId());
    // Text that parses is sent in two shapes: unchanged in the form, and as real JSON in the body.
    // Text that does not parse goes as plain text in both.
    if (data.isNull())
        form.add("userData", platformData);
    else
        form.add("userData", platformData, kFormOnly).add("userData", jsonToText(data), kBodyOnly | kRawJson);
    ITools::getInstance()->call("channelLogin", form, this, &AndroidChannelTool::onHttpRequestCompleted,
                                {.tag = kPlatformTag, .onFailure = [this] { channelLoginout(1); }});
}

void AndroidChannelTool::check(const char* function, const NetForm& form, const char* tag, bool waits) {
    ITools* tools = ITools::getInstance();
    // A call that fails ends in channelLoginout(1), so the waiting screen hears of it as it does
    // of a refused login. Capturing this is sound because the instance is never destroyed.
    tools->call(function, form, this, &AndroidChannelTool::onHttpRequestCompleted,
                {.tag = tag, .waits = waits, .serverId = tools->getAccountServer(), .onFailure = [this] {
                     channelLoginout(1);
                 }});
}

void AndroidChannelTool::askAggregator() {
    HttpRequest* request = HttpRequest::create();
    // The values are encoded since they stand in a query: a session "a&b" must travel as "a%26b",
    // or it would end at the "&".
    request->setUrl(GameSettings::getInstance().getText("aggregatorHost") +
                    "/login/check.html?app=" + percentEncode(app) + "&sdk=" + percentEncode(channelSubId) +
                    "&uin=" + percentEncode(userId) + "&sess=" + percentEncode(session));
    request->setTag(kChannelTag);
    // This request goes past ITools and has no onFailure. A failed transfer comes to the same
    // callback, which therefore has to look at isSucceed itself.
    request->setResponseCallback(
        [this](HttpClient*, HttpResponse* response) { onHttpRequestCompleted(nullptr, response); });
    HttpClient::getInstance()->send(request);
}

void AndroidChannelTool::askUC() {
    const GameSettings& settings = GameSettings::getInstance();
    // getStrChannelId answers with the game key from here on.
    channelSubId = settings.getText("ucGameKey");
    Json::Value body;
    body["id"] = static_cast<Json::Int64>(ITools::getInstance()->getcurrTimeSec());
    body["game"]["gameId"] = settings.getInt("ucGameId");
    body["data"]["sid"] = session;
    // The signature covers "sid=", the session and the key, joined without separators. The session
    // must be the very text sent as "sid" above: signing "abc" and sending another would not
    // match.
    body["sign"] = MD5Digest().ToNETMD5("sid=" + session + settings.getText("ucApiKey"));
    HttpRequest* request = HttpRequest::create();
    request->setRequestType(HttpRequest::Type::POST);
    request->setUrl(settings.getText("ucHost") + "/cp/account.verifySession");
    request->setRequestData(jsonToText(body));
    request->setTag(kUCTag);
    request->setResponseCallback(
        [this](HttpClient*, HttpResponse* response) { onucHttpRequestCompleted(nullptr, response); });
    HttpClient::getInstance()->send(request);
}

// --- answers ------------------------------------------------------------------------

void AndroidChannelTool::onHttpRequestCompleted(Node*, void* response) {
    if (!response) return;
    const NetReply reply(response);
    // Only the aggregator's own answer is judged here, since it needs both a successful transfer
    // and a result other than 0. The return keeps takeCheck from handling it a second time.
    if (asksAggregator() && reply.tag == kChannelTag) {
        const bool arrived = static_cast<HttpResponse*>(response)->isSucceed();
        if (arrived && isConfirmed(reply))
            logIn(LoginInfo::yiJie, "YiJie");
        else
            fail(reply.body, kChannelTag);
        return;
    }
    takeCheck(reply);
}

void AndroidChannelTool::takeCheck(const NetReply& reply) {
    // These three are recognised first because they are judged by the identity they bring, the
    // platform login by its result as well. The remaining tags depend on isConfirmed alone.
    if (reply.tag == kX7Tag) return takeIdentity(reply, "guid", userId);
    if (reply.tag == kDouyinTag) return takeIdentity(reply, "sdk_open_id", openId);
    if (reply.tag == kPlatformTag) return takePlatformLogin(reply);
    const bool isGoogle = reply.tag == kGoogleTag;
    if (!isConfirmed(reply))
        fail(reply.body, isGoogle ? kGoogleTag : kChannelTag);
    else if (isGoogle)
        logIn(LoginInfo::google, "Google");
    else if (reply.tag == kHuaweiTag)
        logIn(LoginInfo::huaWei, "HuaWei");
    else
        logIn(LoginInfo::yiJie, "YiJie");
}

// The channel's wrapper hears whose login it was, or of the former one.
void AndroidChannelTool::takeIdentity(const NetReply& reply, const char* member, std::string& identity) {
    const std::string found = identityIn(reply.result, member);
    if (found.empty()) {
        fail(reply.body, kChannelTag);
    } else {
        // Identity refers to userId or openId itself. For X7 it must be set before logIn, which
        // sends userId; for Douyin only openId changes and the login goes out with the id the
        // channel reported. After a failure the former value stays and is what the wrapper gets.
        identity = found;
        logIn(LoginInfo::yiJie, "YiJie");
    }
    x7SdkSetGuid(identity);
}

// The account server read out of the user data who it is.
void AndroidChannelTool::takePlatformLogin(const NetReply& reply) {
    userId = identityIn(reply.result, "userId");
    // Both are needed: a confirmed answer without an id would log in nobody in particular. The id
    // is taken over before the test, so a refused login does not bring back the former one.
    if (isConfirmed(reply) && !userId.empty())
        logIn(LoginInfo::yiJie, "YiJie");
    else
        fail(reply.body, kChannelTag);
}

void AndroidChannelTool::onucHttpRequestCompleted(Node*, void* response) {
    if (!response) return;
    const NetReply reply(response);
    const Json::Value& data = jsonMember(reply.body, "data");
    // Read from the body's "data" member, not from result as in the other checks. It is
    // overwritten even on failure, so no earlier account remains.
    accountId = identityIn(data, "accountId");
    // Without an account all such players would share one.
    if (!static_cast<HttpResponse*>(response)->isSucceed() || accountId.empty()) return fail(reply.body, kUCTag);
    // Account 42 with creator "UC" becomes "42_UC".
    userId = accountId + "_" + identityIn(data, "creator");
    logIn(LoginInfo::yiJie, "YiJie");
}

// The session goes along by itself.
void AndroidChannelTool::logIn(int kind, const char* channel) {
    // Takes userId and delegate as they are now, so callers must have set the id before.
    history->loginInfo->SendLoginOrRegister(LoginInfo::login, kind, channel, userId, delegate);
}

void AndroidChannelTool::fail(const Json::Value& reply, const char* tag) {
    channelLoginout(1);
    // The screen has been told already; an answer without a body adds no message to that.
    if (!reply.isNull()) history->parseErrorMsg(reply, tag);
}
