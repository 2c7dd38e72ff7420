/*
 * Logs a player in or registers him at the account server, and keeps accounts, server choices and
 * tutorial steps in login.dat. SendLoginOrRegister() stores the request before the call, since the
 * reply handler learns from it whose login it was. A good reply runs through takeLogin() to
 * rememberLogin(), which fills the entry of kind lastLogin; activeAccount() reads the name there,
 * on which server choices and tutorial steps hang. load() fills the maps at construction, and
 * save() writes them back whole after a change.
 */
#include "model/LoginInfo.h"

#include "core/ChessApplication.h"
#include "core/DeviceSecret.h"
#include "core/Texts.h"
#include "data/FunctionConst.h"
#include "data/ModConst.h"
#include "model/JsonFields.h"
#include "model/LocalFile.h"
#include "net/ITools.h"
#include "net/ServerTool.h"
#include "platform/AndroidChannelTool.h"
#include "platform/JavaCalls.h"
#include "platform/ThinkingAnalyTool.h"
#include "screens/login/RealNameAuthenticationLayer.h"

namespace {

constexpr size_t kMostAccounts = 10;
constexpr const char* kLoginFile = "login.dat";
constexpr const char* kGuestFile = "guestLogin.dat";
constexpr const char* kAgreeFile = "agree.json";

// Channels are the kinds from yiJie, 6, on, so a kind added behind it counts as a channel, too.
bool isChannel(int kind) { return kind >= LoginInfo::yiJie; }

// The channel's login is over: the screen must be ready to start it again.
void tellFailure(int kind, EventDelegate* screen) {
    if (isChannel(kind) && screen) screen->RunFunction(1);
}

// Files of older versions hold the password as it is; the next save seals it.
std::string passwordIn(const Json::Value& entry, const char* member, const std::string& owner) {
    const std::string text = jsonText(entry, member);
    return isSealedSecret(text) ? openSecret(text, owner) : text;
}

} // namespace

LoginInfo::LoginInfo() { load(); }

LoginInfo::~LoginInfo() {
    for (const auto& [kind, entry] : loginElems) delete entry;
}

// --- logging in -----------------------------------------------------------

void LoginInfo::SendLoginOrRegister(int type, int kind, std::string name, std::string password, EventDelegate* target) {
    // The address is checked before anything is stored, so a refused call leaves the former
    // request in place. For a channel login the password, and so guid, is the channel's user id.
    ITools* tools = ITools::getInstance();
    if (!tools->isSafeForPasswords(tools->getAccountServer())) {
        tools->createGlobalPrompt(LL("lianjiebuanquan"), false);
        return tellFailure(kind, target);
    }
    delegate = target;
    request = {type, kind, name};
    guid = password;

    const std::string session = isChannel(kind) ? AndroidChannelTool::getInstance()->getSession() : "";
    const NetForm form = NetForm()
                             .add("kind", kind)
                             .add("name", name)
                             .add("password", password)
                             .add("sign", modConst->ServiceSign)
                             .add("clientInfo", ThinkingAnalyTool::getInstance()->getStrThinkingAnaly())
                             .add("session", session);
    // The failure handler holds the screen weakly, for it may close before the answer comes;
    // tellFailure() does nothing without one.
    tools->call(type == registering ? "userRegister" : "userLogin", form, this, &LoginInfo::onHttpRequestCompleted,
                {.serverId = tools->getAccountServer(),
                 .onFailure = [kind, screen = Weak<EventDelegate>(target)] { tellFailure(kind, screen); }});
}

// Code -1 shows the server's reason, or a general text when it gives none. Whatever does not end
// in a completed login falls through to tellFailure().
void LoginInfo::onHttpRequestCompleted(Node*, void* response) {
    const NetReply reply(response);
    if (jsonInt(reply.body, "code") == -1) {
        const std::string reason = jsonText(reply.body, "msg");
        ITools::getInstance()->createConfirmNode(reason.empty() ? LL("weizhicuowu") : reason, 0, nullptr);
    } else if (reply && takeLogin(reply.result)) {
        if (delegate) delegate->connectingCallBack(1);
        return;
    }
    tellFailure(request.kind, delegate);
}

// The server list is loaded before a server is picked from it. The saved choice is looked up under
// the name of the request, because activeAccount() answers the previous login until
// rememberLogin() has run.
bool LoginInfo::takeLogin(const Json::Value& result) {
    ServerTool* servers = ServerTool::getInstance();
    servers->loadServerData(jsonMember(result, "areaList"));
    servers->setInitCurServer(savedServer(accountName()));
    verification = jsonBool(result, "isReferCardid");
    userPhone = jsonText(result, "mobilePhoneNumber");
    // Without both ids nothing is remembered, so the former login stays the active one.
    if (!jsonMember(result, "objID").isString() || !jsonMember(result, "markCode").isString()) return false;

    servers->setObjID(jsonText(result, "objID"));
    servers->setMarkCode(jsonText(result, "markCode"));
    rememberLogin();
    if (request.type != registering || request.kind != registration) return true;
    ITools::getInstance()->createGlobalPrompt(LL("registersucceed"), true);
    if (!verification) ChessApplication::getInstance()->AddFunctionLayer(RealNameAuthenticationLayer::create(nullptr));
    return true;
}

