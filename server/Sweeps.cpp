// Stages that were won with three stars pay again without a battle: at once for one of the day's
// free sweeps or a ticket, or for nothing after a wait.
#include "server/Sweeps.h"

#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Clock.h"
#include "server/Journey.h"
#include "server/ServerTables.h"

namespace {

constexpr int kStarsToSweep = 3;

// --- at once ----------------------------------------------------------------

// Answers why not, when it did not.
std::string sweep(ServerCall& call, int warId, Json::Value& result) {
    const War war = War::find(warId);
    if (std::string refusal = whyNotSwept(call, war); !refusal.empty()) return refusal;
    if (!paySweeps(call.player, 1)) return kNoSweepTicket;
    reap(call.player, war, result);
    return "";
}

const ServesFunction sweepOne("sweepWar", [](ServerCall& call) {
    Json::Value result(Json::objectValue);
    const std::string refusal = sweep(call, jsonInt(call.fields, "warID"), result);
    return refusal.empty() ? result : call.refuse(refusal);
});

// Passes over what cannot be swept, and is refused only when that is all.
const ServesFunction sweepMany("batchSweepWar", [](ServerCall& call) {
    Json::Value result(Json::objectValue);
    std::string refusal = "没有可扫荡的关卡。";
    std::vector<int> warIds;
    for (const auto& [_, warId] : jsonIds(jsonMember(call.fields, "warIDs"))) warIds.push_back(warId);
    if (!warIds.empty() && War::find(warIds.front()).table == kJourneyStages)
        return sweepJourney(call, {warIds.begin(), warIds.end()});
    for (const int warId : warIds) {
        refusal = sweep(call, warId, result);
        if (refusal.empty()) result["warIDs"].append(warId);
    }
    return result.isMember("warIDs") ? result : call.refuse(refusal);
});

// --- after a wait -------------------------------------------------------------

constexpr int64_t kMilliseconds = 1000;

Json::Value& queueOf(Json::Value& player) { return player["waitWarIDs"]["data"]; }

// When the stage will have been swept, as the client reads it.
long endOf(Json::Value& player, const std::string& stage, long now) {
    Json::Value& waiting = queueOf(player)[stage];
    const long span = jsonLong(waiting, "resultTime") - jsonLong(player["waitWarIDs"], "startTime");
    return endOfWait(waiting, "resultTime", span, now * kMilliseconds);
}

long waitFor(const Json::Value& player, const War& war) {
    const int time = jsonInt(serverRow("press_time", "mapid", jsonInt(*war.row, "mapid")), "time");
    return time * jsonInt(serverRow("vip_press_time", "vip", vipLevel(player)), "rate") / 100;
}

Json::Value withQueue(ServerCall& call, Json::Value result) {
    Json::Value& told = result["waitWarIDs"] = jsonMember(call.player, "waitWarIDs");
    told["curTime"] = Json::Int64(call.now * kMilliseconds);
    for (const std::string& stage : queueOf(call.player).getMemberNames()) {
        const long end = endOf(call.player, stage, call.now);
        told["data"][stage]["resultTime"] = Json::Int64(end);
        told["data"][stage]["status"] = end <= call.now * kMilliseconds ? 1 : 0;
    }
    return result;
}

const ServesFunction tellQueue("getWaitWarIDsData", [](ServerCall& call) { return withQueue(call, {}); });

// The stage takes the place of whatever waited. Left alone, it is collected on the idle sweep's screen.
const ServesFunction startWaiting("holdOnStart", [](ServerCall& call) {
    const War war = War::find(jsonInt(call.fields, "warID"));
    if (const std::string refusal = whyNotSwept(call, war); !refusal.empty()) return call.refuse(refusal);
    if (waitFor(call.player, war) == 0) return call.refuse("此关卡不能挂机扫荡。"); // only chapters have a time
    call.player["waitWarIDs"]["startTime"] = Json::Int64(call.now * kMilliseconds);
    Json::Value& waiting = (queueOf(call.player) = Json::objectValue)[std::to_string(war.id)];
    waiting["resultTime"] = Json::Int64((call.now + waitFor(call.player, war)) * kMilliseconds);
    waiting["count"] = waiting["status"] = 0;
    return Json::Value(Json::objectValue);
});

const ServesFunction endWaiting("holdOnEnd", [](ServerCall& call) {
    const War war = War::find(jsonInt(call.fields, "warID"));
    const std::string name = std::to_string(war.id);
    Json::Value& queue = queueOf(call.player);
    if (!queue.isMember(name) || endOf(call.player, name, call.now) > (call.now + kHeadStart) * kMilliseconds)
        return call.refuse("扫荡尚未完成。");
    if (const std::string refusal = whyNotSwept(call, war); !refusal.empty()) return call.refuse(refusal);
    queue.removeMember(name);
    Json::Value result;
    reap(call.player, war, result);
    result["warID"] = war.id;
    result["mapID"] = jsonInt(*war.row, "mapid");
    return result;
});

// Both pay what is done; cancelling also lets the rest go.
const ServesFunction collect("rewardWaitWarIDs", [](ServerCall& call) {
    const bool cancels = jsonInt(call.fields, "cancle") != 0;
    const std::vector<std::string> before = queueOf(call.player).getMemberNames();
    Json::Value result(Json::objectValue);
    for (const std::string& name : before) {
        const War war = War::find(std::atoi(name.c_str()));
        const bool isOver = endOf(call.player, name, call.now) <= call.now * kMilliseconds;
        if (isOver || cancels) queueOf(call.player).removeMember(name);
        if (!isOver || !whyNotSwept(call, war).empty()) continue;
        reap(call.player, war, result);
        result["warIDArr"].append(war.id);
    }
    if (!cancels && queueOf(call.player).size() == before.size()) return call.refuse("还没有完成扫荡的关卡。");
    return withQueue(call, result);
});

} // namespace

std::string whyNotSwept(ServerCall& call, const War& war) {
    if (war.map().isNull() || jsonInt(*war.row, "is_sweep") == 0) return "此关卡不能扫荡。";
    if (jsonInt(call.player["warStar"], std::to_string(war.id).c_str()) < kStarsToSweep) return "三星通关后才能扫荡。";
    return whyClosed(call, war);
}

void reap(Json::Value& player, const War& war, Json::Value& result, int percent) {
    payWar(player, war, enemyLevel(player, war), result, percent);
    bookVictory(player, war, 0);
}

bool paySweeps(Json::Value& player, int count) {
    const int used = jsonInt(player["vipPrivilege"], "crusadeNum");
    const int free = std::clamp(jsonInt(serverRow("net_vip", "vip_vl", vipLevel(player)), "crusade") - used, 0, count);
    if (free < count && !takeGoods(player, {{kSweepTicket, count - free}})) return false;
    player["vipPrivilege"]["crusadeNum"] = used + free;
    return true;
}
