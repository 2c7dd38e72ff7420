#include "server/GrantedCalls.h"

#include "model/JsonFields.h"

namespace {

constexpr Json::ArrayIndex kMostKept = 20;
constexpr size_t kMostBytes = 64 * 1024; // of all; the last is kept whatever its length

} // namespace

std::optional<std::string> formerReply(const Json::Value& player, const std::string& call) {
    for (const Json::Value& granted : jsonMember(player, "granted"))
        if (jsonText(granted, "call") == call) return jsonText(granted, "reply");
    return std::nullopt;
}

void keepReply(Json::Value& player, const std::string& call, const std::string& reply) {
    Json::Value& all = player["granted"];
    Json::Value& granted = all.append(Json::objectValue);
    granted["call"] = call;
    granted["reply"] = reply;
    size_t bytes = 0;
    for (const Json::Value& each : all) bytes += jsonText(each, "reply").size();
    while (all.size() > kMostKept || (bytes > kMostBytes && all.size() > 1)) {
        Json::Value oldest;
        all.removeIndex(0, &oldest);
        bytes -= jsonText(oldest, "reply").size();
    }
}