// --- saved logins ---------------------------------------------------------

LoginElem* LoginInfo::getLoginElem(int kind) {
    const auto found = loginElems.find(kind);
    return found == loginElems.end() ? nullptr : found->second;
}

LoginElem& LoginInfo::elemOf(int kind) {
    LoginElem*& elem = loginElems[kind];
    if (!elem) elem = new LoginElem;
    return *elem;
}

// For a channel, request.name holds the channel's own name, so its user is known by the id in
// guid.
std::string LoginInfo::accountName() const { return isChannel(request.kind) ? guid : request.name; }

std::string LoginInfo::activeAccount() const {
    const auto found = loginElems.find(lastLogin);
    return found == loginElems.end() ? "" : found->second->curUserName;
}

void LoginInfo::rememberLogin() {
    // A fresh registration is kept as an ordinary account. Kind 0 would be lost at the next start,
    // since load() skips kinds that are not positive.
    loginId = request.kind == registration ? account : request.kind;
    LoginElem& last = elemOf(lastLogin);
    // Starting from a blank entry keeps a channel's openId from staying behind when an account
    // logs in next.
    last = LoginElem();
    last.typeName = isChannel(loginId) ? request.name : loginId == guest ? "guest" : "account";
    last.curUserName = accountName();
    if (isChannel(loginId)) {
        last.openId = guid;
        // The former server is read before the assignment replaces the list, so the player's
        // choice outlives a new login; without one it becomes "0".
        elemOf(loginId).accounts = {{0, {{"userName", guid}, {"curServers", std::to_string(savedServer(guid))}}}};
    } else {
        last.curPassword = guid;
        rememberAccount(request.name, guid);
        // rememberAccount() has put the guest into the account list as well, and his server choice
        // survives there while this list is replaced.
        if (loginId == guest) elemOf(guest).accounts = {{0, {{"userName", request.name}}}};
    }
    save();
    if (loginId != guest) return;
    Json::Value saved;
    saved["gUserName"] = request.name;
    saved["gPassWord"] = sealSecret(guid, request.name);
    writeLocalFile(kGuestFile, saved);
}

// A known name keeps its place and its server and only takes the new password. With ten names at 0
// to 9, the one at 0 goes, the others move to 0 to 8, and the new name lands at 9.
void LoginInfo::rememberAccount(const std::string& name, const std::string& password) {
    std::map<int, Account>& accounts = elemOf(account).accounts;
    for (auto& [index, saved] : accounts) {
        if (saved["userName"] != name) continue;
        saved["passWord"] = password;
        return;
    }
    if (accounts.size() >= kMostAccounts) removeAccount(accounts, accounts.begin()->first);
    accounts[static_cast<int>(accounts.size())] = {{"userName", name}, {"passWord", password}};
}

// Later ones move up.
void LoginInfo::removeAccount(std::map<int, Account>& accounts, int index) {
    // Keys must run from 0 without gaps, because new entries are put at size(). Removing 1 from 0
    // to 3 copies 2 to 1 and 3 to 2, then erases 3.
    const int last = static_cast<int>(accounts.size()) - 1;
    for (int i = index; i < last; ++i) accounts[i] = accounts[i + 1];
    accounts.erase(last);
}

// Only the list of kind account loses the name. If it was the last to log in, that entry is
// cleared as well, and activeAccount() answers an empty name from then on.
void LoginInfo::removeUserLoginElemByName(std::string name) {
    std::map<int, Account>& accounts = elemOf(account).accounts;
    const auto found =
        std::find_if(accounts.begin(), accounts.end(), [&](auto& entry) { return entry.second["userName"] == name; });
    if (found != accounts.end()) removeAccount(accounts, found->first);
    LoginElem* last = getLoginElem(lastLogin);
    if (last && last->curUserName == name) last->curUserName = last->curPassword = "";
    save();
}

// Lists are searched by rising kind, and an entry without a server is passed over so that a later
// one can answer. Each saved account must have a userName, as at() throws without it.
int LoginInfo::savedServer(const std::string& name) const {
    for (const auto& [kind, elem] : loginElems) {
        for (const auto& [index, saved] : elem->accounts) {
            const auto server = saved.find("curServers");
            if (saved.at("userName") == name && server != saved.end()) return std::atoi(server->second.c_str());
        }
    }
    return 0;
}

