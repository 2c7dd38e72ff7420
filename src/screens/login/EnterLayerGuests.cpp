// Logins without a typed name and password.
#include "core/ChessSound.h"
#include "core/DeviceSecret.h"
#include "model/History.h"
#include "model/JsonFields.h"
#include "model/LoginInfo.h"
#include "net/ITools.h"
#include "net/ServerTool.h"
#include "platform/JavaCalls.h"
#include "screens/login/AgreementTick.h"
#include "screens/login/EnterLayer.h"
#include "ui/kit/Kit.h"

namespace {

constexpr const char* kOpenIdFunction = "loginByOpenId";
constexpr size_t kPasswordLength = 16; // what the password's box takes

// Sixteen of thirty-two signs: nobody can guess or list them. Empty when the system gives
// no random bytes.
std::string makePassword() {
    // Letters and digits that look alike, such as l and 1 or o and 0, are left out. As 256 is a
    // multiple of 32, each sign comes from exactly eight byte values and none is more likely than
    // another. Byte 200 gives 200 % 32 = 8, the letter i.
    constexpr std::string_view kSigns = "abcdefghijkmnpqrstuvwxyz23456789";
    std::string password = randomBytes(kPasswordLength);
    for (char& letter : password) letter = kSigns[static_cast<unsigned char>(letter) % kSigns.size()];
    return password;
}

} // namespace

void EnterLayer::callBackGuest(Ref*) {
    if (!passes({{isRegistrationOpen(), "lirrazhuce"}, {agreement->isTicked(), "noagree"}})) return;
    LoginInfo* info = history->loginInfo;
    info->saveAgreeLogin();
    // A guest who has played here before gets his old account back instead of a new one. The name
    // is under key 1 and the password under key 2; at() throws if either is missing.
    const std::map<int, std::string> saved = info->loadGuestLogin();
    if (saved.size() >= 2)
        return info->SendLoginOrRegister(LoginInfo::login, LoginInfo::account, saved.at(1), saved.at(2), this);
    const std::string password = makePassword();
    // An empty password means there were no random bytes, so nothing is registered.
    if (!passes({{!password.empty(), "weizhicuowu"}})) return;
    // The remainder is 0 to 89, so the number always has two digits, 10 to 99: byte 200 gives 10 +
    // 20 = 30. Together with the seconds it makes equal names less likely for guests who register
    // at the same moment.
    const int digits = 10 + static_cast<unsigned char>(randomBytes(1)[0]) % 90;
    const std::string name = Fmt("yk%d%ld", digits, ITools::getInstance()->getcurrTimeSec());
    info->SendLoginOrRegister(LoginInfo::registering, LoginInfo::guest, name, password, this);
}

void EnterLayer::callBackGuest2(Ref*) {
    PlayEffect(kClickSound);
    ITools* tools = ITools::getInstance();
    // The function's name is also the tag by which onHttpRequestCompleted() knows the reply.
    tools->call(kOpenIdFunction, NetForm().add("openid", textOf(kAccount)), this, &EnterLayer::onHttpRequestCompleted,
                {.serverId = tools->getAccountServer()});
}

void EnterLayer::removeWaitLayer(float) {
    // The timer stops itself on its first call, so it acts once however it was scheduled.
    unschedule(&EnterLayer::removeWaitLayer);
    ITools::getInstance()->removeWaitLayer();
}

void EnterLayer::onHttpRequestCompleted(Node*, void* response) {
    const NetReply reply(response);
    // A failed reply leaves the panel open.
    if (!reply) return;
    if (reply.tag == kOpenIdFunction) {
        ServerTool* servers = ServerTool::getInstance();
        servers->loadServerData(jsonMember(reply.result, "areaList"));
        history->loginInfo->setVerification(jsonBool(reply.result, "isReferCardid"));
        // The two values belong together: they are stored only if both came as text, otherwise
        // neither is touched.
        if (jsonMember(reply.result, "objID").isString() && jsonMember(reply.result, "markCode").isString()) {
            servers->setObjID(jsonText(reply.result, "objID"));
            vxToSetUserUniqueID(servers->getObjID());
            servers->setMarkCode(jsonText(reply.result, "markCode"));
        }
    }
    finish();
}
