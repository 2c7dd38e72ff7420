/*
 * Takes a call from its headers and body to the written reply. answer checks the signature, the
 * form of the body and its check value, in this order, and then either serves an account function
 * or finds the caller by his token. Calls of players go through askOnce, which repeats a kept
 * reply, and ask, which picks the handler, to run, which opens a World for this one call and saves
 * it at the end. Handlers refuse by setting a code, and write turns result or refusal into the
 * text that the client expects.
 */
#include "server/Cloud.h"

#include "core/JsonText.h"
#include "model/JsonFields.h"
#include "server/Achievements.h"
#include "server/Belongings.h"
#include "server/Deeds.h"
#include "server/GeneralRoles.h"
#include "server/GrantedCalls.h"
#include "server/Registry.h"
#include "server/Secrets.h"
#include "server/Settlements.h"

namespace {

constexpr int kRefusal = 666; // the client offers no second try
constexpr int kLoginRefusal = -1;
constexpr int kFault = 500;
constexpr size_t kLongestKey = 100;
constexpr const char* kValidate = "\"validate\":\"";

Cloud::Reply errorReply(int status, int code, const std::string& text) {
    Json::Value reply;
    reply["code"] = code;
    reply["error"] = text;
    return {status, jsonToText(reply)};
}

std::string textOfField(const std::string& form, const std::string& name) {
    std::istringstream fields(form);
    for (std::string field; std::getline(fields, field, '&');) {
        if (!field.starts_with(name + "=")) continue;
        // Before the decoding, so that an encoded plus survives: "a%2Bb+c" becomes "a+b c". The
        // first field of that name counts, and a missing one reads as empty.
        std::replace(field.begin(), field.end(), '+', ' ');
        return percentDecode(field.substr(name.size() + 1));
    }
    return "";
}

} // namespace

Json::Value AccountCall::refuse(const std::string& message, int code) {
    // The code marks the refusal, so it must not be 0. The empty value returned lets a handler end
    // with the refusal in one statement; its result is ignored then.
    refusalCode = code;
    refusalText = message;
    return {};
}

Json::Value AccountCall::refuseLogin(const std::string& message) { return refuse(message, kLoginRefusal); }

// Members are built in the order of their declaration, so options has to stand before store, and
// store before the accounts and records that refer to it.
Cloud::Cloud(ServerOptions given) : options(std::move(given)), store(options.store) {}

// "hash,time": the hash of the time and the application's key.
bool Cloud::isSigned(const std::string& id, const std::string& sign) const {
    const auto key = options.keys.find(id);
    const size_t comma = sign.find(',');
    if (key == options.keys.end() || comma == std::string::npos) return false;
    return isSameSecret(sign.substr(0, comma), md5Hex(sign.substr(comma + 1) + key->second));
}

bool Cloud::isGenuine(const std::string& function, const RequestBody& body) const {
    const auto& forms = Registry::getInstance().forms;
    const auto order = forms.find(function);
    const std::string form = body.formText(order == forms.end() ? "" : order->second);
    return isSameSecret(body.validateCode, md5Hex(options.salt + form));
}

Cloud::Reply Cloud::answer(const std::string& function, const std::string& id, const std::string& sign,
                           const std::string& text, const std::string& key) {
    if (!isSigned(id, sign)) return errorReply(401, kRefusal, "请求签名有误。");
    RequestBody body;
    if (!body.read(text)) return errorReply(400, kRefusal, "请求格式有误。");
    if (!isGenuine(function, body)) return errorReply(400, kRefusal, "请求校验有误。");
    // Account functions are served before a caller is looked for, so they work without a valid
    // token.
    if (Registry::getInstance().accounts.count(function)) return write(askAccounts(function, body.fields));
    const Role caller = findCaller(body);
    if (!caller) return errorReply(401, kRefusal, "登录已失效，账号可能已在别处登录，请重新登录。");
    return askOnce(function, body.fields, caller, key);
}

Cloud::Reply Cloud::askOnce(const std::string& function, const Json::Value& fields, const Role& caller,
                            const std::string& key) {
    if (key.empty() || key.size() > kLongestKey) return write(ask(function, fields, caller));
    // The function is part of the name, so the same key sent with another function is another
    // call. A call with no key, or one over kLongestKey, is carried out each time it comes.
    const std::string call = function + "/" + key;
    if (const auto former = formerReply(caller.player(), call)) return {200, *former};
    return write(ask(function, fields, caller, call));
}

Cloud::Answer Cloud::askAccounts(const std::string& function, const Json::Value& fields) {
    AccountCall call{function, fields, accounts, records, options, options.clock->now(), 0, ""};
    // Another window may be closed by now, or what couldn't be read be readable.
    const bool isNewlyOwned = !store.isOwned() && store.claim();
    // While the store belonged to somebody else its content may have changed, so what is held of
    // the shared records is dropped and the accounts are read again.
    if (isNewlyOwned) records.shared.clear();
    if (isNewlyOwned || !accounts.knowsAll()) accounts.reload();
    try {
        Json::Value result = Registry::getInstance().accounts.at(function)(call);
        return {std::move(result), call.refusalCode, call.refusalText};
    } catch (const std::exception& fault) {
        // A handler that threw may have left the accounts half changed in memory.
        accounts.reload();
        return refuseFailed(function, fault);
    }
}

