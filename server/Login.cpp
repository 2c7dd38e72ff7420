// The account server's own functions: logins, passwords, phones, names.
#include "model/JsonFields.h"
#include "server/AccountFunctions.h"
#include "server/Accounts.h"
#include "server/FormOrder.h"
#include "server/PhoneCodes.h"
#include "server/Roles.h"
#include "server/Secrets.h"
#include "server/ServerTables.h"

namespace {

constexpr int kFirstChannel = 6; // kinds of logins from here on come from a channel
constexpr size_t kShortestName = 6, kShortestPassword = 6, kLongestText = 64;
constexpr const char* kBusy = "服务器忙，请稍后再试。";
constexpr const char* kOpenElsewhere = "游戏已在另一个窗口中打开，请先将其关闭。";
constexpr const char* kNoAccess = "存档文件夹无法读写，请检查其权限后重试。";
constexpr const char* kWrongLogin = "账号或密码有误。";
constexpr const char* kPerhapsDamaged = "账号或密码有误，或者该账号的存档已损坏，无法读取。";

// What the login screen lets through: letters, digits and the signs between the alphabets.
bool isPlainText(const std::string& text, size_t shortest) {
    return text.size() >= shortest && text.size() <= kLongestText &&
           std::all_of(text.begin(), text.end(), [](char letter) {
               return (letter >= 'A' && letter <= 'z') || (letter >= '0' && letter <= '9');
           });
}

Json::Value welcome(AccountCall& call, Account* account) {
    if (!account) return call.refuse(kBusy);
    if (call.options.skipsTutorial) account->record["isVerified"] = true;
    Json::Value result;
    result["markCode"] = call.accounts.renewMark(*account);
    if (!call.accounts.save(*account)) return call.refuse(kBusy);
    result["objID"] = account->id;
    result["areaList"] = areaList();
    result["isReferCardid"] = jsonBool(account->record, "isVerified");
    result["mobilePhoneNumber"] = jsonText(account->record, "phone");
    return result;
}

// A channel's players have no password here: their channel vouches for them.
Json::Value logInFromChannel(AccountCall& call) {
    const std::string channel = jsonText(call.fields, "name");
    const std::string userId = jsonText(call.fields, "password");
    const std::string session = jsonText(call.fields, "session");
    if (userId.empty() || channelUser(call, channel, session) != userId)
        return call.refuseLogin("渠道登录验证失败，请重新登录。");
    const std::string name = channel + "/" + userId; // no account of our own has a "/"
    Account* account = call.accounts.findByName(name);
    return welcome(call, account ? account : call.accounts.create(name, randomHex(32)));
}

Json::Value logIn(AccountCall& call) {
    if (jsonInt(call.fields, "kind") >= kFirstChannel) return logInFromChannel(call);
    const std::string name = jsonText(call.fields, "name");
    if (Account* account = call.accounts.logIn(name, jsonText(call.fields, "password"))) return welcome(call, account);
    const bool isKnown = call.accounts.knowsAll() || call.accounts.findByName(name);
    return call.refuseLogin(isKnown ? kWrongLogin : kPerhapsDamaged);
}

Json::Value registerAccount(AccountCall& call) {
    const std::string name = jsonText(call.fields, "name");
    const std::string password = jsonText(call.fields, "password");
    if (!isPlainText(name, kShortestName)) return call.refuseLogin("账号须为6位以上字母或数字。");
    if (!isPlainText(password, kShortestPassword)) return call.refuseLogin("密码须为6位以上字母或数字。");
    // Whoever knows the password registered it himself: his first reply was lost.
    if (call.accounts.findByName(name)) {
        Account* own = call.accounts.logIn(name, password);
        return own ? welcome(call, own) : call.refuseLogin("账号已被注册。");
    }
    return welcome(call, call.accounts.create(name, password));
}

const ServesAccountFunction userLogin("userLogin", whileSaving(logIn));
const ServesAccountFunction userRegister("userRegister", whileSaving(registerAccount));

// An open id alone proves nobody.
const ServesAccountFunction loginByOpenId("loginByOpenId",
                                          [](AccountCall& call) { return call.refuse("请使用渠道登录。"); });

// --- codes to phones ------------------------------------------------------

Json::Value done() {
    Json::Value result;
    result["isOk"] = true;
    return result;
}

Json::Value sendCode(AccountCall& call, const Account& account, const std::string& phone) {
    const std::string obstacle = sendPhoneCode(account, phone, call.options, call.now);
    return obstacle.empty() ? done() : call.refuse(obstacle);
}

bool takeCode(const AccountCall& call, const Account& account, const std::string& phone) {
    return takePhoneCode(account, phone, jsonText(call.fields, "smsCode"), call.now);
}

std::string decoded(const AccountCall& call, const char* field) { return base64Decode(jsonText(call.fields, field)); }

const FormOrder passwordForm("userPasswordChange", "username&password&type&mobilePhoneNumber");
const FormOrder phoneForm("userBindingPhone", "username&password&type&mobilePhoneNumber");

// For those who forgot theirs: the bound phone proves them.
const ServesAccountFunction userPasswordChange("userPasswordChange", [](AccountCall& call) {
    Account* account = call.accounts.findByName(decoded(call, "username"));
    const std::string phone = decoded(call, "mobilePhoneNumber");
    if (!account || phone.empty() || jsonText(account->record, "phone") != phone)
        return call.refuse("账号未绑定该手机号码。");
    if (jsonInt(call.fields, "type") == 0) return sendCode(call, *account, phone);
    const std::string password = decoded(call, "password");
    if (!isPlainText(password, kShortestPassword)) return call.refuse("密码须为6位以上字母或数字。");
    if (!takeCode(call, *account, phone)) return call.refuse("验证码有误。");
    const Json::Value former = account->record;
    call.accounts.setPassword(*account, password);
    account->record.removeMember("mark");
    if (call.accounts.save(*account)) return done();
    call.accounts.restore(*account, former);
    return call.refuse(kBusy);
});

// Type 1 binds a first number, 2 replaces it; the code went to the number that is told first.
const ServesAccountFunction userBindingPhone("userBindingPhone", [](AccountCall& call) {
    Account* account = call.accounts.logIn(decoded(call, "username"), decoded(call, "password"));
    if (!account) return call.refuse(kWrongLogin);
    const std::string phone = decoded(call, "mobilePhoneNumber");
    const std::string bound = jsonText(account->record, "phone");
    const int type = jsonInt(call.fields, "type");
    if (!bound.empty() && bound != phone) return call.refuse("与已绑定的手机号码不符。");
    if (type == 0) return sendCode(call, *account, phone);
    const std::string next = type == 2 ? decoded(call, "newPhoneNumber") : phone;
    if (next.size() != kPhoneDigits) return call.refuse("请输入正确的手机号码。");
    if (!takeCode(call, *account, phone)) return call.refuse("验证码有误。");
    const Json::Value former = account->record;
    account->record["phone"] = next;
    if (call.accounts.save(*account)) return done();
    call.accounts.restore(*account, former);
    return call.refuse(kBusy);
});

// --- real names -----------------------------------------------------------

// Eighteen signs whose last one follows from the others.
bool isCardNumber(const std::string& card) {
    constexpr int kWeights[] = {7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2};
    if (card.size() != std::size(kWeights) + 1) return false;
    int sum = 0;
    for (size_t i = 0; i < std::size(kWeights); ++i) {
        if (card[i] < '0' || card[i] > '9') return false;
        sum += (card[i] - '0') * kWeights[i];
    }
    return "10X98765432"[sum % 11] == (card.back() == 'x' ? 'X' : card.back());
}

Json::Value cardReply(int code, const char* message = nullptr) {
    Json::Value result;
    result["code"] = code;
    if (message) result["msg"] = message;
    return result;
}

// Only that he has proved himself is kept, neither name nor number.
const ServesAccountFunction checkCardID("checkCardID", [](AccountCall& call) {
    Account* account = call.accounts.logIn(decoded(call, "username"), decoded(call, "password"));
    if (!account) return cardReply(-1, kWrongLogin);
    if (decoded(call, "name").empty() || !isCardNumber(decoded(call, "cardno")))
        return cardReply(-1, "姓名或身份证号码有误。");
    const Json::Value former = account->record;
    account->record["isVerified"] = true;
    if (call.accounts.save(*account)) return cardReply(1);
    call.accounts.restore(*account, former);
    return cardReply(-1, kBusy);
});

// --- before the login -----------------------------------------------------

const ServesAccountFunction getNoticeAndConfig("getNoticeAndConfig", [](AccountCall&) {
    const Json::Value& notice = serverRow("server_notice", "id", 1);
    Json::Value result;
    result["isOpen"] = 0; // 1 would mean closed
    result["title"] = jsonText(notice, "title");
    result["content"] = jsonText(notice, "content");
    return result;
});

Json::Value nothing(AccountCall&) { return Json::objectValue; }

const ServesAccountFunction getIDFA("getIDFA", nothing);
const ServesAccountFunction getLoginSymbol("getLoginSymbol", nothing);

} // namespace

AccountFunction whileSaving(AccountFunction logIn) {
    return [logIn = std::move(logIn)](AccountCall& call) {
        const Store& store = call.accounts.getStore();
        return store.isOwned() ? logIn(call) : call.refuse(store.isAnothers() ? kOpenElsewhere : kNoAccess);
    };
}