int LoginInfo::getCurLoginSerVers() {
    const int saved = savedServer(activeAccount());
    return saved != 0 ? saved : ServerTool::getInstance()->getCurServer();
}

// A name may stand in several lists, as a guest's does; all of them get the number, so
// savedServer() answers the same whichever it meets first.
void LoginInfo::setCurLoginServers(int serverId) {
    for (const auto& [kind, elem] : loginElems)
        for (auto& [index, saved] : elem->accounts)
            if (saved["userName"] == activeAccount()) saved["curServers"] = std::to_string(serverId);
    save();
}

bool LoginInfo::getCurGuideState(int step) {
    const auto steps = guideSteps.find(activeAccount());
    return steps != guideSteps.end() && steps->second.count(step) != 0;
}

void LoginInfo::setCurGuideState(int step) {
    guideSteps[activeAccount()][step] = 1;
    save();
}

// --- files ----------------------------------------------------------------

void LoginInfo::load() {
    const Json::Value saved = readLocalFile(kLoginFile);
    for (const std::string& name : saved.getMemberNames()) {
        const int kind = std::atoi(name.c_str());
        // The member guideSteps turns into 0 here and is skipped with other names that are no
        // kind; it is read further down.
        if (kind <= 0 || !saved[name].isObject()) continue;
        const Json::Value& entry = saved[name];
        LoginElem& elem = elemOf(kind);
        elem.typeName = jsonText(entry, "typeName");
        elem.openId = jsonText(entry, "openId");
        elem.curUserName = jsonText(entry, "userName");
        // The user name has to be read first, since the password was sealed with it as owner.
        elem.curPassword = passwordIn(entry, "passWord", elem.curUserName);
        const Json::Value& accounts = jsonMember(entry, "accounts");
        if (!accounts.isArray()) continue;
        for (const Json::Value& item : accounts) {
            const std::string user = jsonText(item, "userName");
            if (user.empty()) continue;
            // The size is taken before the entry is made, so keys run 0, 1, 2 even when nameless
            // items were skipped.
            Account& read = elem.accounts[static_cast<int>(elem.accounts.size())];
            read = {{"userName", user}, {"passWord", passwordIn(item, "passWord", user)}};
            // Without a saved server the key stays out, so that savedServer() looks on instead of
            // answering 0.
            if (jsonMember(item, "curServers").isString()) read["curServers"] = jsonText(item, "curServers");
        }
    }
    const Json::Value& steps = jsonMember(saved, "guideSteps");
    if (!steps.isObject()) return;
    for (const std::string& user : steps.getMemberNames()) guideSteps[user] = jsonIdSet(steps[user]);
}

// Passwords are sealed with the name written beside them, the same one that load() opens them
// with.
bool LoginInfo::save() const {
    Json::Value content(Json::objectValue);
    for (const auto& [kind, elem] : loginElems) {
        Json::Value& entry = content[std::to_string(kind)];
        entry["typeName"] = elem->typeName;
        entry["openId"] = elem->openId;
        entry["userName"] = elem->curUserName;
        entry["passWord"] = sealSecret(elem->curPassword, elem->curUserName);
        entry["accounts"] = Json::arrayValue;
        for (const auto& [index, saved] : elem->accounts) {
            Json::Value item;
            for (const auto& [key, text] : saved)
                item[key] = key == "passWord" ? sealSecret(text, saved.at("userName")) : text;
            entry["accounts"].append(item);
        }
    }
    // Only the step numbers are written, since getCurGuideState() asks whether a step is there and
    // not for its value.
    for (const auto& [user, steps] : guideSteps)
        for (const auto& [step, done] : steps) content["guideSteps"][user].append(step);
    return writeLocalFile(kLoginFile, content);
}

std::map<int, std::string> LoginInfo::loadGuestLogin() {
    const Json::Value saved = readLocalFile(kGuestFile);
    const std::string name = jsonText(saved, "gUserName");
    const std::string password = passwordIn(saved, "gPassWord", name);
    // A name without a password, or the reverse, counts as no guest login.
    if (name.empty() || password.empty()) return {};
    return {{1, name}, {2, password}};
}

// On the Google channel the agreement counts as given, and the file is not read.
bool LoginInfo::loadMiAgreeLogin() { return funConst->GoogleChannel || jsonBool(readLocalFile(kAgreeFile), "Agree"); }

void LoginInfo::saveAgreeLogin() { saveAgreement(true); }

void LoginInfo::saveAgreeFalseLogin() { saveAgreement(false); }

void LoginInfo::saveAgreement(bool agreed) {
    Json::Value content;
    content["Agree"] = agreed;
    writeLocalFile(kAgreeFile, content);
}

bool LoginInfo::loadPerAgreeLogin() { return vxToGetPermission(); }