Cloud::Answer Cloud::ask(const std::string& function, const Json::Value& fields, const Role& caller,
                         const std::string& key) {
    const auto& served = Registry::getInstance().features;
    const auto found = served.find(function);
    if (found == served.end()) return answerUnserved(function);
    try {
        return run(found->second, function, fields, caller, key);
    } catch (const std::exception& fault) {
        return refuseFailed(function, fault);
    }
}

// However this ends, the world takes back what it has not saved.
Cloud::Answer Cloud::run(const ServerFunction& handler, const std::string& function, const Json::Value& fields,
                         const Role& caller, const std::string& key) {
    const long now = options.clock->now();
    settleRounds(records, options, caller.server, now);
    World world(records, caller.server, now);
    Json::Value& player = world.changeRole(*caller.account);
    ServerCall call{function, fields, player, world, now, *caller.account, options, 0, ""};
    noteGrowth(call.player, now);
    // Taken before the handler runs, since tellChangedPowers needs the former values to tell which
    // have changed.
    const std::map<int, int> powers = combatPowers(call.player);
    Json::Value result = handler(call);
    // Leaves before the save, so whatever the handler changed before it refused is not kept.
    if (call.refusalCode != 0) return {{}, call.refusalCode, call.refusalText};
    noteCall(call);
    renewMainGenerals(call.player, result);
    tellChangedPowers(call.player, powers, result);
    const Answer answer{std::move(result), 0, ""};
    // The reply goes into the player's record before the save, so that it is stored together with
    // what the call did. If the save fails, neither is, and the same key runs the call afresh. A
    // call that changed nothing keeps no reply, as it can simply be answered again.
    if (!key.empty() && world.hasChanged()) keepReply(call.player, key, write(answer).text);
    if (world.save()) return answer;
    options.log("the store can't be written");
    return {{}, kFault, "服务器忙，请稍后再试。"};
}

// Whoever calls chooses the name.
Cloud::Answer Cloud::answerUnserved(const std::string& function) {
    constexpr size_t kMostNames = 300, kLongestName = 64;
    std::lock_guard guard(unservedLock);
    // The insertion comes last, so a name enters the set only within both limits, and is logged
    // just the first time. Once 300 are known, further ones are answered in the same way but not
    // noted.
    if (function.size() <= kLongestName && unserved.size() < kMostNames && unserved.insert(function).second)
        options.log("no feature answers " + function);
    if (options.grantsUnserved) return {};
    return {{}, kRefusal, "尚未开放，敬请期待。"};
}

// A second try would fail in the same way.
Cloud::Answer Cloud::refuseFailed(const std::string& function, const std::exception& fault) const {
    options.log(function + " failed: " + fault.what());
    return {{}, kRefusal, "服务器出错，操作未能完成。"};
}

std::set<std::string> Cloud::getUnserved() const {
    std::lock_guard guard(unservedLock);
    return unserved;
}

// The client checks the text as it stands: the result first, its check value last in it.
Cloud::Reply Cloud::write(const Answer& answer) const {
    if (answer.refusalCode == kLoginRefusal) {
        Json::Value reply;
        reply["code"] = kLoginRefusal;
        reply["msg"] = answer.refusalText;
        return {200, jsonToText(reply)};
    }
    if (answer.refusalCode != 0) return errorReply(400, answer.refusalCode, answer.refusalText);
    std::string members = answer.result.isObject() ? jsonToText(answer.result) : "{}";
    members.pop_back();
    // Of an empty result the check value covers the closing brace alone.
    const bool isEmpty = members.size() == 1;
    // For the result {"a":1} the hash covers the salt and {"a":1}, and the reply reads
    // {"result":{"a":1,"validate":"..."}}. The closing brace was taken off above to let the check
    // value in. Any change to spacing or order after this point would make the client's check
    // fail.
    const std::string code = md5Hex(options.salt + (isEmpty ? "" : members) + "}");
    return {200, "{\"result\":" + members + (isEmpty ? "" : ",") + kValidate + code + "\"}}"};
}

std::string Cloud::accountPage(const std::string& form) {
    std::string notice = "注销后，账号与所有角色都会被删除，无法恢复。";
    if (!form.empty()) {
        // Name and password are asked for here again; no token is used. The notice goes into the
        // page unescaped, so it has to stay one of these fixed texts and must not repeat what was
        // typed.
        Account* account = accounts.logIn(textOfField(form, "username"), textOfField(form, "password"));
        notice = !account                       ? "账号或密码有误。"
                 : accounts.remove(account->id) ? "账号已注销。"
                                                : "服务器忙，请稍后再试。";
    }
    return "<!DOCTYPE html><html lang=\"zh\"><meta charset=\"utf-8\"><title>注销账号</title><h1>注销账号</h1><p>" +
           notice +
           "</p><form method=\"post\"><p><label>账号 <input name=\"username\"></label></p>"
           "<p><label>密码 <input name=\"password\" type=\"password\"></label></p><button>注销账号</button></form></html>";
}
