// Generals who are left on the side stages for some hours, and bring home what can be won there. Nothing
// in the game leads to it, only the gallery.
//
// The record's "hangUp" has for each stage the "heroes", when they "start" and "end", whether a "ticket"
// went with them, and, once they are paid, the day on which they were ("settled").
#include "server/HangUp.h"

#include "data/GameIds.h"
#include "data/HangUpRules.h"
#include "server/Belongings.h"
#include "server/Clock.h"
#include "server/LineUps.h"
#include "server/ServerTables.h"
#include "server/Sweeps.h"

namespace {

enum Status { kRunning, kWaiting, kSettled }; // as the client reads it

constexpr int64_t kMilliseconds = 1000;

bool isSettled(const Json::Value& record) { return record.isMember("settled"); }

long timeOf(const Json::Value& record) { return jsonLong(record, "end") - jsonLong(record, "start"); }

long endOf(Json::Value& record, long now) { return endOfWait(record, "end", timeOf(record), now); }

// A stage that was settled is free again on the next day.
Json::Value& recordsOf(Json::Value& player, long now) {
    Json::Value& records = player["hangUp"];
    if (records.isNull()) records = Json::objectValue;
    for (const std::string& name : records.getMemberNames())
        if (isSettled(records[name]) && jsonLong(records[name], "settled") != dayOf(now)) records.removeMember(name);
    return records;
}

Json::Value withRecords(ServerCall& call, const char* member, Json::Value result = Json::objectValue) {
    Json::Value& records = recordsOf(call.player, call.now);
    Json::Value& told = result[member] = Json::objectValue;
    for (const std::string& name : records.getMemberNames()) {
        Json::Value& record = records[name];
        const long end = endOf(record, call.now), time = timeOf(record);
        told[name]["status"] = isSettled(record) ? kSettled : end <= call.now ? kWaiting : kRunning;
        told[name]["heros"] = record["heroes"];
        told[name]["startTime"] = Json::Int64((end - time) * kMilliseconds);
        told[name]["time"] = Json::Int64(time * kMilliseconds);
        told[name]["sweepBook"] = jsonBool(record, "ticket") ? 1 : 0;
        told[name]["count"] = 0;
    }
    result["curTime"] = Json::Int64(call.now * kMilliseconds);
    return result;
}

// By hand or by a sweep; each stage is won once a day.
bool isWonToday(const Json::Value& player, int warId) {
    return jsonInt(jsonMember(player["todayPlayNumObj"], std::to_string(warId).c_str()), "num") > 0;
}

int bestGrade(const Json::Value& player, const std::vector<int>& team) {
    int best = 0;
    for (const int heroId : team)
        if (const Json::Value* general = findGeneral(player, heroId))
            best = std::max(best, jsonInt(*general, "quality"));
    return best;
}

void leave(Json::Value& player, int warId, const std::vector<int>& team, bool withTicket, long now) {
    const int percent = jsonInt(serverRow("vip_press_time", "vip", vipLevel(player)), "rate");
    Json::Value& record = player["hangUp"][std::to_string(warId)] = Json::objectValue;
    record["heroes"] = teamArray(team);
    record["start"] = Json::Int64(now);
    record["end"] = Json::Int64(now + hangUpSeconds(static_cast<int>(team.size()), percent));
    record["ticket"] = withTicket;
}

std::string whyNotLeft(ServerCall& call, const War& war, const std::vector<int>& team) {
    const Json::Value& records = call.player["hangUp"];
    if (jsonInt(war.map(), "maptype") != kHangUpMaps) return "此关卡不能挂机。";
    if (records.isMember(std::to_string(war.id))) return "此关卡已派遣武将。";
    if (isWonToday(call.player, war.id)) return "此关卡今日已通关。";
    if (std::string refusal = whyNotSwept(call, war); !refusal.empty()) return refusal;
    if (!isOwnTeam(call.player, team, kMostHangUpGenerals)) return "派遣的武将不对。";
    for (const Json::Value& record : records)
        for (const Json::Value& heroId : record["heroes"])
            if (!isSettled(record) && std::ranges::count(team, heroId.asInt())) return "有武将正在派遣中。";
    return "";
}

// All of the stages or none. A ticket goes along only where it changes what is paid.
const ServesFunction startHangUp("startUnonlineHoldon", [](ServerCall& call) {
    recordsOf(call.player, call.now);
    const Json::Value& teams = jsonMember(call.fields, "data");
    if (!teams.isObject() || teams.empty()) return call.refuse("没有可派遣的关卡。");
    int tickets = 0;
    for (const std::string& name : teams.getMemberNames()) {
        const War war = War::find(std::atoi(name.c_str()));
        const std::vector<int> team = heroIdsOf(teams[name]);
        if (const std::string refusal = whyNotLeft(call, war, team); !refusal.empty()) return call.refuse(refusal);
        const bool withTicket = jsonInt(call.fields, "sweepBook") != 0 && isTicketOfUse(bestGrade(call.player, team));
        leave(call.player, war.id, team, withTicket, call.now);
        tickets += withTicket;
    }
    if (!takeGoods(call.player, {{kSweepTicket, tickets}})) return call.refuse(kNoSweepTicket);
    Json::Value result = withRecords(call, "data");
    result["sweepBook"] = countOf(call.player, kSweepTicket);
    return result;
});

// Those who have finished stay to be collected. Tickets don't come back.
const ServesFunction cancelHangUp("cancelUnonlineHoldon", [](ServerCall& call) {
    Json::Value& records = recordsOf(call.player, call.now);
    for (const auto& [_, warId] : jsonIds(jsonMember(call.fields, "warIDs"))) {
        const std::string name = std::to_string(warId);
        if (records.isMember(name) && endOf(records[name], call.now) > call.now) records.removeMember(name);
    }
    return withRecords(call, "unonlineHoldOn");
});

const ServesFunction settleHangUp("settleUnonlineHoldon", [](ServerCall& call) {
    Json::Value& records = recordsOf(call.player, call.now);
    Json::Value result(Json::objectValue);
    bool hasPaid = false;
    for (const auto& [_, warId] : jsonIds(jsonMember(call.fields, "warIDs"))) {
        const std::string name = std::to_string(warId);
        // Of a stage that he has won meanwhile, the reward waits for the next day.
        if (!records.isMember(name) || isSettled(records[name]) || isWonToday(call.player, warId)) continue;
        Json::Value& record = records[name];
        if (endOf(record, call.now) > call.now + kHeadStart) continue;
        const int grade = bestGrade(call.player, heroIdsOf(record["heroes"]));
        reap(call.player, War::find(warId), result, hangUpShare(grade, jsonBool(record, "ticket")));
        record["settled"] = Json::Int64(dayOf(call.now));
        hasPaid = true;
    }
    return hasPaid ? withRecords(call, "unonlineHoldOn", result) : call.refuse("没有可领取的奖励。");
});

const ServesFunction tellHangUp("unonlineHoldOnData", [](ServerCall& call) { return withRecords(call, "data"); });

} // namespace

void leaveOnSampleStages(Json::Value& player, long now) {
    constexpr int kFinishedStage = 301, kRunningStage = 302, kSettledStage = 303;
    leave(player, kFinishedStage, {1, 2, 3}, true, now - kDay);
    leave(player, kRunningStage, {4, 5}, false, now);
    leave(player, kSettledStage, {6}, false, now - kDay);
    player["hangUp"][std::to_string(kSettledStage)]["settled"] = Json::Int64(dayOf(now));
    player["todayPlayNumObj"][std::to_string(kSettledStage)]["num"] = 1;
}
