// Checks of channel logins: the channel's own server says whose session it is.
#include "core/JsonText.h"
#include "model/JsonFields.h"
#include "server/AccountFunctions.h"

std::string channelUser(const AccountCall& call, const std::string& channel, const std::string& session) {
    return call.options.userOfSession ? call.options.userOfSession(channel, session) : "";
}

namespace {

Json::Value verdict(bool isGenuine) {
    Json::Value result;
    result["result"] = isGenuine ? 1 : 0;
    return result;
}

Json::Value checkUser(const AccountCall& call, const char* channel) {
    const std::string user = channelUser(call, channel, jsonText(call.fields, "token"));
    return verdict(!user.empty() && user == jsonText(call.fields, "uid"));
}

// Answers with the identity, or without one.
Json::Value identify(const AccountCall& call, const char* session, const char* member) {
    const std::string user = channelUser(call, "YiJie", jsonText(call.fields, session));
    Json::Value result(Json::objectValue);
    if (!user.empty()) result[member] = user;
    return result;
}

const ServesAccountFunction quick("QuickSDKCheckUser", [](AccountCall& call) { return checkUser(call, "YiJie"); });

const ServesAccountFunction google("newQuickSDKGoogleCheckUser",
                                   [](AccountCall& call) { return checkUser(call, "Google"); });

const ServesAccountFunction douyin("byteDanceCheckUser",
                                   [](AccountCall& call) { return identify(call, "access_token", "sdk_open_id"); });

const ServesAccountFunction x7("XiaoqiSDKCheckUser",
                               [](AccountCall& call) { return identify(call, "tokenkey", "guid"); });

const ServesAccountFunction huawei("huaweiCheckLogin", [](AccountCall& call) {
    // As it comes again with the login.
    Json::Value proof;
    for (const char* member : {"playerLevel", "playerSSign", "ts"}) proof[member] = jsonText(call.fields, member);
    const std::string user = channelUser(call, "HuaWei", jsonToText(proof));
    return verdict(!user.empty() && user == jsonText(call.fields, "playerId"));
});

const ServesAccountFunction platform("channelLogin", [](AccountCall& call) {
    const Json::Value& data = jsonMember(call.fields, "userData");
    const std::string user = channelUser(call, "YiJie", data.isString() ? data.asString() : jsonToText(data));
    Json::Value result = verdict(!user.empty());
    result["userId"] = user;
    return result;
});

} // namespace
